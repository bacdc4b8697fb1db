import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import { athleteName } from '@/features/athletes/model/athleteName';
import { compareRosterEntries } from '@/features/athletes/model/rosterOrder';
import { useEditableAthletes } from '@/features/athletes/useEditableAthletes';
import { ActivityTypeIcon } from '@/features/diary/icons/ActivityTypeIcon';
import type { ActivityType } from '@/features/diary/model/diaryActivity';
import { ChoiceOfAthlete } from '@/features/events/ChoiceOfAthlete';
import { confirm, showDialog } from '@/shared/dialogs';
import type { TabRoutes } from '@/shared/routes';
import { FilterChips } from '@/ui/components/FilterChips';
import { FormModal } from '@/ui/components/FormModal';
import { FormSection } from '@/ui/components/FormSection';
import { RadioMark } from '@/ui/components/RadioMark';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { DiaryIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { formatSummaryTime } from './model/diaryLaps';
import type { StopwatchSaveRecord } from './model/saveRecord';
import type { Stopwatch } from './model/stopwatch';
import { SessionSummary } from './SessionSummary';
import { saveToDiary } from './saveToDiary';

interface Props {
  visible: boolean;
  stopwatch: Stopwatch;
  alreadySaved: boolean;
  onSaved: (record: StopwatchSaveRecord) => void;
  onClose: () => void;
}

const types: ActivityType[] = [
  'running',
  'skiing',
  'roller_skiing',
  'cycling',
  'swimming',
  'strength',
  'shooting',
  'other',
];

export function SaveToDiaryModal({ visible, stopwatch, alreadySaved, onSaved, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const { isBusy, run } = useOneAtATime();
  const editable = useEditableAthletes();
  const athletes = useMemo(
    () => [...editable].sort((one, other) => compareRosterEntries(one, other, 'firstname')),
    [editable],
  );
  const [chosenId, setChosenId] = useState<string>();
  const [type, setType] = useState<ActivityType>('running');
  const athlete = athletes.length === 1 ? athletes[0] : athletes.find(({ id }) => id === chosenId);

  const save = async () => {
    if (!athlete) return;
    const question = {
      title: t('stopwatch.alreadySavedTitle'),
      message: t('stopwatch.alreadySavedMessage'),
      confirmText: t('stopwatch.saveAgain'),
    };
    if (alreadySaved && !(await confirm(question))) return;
    await run('[SaveToDiaryModal] Save failed:', 'common.saveFailed', async () => {
      const record = await saveToDiary(stopwatch, athlete.id, type);
      haptics.success();
      onSaved(record);
      onClose();
      const params = { entryId: record.diaryEntryId, athleteId: athlete.id };
      showDialog({
        title: t('stopwatch.savedToDiaryTitle'),
        message: t('stopwatch.savedToDiaryMessage'),
        buttons: [
          { text: t('common.close'), style: 'cancel' },
          {
            text: t('stopwatch.viewDiaryEntry'),
            onPress: () =>
              navigation.navigate('Athletes', {
                screen: 'DiaryEntryDetail',
                params,
                initial: false,
              }),
          },
        ],
      });
    });
  };

  return (
    <FormModal
      narrow
      visible={visible}
      onClose={onClose}
      title={t('stopwatch.saveToDiary')}
      icon={<DiaryIcon color={colors.textAccent} />}
      onSave={() => void save()}
      saveDisabled={!athlete}
      isLoading={isBusy}
    >
      <SessionSummary
        stopwatch={stopwatch}
        formatTime={formatSummaryTime}
        lapsLabel={t('stopwatch.summaryLaps')}
      />
      {alreadySaved && <Text style={styles.saved}>{t('stopwatch.alreadySavedBanner')}</Text>}
      <FormSection title={t('stopwatch.selectActivityType')}>
        <FilterChips
          wraps
          allowDeselect={false}
          options={types.map((key) => ({
            key,
            label: t(`diary.activityTypes.${key}`),
            icon: (
              <ActivityTypeIcon
                type={key}
                size={16}
                color={key === type ? colors.textAccent : colors.textSecondary}
              />
            ),
          }))}
          selectedKey={type}
          onSelect={(key) => key && setType(key)}
        />
      </FormSection>
      <FormSection title={t('stopwatch.selectAthlete')}>
        {athletes.length === 0 && (
          <Text style={styles.none}>{t('stopwatch.noAthletesForDiary')}</Text>
        )}
        <View role="radiogroup" style={styles.athletes}>
          {athletes.map((each) => (
            <ChoiceOfAthlete
              key={each.id}
              role="radio"
              aria-checked={each === athlete}
              onPress={() => setChosenId(each.id)}
            >
              <RadioMark isChosen={each === athlete} />
              <AthleteAvatar athlete={each} size={36} />
              <Text numberOfLines={2} style={styles.name}>
                {athleteName(each) || t('common.unknown')}
              </Text>
            </ChoiceOfAthlete>
          ))}
        </View>
      </FormSection>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    saved: { marginBottom: spacing.lg, ...typography.caption, color: colors.textAccent },
    athletes: { gap: spacing.sm },
    name: { flex: 1, ...typography.body, color: colors.text },
    none: { ...typography.caption, color: colors.textSecondary },
  }),
);
