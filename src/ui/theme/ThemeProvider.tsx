import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useMemo,
  useState,
} from 'react';
import { Appearance, Platform, StatusBar, useColorScheme } from 'react-native';
import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';
import { setBrowserAppearance } from './browserLook';
import { darkColors, lightColors, type Palette } from './tokens';

export type ThemeMode = 'dark' | 'light' | 'system';

interface ThemeContextValue {
  /** The effective appearance. */
  theme: { mode: 'dark' | 'light'; colors: Palette };
  /** What the user chose. */
  themeMode: ThemeMode;
  setThemeMode: (mode: ThemeMode) => Promise<void>;
  isDark: boolean;
}

// Not one of the storage service's keys: the choice outlives a sign-out.
const THEME_MODE_KEY = '@kestrova:theme_mode';

const themes = {
  dark: { mode: 'dark', colors: darkColors },
  light: { mode: 'light', colors: lightColors },
} as const;

const ThemeContext = createContext<ThemeContextValue | null>(null);

function isThemeMode(text: string | null): text is ThemeMode {
  return text === 'dark' || text === 'light' || text === 'system';
}

export function ThemeProvider({ children }: { children: ReactNode }) {
  const systemScheme = useColorScheme();
  const [themeMode, setMode] = useState<ThemeMode>('dark');
  const [isRead, setIsRead] = useState(false);

  useEffect(() => {
    keyValueStore
      .getItem(THEME_MODE_KEY)
      .then((stored) => {
        if (isThemeMode(stored)) setMode(stored);
      })
      .catch((error) => logger.warn('[ThemeContext] Failed to load theme mode:', error))
      .finally(() => setIsRead(true));
  }, []);

  const setThemeMode = useCallback(async (mode: ThemeMode) => {
    setMode(mode);
    try {
      await keyValueStore.setItem(THEME_MODE_KEY, mode);
    } catch (error) {
      logger.warn('[ThemeContext] Failed to save theme mode:', error);
    }
  }, []);

  const isDark = themeMode === 'system' ? systemScheme === 'dark' : themeMode === 'dark';
  useEffect(() => setBrowserAppearance(isDark ? 'dark' : 'light'), [isDark]);
  // What the phone draws by itself follows the app: its pickers, and the strip with its buttons.
  useEffect(() => {
    if (!isRead || Platform.OS === 'web') return;
    Appearance.setColorScheme(themeMode === 'system' ? 'auto' : themeMode);
  }, [isRead, themeMode]);

  const value = useMemo(
    () => ({ theme: themes[isDark ? 'dark' : 'light'], themeMode, setThemeMode, isDark }),
    [isDark, themeMode, setThemeMode],
  );

  // Showing nothing for a moment is calmer than a flash of the wrong palette.
  if (!isRead) return null;
  return (
    <ThemeContext.Provider value={value}>
      {/* A phone's clock and battery lie on the app's own ground. */}
      <StatusBar barStyle={isDark ? 'light-content' : 'dark-content'} />
      {children}
    </ThemeContext.Provider>
  );
}

export function useTheme(): ThemeContextValue {
  const value = useContext(ThemeContext);
  if (!value) throw new Error('useTheme must be used within a ThemeProvider');
  return value;
}

export function useColors(): Palette {
  return useTheme().theme.colors;
}
