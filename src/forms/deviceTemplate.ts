import type { OpenForm, Patch } from './OpenForm';

/** The equipment or the room that is to be inspected, stored by the list that it was chosen from. */
export interface ChosenDevice {
  isRoom?: boolean;
  RoomName?: string;
  DetailAdress?: string;
  EquipmentName?: string;
  EquipmentNum?: string;
}

const storageKey = 'DeviceTemplateRelation';
const nameCodes = ['EquipmentName', 'c9bd6d3b-d6b5-45f0-bd0a-fc533d25c54c'];
const numberCodes = ['EquipmentCode', '2c1d4014-1f99-4cd4-80f2-761034998364'];

/** What was chosen for the form that now opens. It serves that one only. */
export function takeDevice(): ChosenDevice | undefined {
  const text = sessionStorage.getItem(storageKey);
  sessionStorage.removeItem(storageKey);
  return text ? JSON.parse(text) : undefined;
}

/** Names the chosen device in the form, and hides the fields that are for the other kind. */
export function prefillDeviceTemplate(form: OpenForm, device: ChosenDevice): void {
  const all = (codes: string[], patch: Omit<Patch, 'code'>): Patch[] =>
    codes.map(code => ({ code, ...patch }));
  const patches = device.isRoom
    ? [
        ...all([...nameCodes, ...numberCodes], { hide: true }),
        { code: 'RoomName', Value: device.RoomName ?? '' },
        { code: 'DetailAddress', Value: device.DetailAdress ?? '' },
      ]
    : [
        ...all(nameCodes, { Value: device.EquipmentName ?? '' }),
        ...all(numberCodes, { Value: device.EquipmentNum ?? '' }),
        ...all(['RoomName', 'DetailAddress'], { hide: true }),
      ];
  form.together(() => patches.forEach(patch => void form.write(patch)));
}
