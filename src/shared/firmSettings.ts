import { config } from '@/framework/config';

/** The firm that this installation belongs to: `client.firmSettings` in `config.js`. */
export interface FirmSettings {
  /** Registered company name. */
  qcName: string;
  /** The firm's root department, which is also the customer of its own work orders. */
  qcID: string;
  /** Telephone and duty mobile of the property management office. */
  wyglcTel: string;
  wyglcMobile: string;
  /** The office's department in the address book. */
  wyglc: { ID: number; DeptName: string };
  /** Login names of the duty accounts, whose home page is shorter. */
  guardLoginNames: string[];
  equipmentDutyLoginNames: string[];
  cleanerLoginNames: string[];
}

export const firmSettings: FirmSettings = {
  qcName: '',
  qcID: '1',
  wyglcTel: '',
  wyglcMobile: '',
  guardLoginNames: [],
  equipmentDutyLoginNames: [],
  cleanerLoginNames: [],
  ...config.client.firmSettings,
  wyglc: { ID: 2614366373427197, DeptName: '物业管理处', ...config.client.firmSettings?.wyglc },
};
