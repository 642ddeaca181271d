// No page uses this; clocking in runs on `attendanceH5.ts`.
import { type AttendanceSetting, WorkType } from '@/api/attendance/records';
import { oaAttendanceSettingService } from '@/api/attendance/services';
import { getLocation } from '@/framework/bridge';
import type { EffectTools } from '@/framework/models';
import { failureText } from '@/framework/toastError';
import { currentDeviceType } from '../currentDeviceType';

/** A callback for the message of a failure. */
export type Tell = (message: string) => void;

/** Where the phone is, and which one it is. */
export interface OaPosition {
  Latitude: number;
  Longitude: number;
  Address: string;
  DeviceID: string;
}

export interface OaClockState extends Partial<OaPosition> {
  isLoading?: boolean;
  setting?: AttendanceSetting;
  /** The address of the position, as the server names it. */
  currentaddress?: string;
  isLocation?: boolean;
  remark?: string;
}

/** Does something under the loading layer; a failure is told and ends there. */
export async function covered(
  { put }: EffectTools,
  tell: Tell | undefined,
  work: () => unknown,
): Promise<void> {
  put({ type: 'showLoading' });
  try {
    await work();
  } catch (failure) {
    tell?.(failureText(failure));
  } finally {
    put({ type: 'hideLoading' });
  }
}

/** Asks the shell; nothing when there is none, or when it doesn't know. */
export async function readPosition(): Promise<OaPosition | undefined> {
  const answer = await getLocation();
  if (!answer || 'msg' in answer) return undefined;
  const { Latitude = 0, Longitude = 0, Address = '', DeviceID = '' } = answer;
  return { Latitude: Number(Latitude), Longitude: Number(Longitude), Address, DeviceID };
}

/** The address of the place of work for whoever is near it, else where the phone is. */
export function clockAddress({ setting, currentaddress }: OaClockState): string | undefined {
  const isNear = Math.trunc(Number(setting?.Distance)) < Math.trunc(Number(setting?.NormalScope));
  return isNear ? setting?.Address : currentaddress;
}

/** What every clock says of the phone and of the day so far. */
export function clockBody({ setting, Longitude, Latitude, DeviceID, remark }: OaClockState) {
  return {
    SettingID: setting?.ID,
    WorkType: setting?.IsOnWork ? WorkType.OffWork : WorkType.OnWork,
    Longitude,
    Latitude,
    Remark: remark,
    DeviceID,
    DeviceType: currentDeviceType(),
  };
}

/** How the two clocks find out where they are. */
export const positionEffects = {
  getAddress: (
    { data, errorCall }: { data: { lat: number; lng: number }; errorCall?: Tell },
    tools: EffectTools,
  ) =>
    covered(tools, errorCall, async () => {
      const currentaddress = await tools.call(oaAttendanceSettingService.getAddress, data);
      tools.put({ type: 'input', data: { currentaddress } });
    }),
};
