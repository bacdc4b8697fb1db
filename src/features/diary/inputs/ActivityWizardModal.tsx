import IconCirclePlus from '@tabler/icons-react-native/IconCirclePlus';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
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
  const styles = useStyles();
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
  const goBack = () => {
    haptics.light();
    setIsTypeChosen(false);
  };

  return (
    <FormModal
      visible
      hideSave
      title={t('diary.editActivity')}
      icon={<IconCirclePlus color={colors.textAccent} />}
      onClose={onClose}
    >
      <View style={styles.step}>
        <View aria-hidden style={styles.dots}>
          <View style={[styles.dot, styles.reached]} />
          <View style={[styles.dot, isTypeChosen && styles.reached]} />
        </View>
        {!isTypeChosen && (
          <>
            <Text role="heading" style={styles.title}>
              {t('diary.wizard.whatDidYouDo')}
            </Text>
            <Text style={styles.subtitle}>{t('diary.wizard.selectActivity')}</Text>
            <ActivityTypeGrid value={type} onSelect={selectType} />
          </>
        )}
        {isTypeChosen && (
          <>
            <View style={styles.type}>
              <ActivityTypeBadge type={type} size={32} />
              <Text style={styles.typeName}>{t(`diary.activityTypes.${type}`)}</Text>
            </View>
            <Text role="heading" style={styles.title}>
              {t('diary.wizard.enterDetails')}
            </Text>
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
            <View style={styles.actions}>
              <View style={styles.back}>
                <ActionButton look="plain" label={t('common.goBack')} onPress={goBack} />
              </View>
              <View style={styles.save}>
                <ActionButton label={t('common.save')} onPress={submit} />
              </View>
            </View>
          </>
        )}
      </View>
    </FormModal>
  );
}

const noIds: string[] = [];

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    step: { gap: spacing.md },
    dots: { flexDirection: 'row', justifyContent: 'center', gap: spacing.sm },
    dot: {
      width: 8,
      height: 8,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    reached: { backgroundColor: colors.textAccent },
    title: { ...typography.h3, textAlign: 'center', color: colors.text },
    subtitle: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    type: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    typeName: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    actions: { flexDirection: 'row', gap: spacing.sm },
    back: { flex: 1 },
    save: { flex: 2 },
  }),
);
