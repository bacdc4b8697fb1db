import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatDate } from '@/shared/dateFormat';
import { CheckMark } from '@/ui/components/CheckMark';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { EventAthlete } from '../model/eventAthlete';
import { formatStartClock } from '../model/startClock';
import type { Doubt, StartListMatch } from './model/matchStartList';
import type { RowChoice } from './model/rowChoices';
import type { StartListRow } from './model/startList';
import { startListChanges } from './model/startListChanges';

interface Props {
  row: StartListRow;
  match: StartListMatch;
  choice: RowChoice;
  candidates: readonly Athlete[];
  /** Of the event. */
  entries: readonly EventAthlete[];
  /** The names of those who would have the same bib. */
  bibSharers: string;
  /** Another row has the athlete. */
  isTaken: (athleteId: string) => boolean;
  onChoose: (choice: RowChoice) => void;
}

/** One entry of the list, whom it names, and what it would change. */
export function ReviewRow(props: Props) {
  const { row, match, choice, candidates, entries, bibSharers, isTaken, onChoose } = props;
  const { isSelected, athleteId } = choice;
  const { t } = useTranslation();
  const styles = useStyles();
  const athlete = candidates.find(({ id }) => id === athleteId);
  const name = athlete ? athleteName(athlete) : row.name;
  const isOff = athleteId === null || (!isSelected && isTaken(athleteId));
  const printed = [
    row.bib && t('events.startListImport.bib', { bib: row.bib }),
    row.start_time && t('events.startListImport.start', { time: formatStartClock(row.start_time) }),
  ].filter(Boolean);
  const toggle = (next: RowChoice) => {
    haptics.light();
    onChoose(next);
  };
  return (
    <View style={styles.card}>
      <Pressable
        role="checkbox"
        aria-label={name}
        aria-checked={isSelected}
        disabled={isOff}
        onPress={() => toggle({ athleteId, isSelected: !isSelected })}
        style={[styles.tick, isOff && styles.off]}
      >
        <CheckMark isOn={isSelected} />
      </Pressable>
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        {athlete && isPrintedOtherwise(athlete, row.name) && (
          <Text style={styles.detail}>
            {t('events.startListImport.printedAs', { name: row.name.trim() })}
          </Text>
        )}
        {printed.length > 0 && <Text style={styles.printed}>{printed.join(' · ')}</Text>}
        <NameDoubt match={match} />
        {match.doubts.map((doubt) => (
          <Warning
            key={doubt}
            text={t(`events.startListImport.${doubtText(doubt, row)}`, {
              year: String(row.birth_year),
            })}
          />
        ))}
        {match.status === 'ambiguous' && (
          <View role="radiogroup" aria-label={row.name} style={styles.chips}>
            {match.athlete_ids.flatMap((id) => {
              const candidate = candidates.find((one) => one.id === id);
              if (!candidate) return [];
              const isChosen = isSelected && id === athleteId;
              return (
                <Chip
                  key={id}
                  athlete={candidate}
                  isChosen={isChosen}
                  disabled={isTaken(id)}
                  onPress={() => toggle({ athleteId: id, isSelected: !isChosen })}
                />
              );
            })}
          </View>
        )}
        {athleteId !== null && (
          <Effect row={row} entry={entries.find((entry) => entry.athlete_id === athleteId)} />
        )}
        {bibSharers !== '' && <Warning text={t('events.sharedBib', { names: bibSharers })} />}
      </View>
    </View>
  );
}

/** Lists put either name first. */
function isPrintedOtherwise({ firstname, lastname }: Athlete, printed: string): boolean {
  const [first, last] = [firstname ?? '', lastname ?? ''];
  return ![`${last} ${first}`, `${first} ${last}`].some((name) => name.trim() === printed.trim());
}

function doubtText(doubt: Doubt, { birth_year }: StartListRow) {
  if (doubt === 'year') return birth_year === null ? 'statusYear' : 'statusOtherYear';
  return doubt === 'time' ? 'statusTime' : 'statusBib';
}

function NameDoubt({ match: { status, fuzzy, athlete_ids, doubts } }: { match: StartListMatch }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (status === 'exact') return null;
  if (status === 'likely' && !fuzzy) {
    if (doubts.includes('year')) return null;
    return <Text style={styles.detail}>{t('events.startListImport.statusLikely')}</Text>;
  }
  const ambiguity = athlete_ids.length > 1 ? 'statusAmbiguous' : 'statusRepeated';
  const text = status === 'ambiguous' ? ambiguity : 'statusFuzzy';
  return <Warning text={t(`events.startListImport.${text}`)} />;
}

function Warning({ text }: { text: string }) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.doubt}>
      <WarningIcon size={18} color={colors.warning} />
      <Text style={styles.doubtText}>{text}</Text>
    </View>
  );
}

interface ChipProps {
  athlete: Athlete;
  isChosen: boolean;
  disabled: boolean;
  onPress: () => void;
}

/** With the whole birth date: who is born in the same year fits the list equally well. */
function Chip({ athlete, isChosen, disabled, onPress }: ChipProps) {
  const styles = useStyles();
  const { birth_date } = athlete;
  return (
    <Pressable
      role="radio"
      aria-checked={isChosen}
      disabled={disabled}
      onPress={onPress}
      style={[styles.chip, isChosen && styles.chosen, disabled && styles.off]}
    >
      <Text style={[styles.chipText, isChosen && styles.chosenText]}>
        {birth_date ? `${athleteName(athlete)} (${formatDate(birth_date)})` : athleteName(athlete)}
      </Text>
    </Pressable>
  );
}

/** What applying the row does to the athlete's entry. */
function Effect({ row, entry }: { row: StartListRow; entry?: EventAthlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const changes = entry && startListChanges(entry, { bib: row.bib, startTime: row.start_time });
  const texts = [
    !entry && t('events.startListImport.willAdd'),
    changes === null && t('events.startListImport.upToDate'),
    changes?.bib_number &&
      t('events.startListImport.changeBib', {
        from: entry?.bib_number || '—',
        to: changes.bib_number,
      }),
    changes?.start_time &&
      t('events.startListImport.changeStart', {
        from: formatStartClock(entry?.start_time) || '—',
        to: formatStartClock(changes.start_time),
      }),
  ].filter(Boolean);
  return <Text style={styles.detail}>{texts.join(' · ')}</Text>;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      marginBottom: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    // As high as the row, for hands in gloves.
    tick: { alignItems: 'center', paddingTop: spacing.md, width: 58, minHeight: 58 },
    off: { opacity: 0.4 },
    texts: { flex: 1, gap: 4, paddingVertical: spacing.md, paddingRight: spacing.md },
    name: {
      ...typography.body,
      lineHeight: 26,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    printed: { ...typography.caption, fontVariant: ['tabular-nums'], color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    doubt: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    doubtText: { flex: 1, ...typography.caption, color: colors.text },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginVertical: spacing.xs },
    chip: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.background,
    },
    chosen: { borderColor: colors.primary, backgroundColor: colors.primary },
    chipText: { ...typography.caption, color: colors.text },
    chosenText: { fontWeight: typography.weights.semibold, color: colors.textDark },
  }),
);
