/*
 * Maps the platform flags of `device` to a `DeviceType`, with `unknow` when none of them is set.
 */
import { DeviceType } from '@/api/attendance/records';
import { device } from '@/framework/utils/device';

export function currentDeviceType(): DeviceType {
  const { iPhone, iPad, android } = device.versions;
  if (iPhone) return DeviceType.iphone;
  if (iPad) return DeviceType.ipad;
  return android ? DeviceType.android : DeviceType.unknow;
}
