import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { setArchivedAt } from '../archiveAthlete';
import { useAthletePermissions } from '../athletePermissions';
import type { Athlete } from '../model/athlete';
import { athleteName } from '../model/athleteName';
import { AthleteAvatar } from './AthleteAvatar';

interface Props {
  athletes: readonly Athlete[];
  isOpen: boolean;
  onToggle: () => void;
}

/** Folded below the roster, with the way back into it. */
export function ArchivedAthletes({ athletes, isOpen, onToggle }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const title = t('athletes.archived');
  return (
    <View>
      <Pressable
        role="button"
        aria-label={`${title}, ${athletes.length}`}
        aria-expanded={isOpen}
        onPress={onToggle}
        style={styles.header}
      >
        <Text style={styles.title}>{`${title} (${athletes.length})`}</Text>
        <Text style={styles.title}>{isOpen ? '▾' : '▸'}</Text>
      </Pressable>
      {isOpen && athletes.map((athlete) => <ArchivedRow key={athlete.id} athlete={athlete} />)}
    </View>
  );
}

function ArchivedRow({ athlete }: { athlete: Athlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isOwner } = useAthletePermissions(athlete.id);
  const bringBack = () =>
    orTell('[AthletesScreen] Unarchive error:', 'athletes.unarchiveFailed', () =>
      setArchivedAt(athlete, null),
    );
  return (
    <View style={styles.row}>
      <AthleteAvatar athlete={{ ...athlete, icon_id: null }} size={36} />
      <Text numberOfLines={2} style={styles.name}>
        {athleteName(athlete)}
      </Text>
      {isOwner && (
        <Pressable role="button" onPress={() => void bringBack()} style={styles.button}>
          <Text style={styles.buttonText}>{t('athletes.unarchive')}</Text>
        </Pressable>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      minHeight: 48,
      paddingHorizontal: spacing.sm,
    },
    title: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingHorizontal: spacing.sm,
    },
    name: { flex: 1, ...typography.body, color: colors.textSecondary },
    button: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    buttonText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
  }),
);
