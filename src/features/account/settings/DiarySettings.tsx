import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { changePreferences } from '@/server/changePreferences';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { spacing } from '@/ui/theme/tokens';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsRow, SettingsSwitch } from '../components/SettingsRow';
import { usualVisibility } from '../model/user';

const visibilities = [
  { key: 'private', text: 'settings.visibilityPrivate' },
  { key: 'coach', text: 'settings.visibilityCoach' },
  { key: 'team', text: 'settings.visibilityTeam' },
] as const;
const forms = [
  { key: 'quick', text: 'settings.diaryFormQuick' },
  { key: 'full', text: 'settings.diaryFormFull' },
] as const;

/** How a new entry of the diary begins. */
export function DiarySettings() {
  const { t } = useTranslation();
  const user = useStore((state) => state.user);
  return (
    <SettingsCard title={t('settings.diarySettings')}>
      <SettingsRow
        title={t('settings.defaultVisibility')}
        description={t('settings.defaultVisibilityDescription')}
      />
      <View style={styles.choice}>
        <ChoiceRow
          about={t('settings.defaultVisibility')}
          options={visibilities.map(({ key, text }) => ({ key, label: t(text) }))}
          selectedKey={usualVisibility(user)}
          onSelect={(diary_default_visibility) => changePreferences({ diary_default_visibility })}
        />
      </View>
      <SettingsSwitch
        title={t('settings.showWeatherPrompt')}
        description={t('settings.showWeatherPromptDescription')}
        value={user?.diary_show_weather_prompt === true}
        onValueChange={(isOn) => changePreferences({ diary_show_weather_prompt: isOn })}
      />
      <SettingsSwitch
        title={t('settings.showKmSegments')}
        description={t('settings.showKmSegmentsDescription')}
        value={user?.diary_show_km_segments === true}
        onValueChange={(isOn) => changePreferences({ diary_show_km_segments: isOn })}
      />
      <SettingsRow
        title={t('settings.defaultDiaryForm')}
        description={t('settings.defaultDiaryFormDescription')}
      />
      <View style={styles.choice}>
        <ChoiceRow
          about={t('settings.defaultDiaryForm')}
          options={forms.map(({ key, text }) => ({ key, label: t(text) }))}
          selectedKey={user?.diary_default_form ?? 'quick'}
          onSelect={(diary_default_form) => changePreferences({ diary_default_form })}
        />
      </View>
    </SettingsCard>
  );
}

const styles = StyleSheet.create({
  choice: { paddingHorizontal: spacing.md, paddingBottom: spacing.md },
});
