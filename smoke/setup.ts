// What has a native side on a phone; all else is the app's own code and React Native's.
jest.mock('expo-sqlite', () => require('./phoneSqlite'));
jest.mock('@react-native-community/netinfo', () =>
  require('@react-native-community/netinfo/jest/netinfo-mock'),
);
jest.mock('@react-native-community/datetimepicker', () => ({
  DateTimePickerAndroid: {
    dismiss: async () => false,
    open: ({
      value,
      onValueChange,
    }: {
      value: Date;
      onValueChange: (...args: unknown[]) => void;
    }) => onValueChange({}, value),
  },
}));
jest.mock('react-native-keyboard-controller', () =>
  require('react-native-keyboard-controller/jest'),
);
jest.mock('react-native-device-info', () =>
  require('react-native-device-info/jest/react-native-device-info-mock'),
);
jest.mock('react-native-haptic-feedback', () => ({ trigger: () => {} }));
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('react-native-worklets', () => require('react-native-worklets/lib/module/mock'));
// A phone without the health store.
jest.mock('react-native-health-connect', () => {
  const SdkAvailabilityStatus = { SDK_UNAVAILABLE: 1, SDK_AVAILABLE: 3 };
  return { SdkAvailabilityStatus, getSdkStatus: async () => SdkAvailabilityStatus.SDK_UNAVAILABLE };
});
jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: async () => ({ assets: [{ uri: 'file:///cache/start-list.jpg' }] }),
}));
jest.mock('expo-audio', () => ({
  setAudioModeAsync: async () => {},
  createAudioPlayer: () => ({ addListener() {}, play() {}, remove() {} }),
}));
jest.mock('expo-secure-store', () => {
  const entries = new Map<string, string>();
  return {
    getItemAsync: async (key: string) => entries.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void entries.set(key, value),
    deleteItemAsync: async (key: string) => void entries.delete(key),
  };
});

// One film lies on the phone, and each of its pictures is there at once.
jest.mock('expo-file-system', () => ({
  ...jest.requireActual('expo-file-system'),
  File: class {
    exists = true;
    size = 18_400_000;
  },
}));
jest.mock('expo-media-library', () => {
  const film = { id: 'content://media/1', width: 1920, height: 1080, duration: 5000 };
  const query = { exeForMetadata: async () => [film] };
  const steps = ['eq', 'orderBy', 'offset', 'limit'].map((step) => [step, () => query]);
  Object.assign(query, Object.fromEntries(steps));
  return {
    AssetField: {},
    MediaType: {},
    Query: class {
      eq = () => query;
    },
    getPermissionsAsync: async () => ({ granted: true }),
  };
});
jest.mock('expo-video', () => ({
  VideoView: 'VideoView',
  useVideoPlayer: () => ({ addListener: () => ({ remove: () => {} }) }),
}));

/** What `modules/start-list-ocr` reads on the photo. */
const words = ['7 HORAKOVA Jana 05 JW 10:00:00', '8 NOVAKOVA Eva 05 JW 10:00:30'].flatMap(
  (line, row) =>
    line.split(' ').map((text, column) => ({ text, x: 90 * column, y: 32 * row, w: 70, h: 20 })),
);
Object.assign(globalThis.expo.modules, {
  StartListOcr: { recognize: async () => ({ words }) },
  ExpoMediaLibraryNext: {},
  FilmEngine: {},
  ExpoAudio: {},
  ScreenDensity: { getPointsPerMM: () => 6.2 },
});
