import IconCirclePlus from '@tabler/icons-react-native/IconCirclePlus';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { generateId } from '@/shared/ids';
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
  visible?: boolean;
  /** Of the new activity, with its place in the entry. */
  entryId: string;
  sortOrder: number;
  /** What the fields start with; with the id it is an edit. */
  editActivityId?: string;
  editActivityData?: DiaryActivity;
  onSubmit: (activity: DiaryActivity) => void;
  onClose: () => void;
  /** Whose shootings can be attached, and of which day. */
  athleteId?: string;
  entryDate?: string;
}

/** Of no type until one is picked. */
type StartedActivity = Omit<DiaryActivity, 'activity_type'> & { activity_type?: ActivityType };

/** One activity in two steps: its type, then its measures. Begins anew after each, and for another edit. */
export function ActivityWizardModal(props: Props) {
  return <ActivityWizard key={props.editActivityId} {...props} />;
}

function ActivityWizard(props: Props) {
  const { visible = true, entryId, sortOrder, editActivityId, editActivityData } = props;
  const { athleteId, entryDate } = props;
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const begin = (id?: string, from?: DiaryActivity): StartedActivity => ({
    synced_at: null,
    is_dirty: true,
    ...from,
    id: id || generateId(),
    diary_entry_id: entryId,
    sort_order: sortOrder,
  });
  const [activity, setActivity] = useState(() => begin(editActivityId, editActivityData));
  const [isTypeChosen, setIsTypeChosen] = useState(false);
  const beginAnew = () => {
    setActivity(begin());
    setIsTypeChosen(false);
  };
  const isEdit = editActivityId && editActivityData;
  const set = (changes: Partial<DiaryActivity>) => setActivity({ ...activity, ...changes });
  const submit = (activity_type: ActivityType) => {
    props.onSubmit(finishActivity({ ...activity, activity_type }));
    beginAnew();
  };

  const { activity_type: type, is_dry_firing: isDryFiring } = activity;
  const fields = getActivityFieldsForType(type);
  const selectType = (picked: ActivityType) => {
    // A day of rest has no measures.
    if (picked === 'rest') return submit(picked);
    set({ activity_type: picked });
    setIsTypeChosen(true);
  };

  return (
    <FormModal
      visible={visible}
      hideSave
      title={t(isEdit ? 'diary.editActivity' : 'diary.addActivity')}
      icon={<IconCirclePlus color={colors.textAccent} />}
      onClose={() => {
        beginAnew();
        props.onClose();
      }}
      step={isTypeChosen ? 'measures' : 'type'}
      footer={
        isTypeChosen && (
          <StepActions
            onBack={() => setIsTypeChosen(false)}
            label={t(isEdit ? 'common.save' : 'diary.addActivity')}
            onPress={() => {
              haptics.medium();
              submit(type!);
            }}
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
        {isTypeChosen && type && (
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
                    compact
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
