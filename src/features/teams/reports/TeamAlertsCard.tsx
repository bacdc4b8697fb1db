import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { StatsCard } from '@/ui/components/StatsCard';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { AttentionRow } from '../components/AttentionRow';
import type { TeamAlert } from '../model/teamReports';
import { alertKind } from './teamAnalytics';

interface Props {
  alerts: readonly TeamAlert[];
  onAthletePress: (athleteId: string) => void;
}

/** All athletes of the team who need attention, and why. */
export function TeamAlertsCard({ alerts, onAthletePress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const shown = useGrowingPart(alerts);
  return (
    <StatsCard
      title={t('teamAnalytics.needsAttention')}
      icon={<WarningIcon size={22} color={colors.warning} />}
    >
      {shown.map(({ id, type, severity, name, message }) => (
        <AttentionRow
          key={`${id} ${type}`}
          name={name}
          message={message}
          kind={alertKind(type, t)}
          isCritical={severity === 'critical'}
          onPress={() => onAthletePress(id)}
        />
      ))}
      {alerts.length === 0 && <Text style={styles.note}>{t('teamAnalytics.allGood')}</Text>}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ note: { ...typography.caption, color: colors.textSecondary } }),
);
