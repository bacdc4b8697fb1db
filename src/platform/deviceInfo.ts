import { Platform } from 'react-native';
import DeviceInfo from 'react-native-device-info';
import type { DeviceInfo as DeviceInfoType } from './deviceInfo.types';

/** The library asks Android 12 for the name in a way that is forbidden there, and gets "unknown". */
export const getDeviceName: DeviceInfoType['getDeviceName'] = async () => {
  const name = await DeviceInfo.getDeviceName();
  return name === 'unknown' ? DeviceInfo.getModel() : name;
};
export const getInstaller: DeviceInfoType['getInstaller'] = DeviceInfo.getInstallerPackageName;
export const describeDevice: DeviceInfoType['describeDevice'] = () => ({
  os_version: String(Platform.Version ?? 'unknown'),
  hardware_model: DeviceInfo.getModel(),
  build_number: DeviceInfo.getBuildNumber(),
});
