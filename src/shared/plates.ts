import { toast } from '@/framework/toast';

const provinces = '京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼使领';

/**
 * Seven or eight characters: `粤B12345` has seven, `粤BD12345` eight, and `粤B1234` fails with six.
 */
export const platePattern = new RegExp(`^[${provinces}A-Z][A-Z][A-Z\\d]{4,5}[A-Z\\d挂学警港澳]$`);
export const plateAnyCasePattern = new RegExp(platePattern.source, 'i');

/** What is wrong with licence plates joined with ",". */
export function plateFault(text: string): string | undefined {
  const plates = text.split(',');
  // Asked first, since `粤b12345` would otherwise be called malformed. The looser pattern keeps
  // `abc` out of this case.
  if (plates.some(plate => plateAnyCasePattern.test(plate) && /[a-z]/.test(plate)))
    return '车牌号不允许包含小写字母，请重新输入';
  return plates.every(plate => platePattern.test(plate)) ? undefined : '车牌号格式不正确';
}

/** Checks them, and tells the user. */
export function validatePlateNumbers(text: string): boolean {
  const fault = plateFault(text);
  if (fault) toast.fail(fault);
  return !fault;
}
