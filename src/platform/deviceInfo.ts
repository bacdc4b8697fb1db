import { Platform } from 'react-native';
import DeviceInfo from 'react-native-device-info';
import type { DeviceInfo as DeviceInfoType } from './deviceInfo.types';

export const getDeviceName: DeviceInfoType['getDeviceName'] = DeviceInfo.getDeviceName;
export const getInstaller: DeviceInfoType['getInstaller'] = DeviceInfo.getInstallerPackageName;
export const describeDevice: DeviceInfoType['describeDevice'] = () => ({
  os_version: String(Platform.Version ?? 'unknown'),
  hardware_model: DeviceInfo.getModel(),
  build_number: DeviceInfo.getBuildNumber(),
});
