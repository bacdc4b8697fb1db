import { useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { LANGUAGE_NAMES, type Language, SUPPORTED_LANGUAGES } from '@/i18n/languages';
import { changePreferences } from '@/server/changePreferences';
import { logger } from '@/shared/logger';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useTheme } from '@/ui/theme/ThemeProvider';
import { SettingsCard, SettingsGroup } from '../components/SettingsCard';
import { SettingsSwitch } from '../components/SettingsRow';
import { changeLanguage } from './changeLanguage';
import { DiarySettings } from './DiarySettings';
import { EmailSettings } from './EmailSettings';

const themeModes = [
  { key: 'dark', text: 'settings.themeDark' },
  { key: 'light', text: 'settings.themeLight' },
  { key: 'system', text: 'settings.themeSystem' },
] as const;
const languages = SUPPORTED_LANGUAGES.map((key) => ({ key, label: LANGUAGE_NAMES[key] }));
const weekStarts = ['monday', 'sunday', 'saturday'] as const;

/** Each choice holds from the tap on: nothing is saved, and nothing waits for the network. */
export function PersonalSettingsScreen() {
  const { t, i18n } = useTranslation();
  const { goBack } = useNavigation();
  const { themeMode, setThemeMode } = useTheme();
  const user = useStore((state) => state.user);
  const showSquadAttention = useStore((state) => state.showSquadAttention);
  return (
    <ScreenFrame needsNoRecords scrolls title={t('settings.personalSettings')} onBack={goBack}>
      <SettingsGroup title={t('settings.appearance')}>
        <ChoiceRow
          options={themeModes.map(({ key, text }) => ({ key, label: t(text) }))}
          selectedKey={themeMode}
          onSelect={setThemeMode}
        />
      </SettingsGroup>
      <SettingsCard title={t('settings.homeScreen')}>
        <SettingsSwitch
          title={t('settings.showSquadAttention')}
          description={t('settings.showSquadAttentionDescription')}
          value={showSquadAttention}
          onValueChange={changeSquadAttention}
        />
      </SettingsCard>
      <SettingsGroup title={t('settings.language')}>
        <ChoiceRow
          options={languages}
          selectedKey={i18n.language as Language}
          onSelect={changeLanguage}
        />
      </SettingsGroup>
      <SettingsGroup title={t('settings.weekStartDay')}>
        <ChoiceRow
          options={weekStarts.map((key) => ({ key, label: t(`settings.${key}`) }))}
          selectedKey={user?.week_start_day ?? 'monday'}
          onSelect={(week_start_day) => changePreferences({ week_start_day })}
        />
      </SettingsGroup>
      <DiarySettings />
      <EmailSettings />
    </ScreenFrame>
  );
}

/** Of this device alone. */
async function changeSquadAttention(isShown: boolean): Promise<void> {
  useStore.getState().setShowSquadAttention(isShown);
  try {
    await storage.setShowSquadAttention(isShown);
  } catch (error) {
    logger.error('[PersonalSettings] Failed to save squad attention preference locally:', error);
  }
}
