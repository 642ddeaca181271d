import { toast } from '@/framework/toast';

const provinces = '京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼使领';

export const platePattern = new RegExp(`^[${provinces}A-Z][A-Z][A-Z\\d]{4,5}[A-Z\\d挂学警港澳]$`);
export const plateAnyCasePattern = new RegExp(platePattern.source, 'i');

/** Checks licence plates joined with ",", and says what is wrong with them. */
export function validatePlateNumbers(text: string): boolean {
  const plates = text.split(',');
  if (plates.some(plate => plateAnyCasePattern.test(plate) && /[a-z]/.test(plate))) {
    toast.fail('车牌号不允许包含小写字母，请重新输入');
    return false;
  }
  if (plates.every(plate => platePattern.test(plate))) return true;
  toast.fail('车牌号格式不正确');
  return false;
}
