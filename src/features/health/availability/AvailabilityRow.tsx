import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { useWithheld } from '@/features/athletes/useWithheld';
import { RowButton } from '@/ui/components/RowButton';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { canEndEarlier, isLastDayAway, shownAvailabilityIn } from '../model/availability';
import { stateText } from './stateText';

interface Props {
  athleteId: string;
  onPress: () => void;
  /** It stands among cards, not in one. */
  isCard?: boolean;
}

/** Whether the athlete can train today, with the way to what was recorded. */
export function AvailabilityRow({ athleteId, onPress, isCard = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const { canEdit } = useAthletePermissions(athleteId);
  const isOwn = useIsOwnProfile(athleteId);
  const block = useStore((state) =>
    shownAvailabilityIn(state.athleteAvailabilities, athleteId, today),
  );
  const nothing = useWithheld(athleteId) ? 'teams.notShared' : 'availability.available';
  const state = block ? stateText(t, block.state) : t(nothing);
  const isLastDay = useStore(({ athleteAvailabilities }) =>
    isLastDayAway(athleteAvailabilities, athleteId, today),
  );
  const isOpen = block !== null && canEndEarlier(block, today);
  const back = isOwn ? 'availability.imBack' : 'availability.availableAgain';
  const action = canEdit && t(isOpen ? back : 'availability.record');
  return (
    <RowButton
      text={state}
      label={t('common.labelled', { label: t('availability.title'), value: state })}
      onPress={onPress}
      style={[isCard && styles.card, block && styles.away]}
    >
      {isLastDay ? (
        <Text style={styles.action}>{t('availability.availableTomorrow')}</Text>
      ) : (
        action && <Text style={styles.action}>{action}</Text>
      )}
    </RowButton>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      minHeight: 56,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    away: { backgroundColor: `${colors.warning}25` },
    action: { flexShrink: 1, ...typography.caption, color: colors.textAccent },
  }),
);
