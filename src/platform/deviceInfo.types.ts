export interface DeviceInfo {
  /** As its owner named it, or what kind of device it is where the system doesn't tell. */
  getDeviceName: () => Promise<string>;
  /** The package name of the app that installed this one. */
  getInstaller: () => Promise<string>;
  /** What an error report says about the device. */
  describeDevice: () => { os_version: string; hardware_model: string; build_number: string };
}
