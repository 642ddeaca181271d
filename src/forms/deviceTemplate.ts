import type { OpenForm, Patch } from './OpenForm';

/** The equipment or the room that is to be inspected, stored by the list that it was chosen from. */
interface ChosenDevice {
  isRoom?: boolean;
  RoomName?: string;
  DetailAdress?: string;
  EquipmentName?: string;
  EquipmentNum?: string;
}

const storageKey = 'DeviceTemplateRelation';
const nameCodes = ['EquipmentName', 'c9bd6d3b-d6b5-45f0-bd0a-fc533d25c54c'];
const numberCodes = ['EquipmentCode', '2c1d4014-1f99-4cd4-80f2-761034998364'];

export function takeDevice(): string | null {
  const text = sessionStorage.getItem(storageKey);
  sessionStorage.removeItem(storageKey);
  return text;
}

/** Names the chosen device in the form, and hides the fields that are for the other kind. It serves one form only. */
export function prefillDeviceTemplate(form: OpenForm, text?: string | null): void {
  if (!text) return;
  const device = JSON.parse(text) as ChosenDevice;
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
