import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatWeekdayDate, parseDate, toDateString } from '@/shared/dateFormat';
import { Card } from '@/ui/components/Card';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { RowButton } from '@/ui/components/RowButton';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { DiaryTemplate } from '../model/diaryTemplate';
import { type DatedTemplateDay, splitTemplateDays } from '../model/templateDays';
import { DayBadge } from './DayBadge';

interface Props {
  template: DiaryTemplate;
  athlete: Athlete;
  /** Where there are others. */
  onChangeAthlete?: () => void;
  startDate: string;
  onStartDate: (day: string) => void;
}

/** What the template makes of the athlete's diary when it begins on a day, as far as this device knows. */
export function ApplyPreview(props: Props) {
  const { template, athlete, onChangeAthlete, startDate, onStartDate } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const diary = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athlete.id));
  const { created, skipped } = splitTemplateDays(template, startDate, diary);
  const name = athleteName(athlete) || t('common.unknown');
  const avatar = <AthleteAvatar athlete={athlete} size={32} />;
  return (
    <View style={styles.column}>
      {onChangeAthlete ? (
        <RowButton
          text={name}
          label={`${name}, ${t('diary.templates.selectAthlete')}`}
          icon={avatar}
          onPress={onChangeAthlete}
        />
      ) : (
        <View style={styles.athlete}>
          {avatar}
          <Text style={styles.name}>{name}</Text>
        </View>
      )}
      <DatePickerField
        label={t('diary.templates.startDate')}
        value={parseDate(startDate)}
        onChange={(date) => onStartDate(toDateString(date))}
      />
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('diary.templates.previewTitle')}
      </Text>
      <Days title={t('diary.templates.entriesWillBeCreated')} days={created} />
      {skipped.length > 0 && (
        <Days
          title={t('diary.templates.entriesWillBeSkipped')}
          hint={t('diary.templates.dateHasEntry')}
          days={skipped}
        />
      )}
    </View>
  );
}

function Days(props: { title: string; hint?: string; days: readonly DatedTemplateDay[] }) {
  const { title, hint, days } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Card>
      <Text style={styles.name}>{t('common.labelled', { label: title, value: days.length })}</Text>
      {days.map(({ date, day }) => (
        <View key={day.id} style={styles.day}>
          <DayBadge type={day.entry_type} text={`${day.day_offset + 1}`} />
          <View style={styles.fill}>
            <Text style={styles.date}>
              {`${formatWeekdayDate(date)} · ${t(`diary.entryTypes.${day.entry_type}`)}`}
            </Text>
            {hint && <Text style={styles.hint}>{hint}</Text>}
          </View>
        </View>
      ))}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    athlete: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    title: { ...typography.h3, color: colors.text },
    day: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    fill: { flex: 1 },
    date: { ...typography.caption, color: colors.text },
    hint: { ...typography.small, color: colors.textSecondary },
  }),
);
