import IconCirclePlus from '@tabler/icons-react-native/IconCirclePlus';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { ProgressDots } from '@/ui/components/ProgressDots';
import { haptics } from '@/ui/haptics';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { getActivityFieldsForType } from '../model/activityFields';
import type { ActivityType, DiaryActivity } from '../model/diaryActivity';
import { finishActivity } from '../model/finishActivity';
import { ActivityTypeGrid } from './ActivityTypeGrid';
import { DistanceInput } from './DistanceInput';
import { DurationWheel } from './DurationWheel';
import { FiringChoice } from './FiringChoice';
import { QuickIntensity } from './QuickIntensity';
import { SessionAttachmentPicker } from './SessionAttachmentPicker';
import { ShotsField } from './ShotsField';
import { StepActions, StepActivity, StepTitle } from './wizardParts';

interface Props {
  /** What the fields start with. */
  activity: DiaryActivity;
  onSubmit: (activity: DiaryActivity) => void;
  onClose: () => void;
  /** Whose shootings can be attached, and of which day. */
  athleteId?: string;
  entryDate?: string;
}

/** One activity in two steps: its type, then its measures. Mounted while it is open. */
export function ActivityWizardModal(props: Props) {
  const { onSubmit, onClose, athleteId, entryDate } = props;
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const [activity, setActivity] = useState(props.activity);
  const [isTypeChosen, setIsTypeChosen] = useState(false);
  const set = (changes: Partial<DiaryActivity>) => setActivity({ ...activity, ...changes });

  const { activity_type: type, is_dry_firing: isDryFiring } = activity;
  const fields = getActivityFieldsForType(type);
  const selectType = (picked: ActivityType) => {
    const typed = { ...activity, activity_type: picked };
    // A day of rest has no measures.
    if (picked === 'rest') return onSubmit(finishActivity(typed));
    setActivity(typed);
    setIsTypeChosen(true);
  };
  const submit = () => {
    haptics.medium();
    onSubmit(finishActivity(activity));
  };

  return (
    <FormModal
      visible
      hideSave
      title={t('diary.editActivity')}
      icon={<IconCirclePlus color={colors.textAccent} />}
      onClose={onClose}
      step={isTypeChosen ? 'measures' : 'type'}
      footer={
        isTypeChosen && (
          <StepActions
            onBack={() => setIsTypeChosen(false)}
            label={t('common.save')}
            onPress={submit}
          />
        )
      }
    >
      <View style={styles.step}>
        <ProgressDots showsDone count={2} current={isTypeChosen ? 1 : 0} />
        {!isTypeChosen && (
          <>
            <StepTitle
              title={t('diary.wizard.whatDidYouDo')}
              subtitle={t('diary.wizard.selectActivity')}
            />
            <ActivityTypeGrid value={type} onSelect={selectType} />
          </>
        )}
        {isTypeChosen && (
          <>
            <StepActivity type={type} />
            <StepTitle title={t('diary.wizard.enterDetails')} />
            {type === 'other' && (
              <FormField
                label={t('diary.activityName')}
                placeholder={t('diary.activityNamePlaceholder')}
                maxLength={50}
                value={activity.custom_activity_name ?? ''}
                onChangeText={(name) => set({ custom_activity_name: name })}
              />
            )}
            {fields.showDistance && (
              <DistanceInput
                value={activity.distance_km}
                onChange={(kilometres) => set({ distance_km: kilometres })}
              />
            )}
            {fields.showDuration && (
              <View style={fieldStyles.field}>
                <Text style={fieldStyles.label}>{t('diary.duration')}</Text>
                <DurationWheel
                  value={activity.duration_minutes}
                  onChange={(minutes) => set({ duration_minutes: minutes })}
                />
              </View>
            )}
            {type === 'shooting' && (
              <>
                <FiringChoice
                  isDryFiring={isDryFiring === true}
                  onChange={(isDry) =>
                    set({ is_dry_firing: isDry, ...(isDry && { shots_count: null }) })
                  }
                />
                {!isDryFiring && (
                  <ShotsField
                    value={activity.shots_count}
                    onChange={(shots) => set({ shots_count: shots })}
                  />
                )}
                {!isDryFiring && athleteId && entryDate && (
                  <SessionAttachmentPicker
                    athleteId={athleteId}
                    date={entryDate}
                    selectedSessionIds={activity.shooting_session_ids ?? noIds}
                    onSelectionChange={(ids) => set({ shooting_session_ids: ids })}
                  />
                )}
              </>
            )}
            <QuickIntensity
              value={activity.intensity}
              onChange={(intensity) => set({ intensity })}
            />
          </>
        )}
      </View>
    </FormModal>
  );
}

const noIds: string[] = [];

const styles = StyleSheet.create({ step: { gap: spacing.md } });
