/*
 * Edits one planned activity: its type as chips, and its duration, distance and intensity as
 * numbers. It keeps no state: the values come from `activity`, and each edit hands a whole new
 * activity to `onChange`, which the parent has to store and pass back for the change to show.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { NumberField } from '@/ui/components/NumberField';
import { Pressable } from '@/ui/components/Pressable';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { wholeNumber } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import { ActivityTypeChips } from '../inputs/ActivityTypeChips';
import type { DiaryTemplateActivity } from '../model/diaryTemplate';

interface Props {
  activity: DiaryTemplateActivity;
  onChange: (activity: DiaryTemplateActivity) => void;
  onRemove: () => void;
}

/**
 * The upper end of the intensity scale; the placeholder `1-10` repeats it as text and has to
 * change with it.
 */
const HARDEST = 10;

/** What is planned for a day, in as few fields as that needs. */
export function TemplateActivityEditor({ activity, onChange, onRemove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // Lays the changed fields over the current activity, so those not shown here, such as an id, are
  // kept. The old object is left as it was.
  const change = (changes: Partial<DiaryTemplateActivity>) => onChange({ ...activity, ...changes });
  // An intensity is passed on only when it is null, which clears it, or from 1 to 10. Two
  // characters are allowed because 10 needs them, so 11 can be typed: it fails the test, `change`
  // is not called and the activity keeps the value it had. The same goes for 0.
  return (
    <View style={styles.activity}>
      <View style={styles.line}>
        <View style={styles.fill}>
          <ActivityTypeChips
            inLine
            value={activity.activity_type}
            onSelect={(activity_type) => change({ activity_type })}
          />
        </View>
        <Pressable
          role="button"
          aria-label={t('common.remove')}
          onPress={onRemove}
          style={styles.remove}
        >
          <TrashIcon size={20} color={colors.error} />
        </Pressable>
      </View>
      <View style={styles.line}>
        <NumberField
          label={t('diary.duration')}
          placeholder={t('diary.minutesShort')}
          format={wholeNumber}
          value={activity.duration_minutes}
          onChange={(duration_minutes) => change({ duration_minutes })}
          style={styles.fill}
        />
        <NumberField
          label={t('diary.distance')}
          placeholder="km"
          value={activity.distance_km}
          onChange={(distance_km) => change({ distance_km })}
          style={styles.fill}
        />
        <NumberField
          label={t('diary.intensityShort')}
          placeholder="1-10"
          format={wholeNumber}
          maxLength={2}
          value={activity.intensity}
          onChange={(intensity) =>
            (intensity === null || (intensity > 0 && intensity <= HARDEST)) && change({ intensity })
          }
          style={styles.fill}
        />
      </View>
    </View>
  );
}

/**
 * `minWidth: 0` lets the chips and the three number fields shrink below the width of their
 * content, so they share the line evenly. The remove button is 44 by 44 around an icon of 20 to be
 * easy to hit.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    activity: {
      gap: spacing.sm,
      padding: spacing.sm,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.border,
    },
    line: { flexDirection: 'row', gap: spacing.sm },
    fill: { flex: 1, minWidth: 0 },
    remove: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
  }),
);
