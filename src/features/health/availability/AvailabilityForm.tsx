import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { parseDate, toDateString } from '@/shared/days';
import { showDialog } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormField } from '@/ui/components/FormField';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { AVAILABILITY_STATES } from '../model/availability';
import { recordAvailability } from './commands';

const LONGEST_NOTE = 500;

interface Props {
  athleteId: string;
  today: string;
  onSaved: () => void;
}

/** Records from when on, and for how long, an athlete can't train. */
export function AvailabilityForm({ athleteId, today, onSaved }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [state, setState] = useState<(typeof AVAILABILITY_STATES)[number]>('away');
  const [chosenStart, setChosenStart] = useState<string | null>(null);
  const [endsOn, setEndsOn] = useState<string | null>(null);
  const [note, setNote] = useState('');
  const [isSaving, setIsSaving] = useState(false);
  const isOwn = useIsOwnProfile(athleteId);
  const startsOn = chosenStart ?? today;

  const save = async () => {
    if (endsOn && endsOn < startsOn) {
      const message = t('availability.endBeforeStart');
      return showDialog({ title: t('availability.title'), message });
    }
    setIsSaving(true);
    const isSaved = await recordAvailability({
      athlete_id: athleteId,
      state,
      starts_on: startsOn,
      ends_on: endsOn,
      note: note.trim().slice(0, LONGEST_NOTE) || null,
    });
    if (isSaved) {
      setNote('');
      // The next one is another absence.
      setChosenStart(null);
      setEndsOn(null);
      onSaved();
    }
    setIsSaving(false);
  };

  return (
    <Card isWide>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('availability.record')}
      </Text>
      <ChoiceRow
        options={AVAILABILITY_STATES.map((key) => ({
          key,
          label: t(`availability.states.${key}`),
        }))}
        selectedKey={state}
        onSelect={setState}
        testID="availability-state"
      />
      {isOwn && (
        <Text style={styles.hint}>
          {t(state === 'away' ? 'availability.privacyAway' : 'availability.privacyHealth')}
        </Text>
      )}
      <DatePickerField
        label={t('availability.from')}
        value={parseDate(startsOn)}
        onChange={(date) => setChosenStart(toDateString(date))}
      />
      {endsOn ? (
        <DatePickerField
          label={t('availability.until')}
          value={parseDate(endsOn)}
          minimumDate={parseDate(startsOn)}
          onChange={(date) => setEndsOn(toDateString(date))}
        />
      ) : (
        <View testID="availability-add-end" style={styles.openEnd}>
          <ActionButton
            look="plain"
            label={t('availability.addEndDate')}
            onPress={() => setEndsOn(startsOn > today ? startsOn : today)}
          />
          <Text style={styles.hint}>{t('availability.openEndedHint')}</Text>
        </View>
      )}
      <FormField
        multiline
        aria-label={t('availability.notePlaceholder')}
        placeholder={t('availability.notePlaceholder')}
        value={note}
        onChangeText={setNote}
        maxLength={LONGEST_NOTE}
        testID="availability-note"
      />
      <View testID="availability-save">
        <ActionButton label={t('availability.save')} disabled={isSaving} onPress={save} />
      </View>
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.h3, color: colors.text },
    openEnd: { gap: spacing.sm },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);
