import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { RowButton } from '@/ui/components/RowButton';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { currentAvailabilityIn } from '../model/availability';
import { stateText } from './stateText';

interface Props {
  athleteId: string;
  onPress: () => void;
}

/** Whether the athlete can train today, with the way to what was recorded. */
export function AvailabilityRow({ athleteId, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const { canEdit } = useAthletePermissions(athleteId);
  const block = useStore((state) =>
    currentAvailabilityIn(state.athleteAvailabilities, athleteId, today),
  );
  const isOpen = Boolean(block && !block.ends_on);
  return (
    <RowButton
      text={block ? stateText(t, block.state) : t('availability.available')}
      label={t('availability.title')}
      onPress={onPress}
      style={block && styles.away}
    >
      {canEdit && (
        <Text style={styles.action}>
          {t(isOpen ? 'availability.imBack' : 'availability.record')}
        </Text>
      )}
    </RowButton>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    away: { backgroundColor: `${colors.warning}25` },
    action: { ...typography.caption, color: colors.textAccent },
  }),
);
