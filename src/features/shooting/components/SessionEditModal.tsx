import IconEdit from '@tabler/icons-react-native/IconEdit';
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { toTimeString } from '@/shared/days';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { WeatherValue } from '../model/weather';
import { WeatherInput } from './WeatherInput';

interface Props {
  visible: boolean;
  onClose: () => void;
  /** "HH:MM" */
  targetTime: string;
  onTargetTimeChange: (time: string) => void;
  notes: string;
  onNotesChange: (notes: string) => void;
  weather: WeatherValue;
  onWeatherChange: (weather: WeatherValue) => void;
  /** Asks before it deletes. Left out for whoever may not. */
  onDelete?: () => void;
}

/** What a shooting has besides its shots. Each change counts at once. */
export const SessionEditModal = memo(function SessionEditModal(props: Props) {
  const { visible, onClose, onDelete } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <FormModal
      hideSave
      narrow
      visible={visible}
      onClose={onClose}
      title={t('shooting.editShooting')}
      icon={<IconEdit color={colors.textAccent} />}
    >
      <View style={styles.sections}>
        <Section caption={t('shooting.shootingTime')}>
          <DatePickerField
            compact
            mode="time"
            value={todayAt(props.targetTime)}
            onChange={(picked) => props.onTargetTimeChange(toTimeString(picked))}
          />
        </Section>
        <Section caption={t('shooting.notes')}>
          <TextInput
            multiline
            numberOfLines={4}
            aria-label={t('shooting.notes')}
            placeholder={t('shooting.notePlaceholder')}
            placeholderTextColor={colors.textSecondary}
            value={props.notes}
            onChangeText={props.onNotesChange}
            style={styles.notes}
          />
        </Section>
        <WeatherInput value={props.weather} onChange={props.onWeatherChange} />
        {onDelete && (
          <View style={styles.end}>
            <Pressable role="button" onPress={onDelete} style={styles.delete}>
              <TrashIcon size={20} color={colors.error} />
              <Text style={styles.deleteText}>{t('shooting.deleteShooting')}</Text>
            </Pressable>
          </View>
        )}
      </View>
    </FormModal>
  );
});

function Section({ caption, children }: { caption: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <Text style={styles.caption}>{caption}</Text>
      {children}
    </View>
  );
}

function todayAt(time: string): Date {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  const date = new Date();
  date.setHours(hours, minutes, 0, 0);
  return date;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    sections: { gap: spacing.lg },
    section: { gap: spacing.sm },
    caption: { ...typography.label, color: colors.textSecondary },
    notes: {
      ...typography.body,
      minHeight: 100,
      padding: 12,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
      textAlignVertical: 'top',
      color: colors.text,
    },
    end: {
      paddingTop: spacing.lg,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    delete: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.sm,
      minHeight: 52,
      borderRadius: borderRadius.md,
      // The strongest tint on which the light palette's red can still be read.
      backgroundColor: `${colors.error}10`,
    },
    deleteText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textError,
    },
  }),
);
