import type { DeviceInfo } from './deviceInfo.types';

const browsers = [/(Firefox)\//, /(Edg)e?\//, /(OPR)\//, /(Chrom)(?:e|ium)\//, /(Safari)\//];
const browserNames: Record<string, string> = { Edg: 'Edge', OPR: 'Opera', Chrom: 'Chrome' };

function browserName(): string {
  for (const browser of browsers) {
    const [, name] = browser.exec(navigator.userAgent) ?? [];
    if (name) return browserNames[name] ?? name;
  }
  return 'Browser';
}

/** Phones also name the system that theirs comes from: it stands behind them here. */
const systems = ['Android', 'iPhone', 'iPad', 'Windows', 'Mac OS X', 'CrOS', 'Linux'];

const systemName = () => systems.find((name) => navigator.userAgent.includes(name)) ?? '';

/** So that users recognise it in the list of their devices. */
export const getDeviceName: DeviceInfo['getDeviceName'] = async () =>
  [browserName(), systemName()].filter(Boolean).join(', ');

/** A page always is the newest version: nothing has to be installed from elsewhere. */
export const getInstaller: DeviceInfo['getInstaller'] = async () => 'com.android.vending';

export const describeDevice: DeviceInfo['describeDevice'] = () => ({
  os_version: systemName() || 'unknown',
  hardware_model: browserName(),
  build_number: 'web',
});
