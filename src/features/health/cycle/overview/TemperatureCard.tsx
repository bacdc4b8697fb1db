import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconTemperature from '@tabler/icons-react-native/IconTemperature';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { RowButton } from '@/ui/components/RowButton';
import { StatsCard } from '@/ui/components/StatsCard';
import { TintedBadge } from '@/ui/components/TintedBadge';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { ChartNote } from '../../charts/ChartNote';
import { CYCLE_PHASE_COLORS } from '../../model/cyclePhaseOverlays';
import { BbtChart } from '../components';
import { analyzeBbt } from '../model/bbtAnalysis';
import type { CycleOverview } from '../useCycleOverview';
import { InfoButton } from './InfoButton';

interface Props {
  athleteId: string;
  overview: CycleOverview;
  onAdd: () => void;
}

/** The temperatures of the open cycle, and the way to all others. */
export function TemperatureCard({ athleteId, overview, onAdd }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { open, readings, cycles } = overview;
  return (
    <StatsCard
      icon={<IconTemperature size={20} color={colors.textAccent} />}
      title={t('cycle.bbt.title')}
      trailing={
        <InfoButton title={t('cycle.bbt.infoTitle')} message={t('cycle.bbt.infoMessage')} />
      }
    >
      {analyzeBbt(readings).ovulationDetected && (
        <View style={styles.badge}>
          <TintedBadge
            text={t('cycle.bbt.ovulationDetected')}
            color={CYCLE_PHASE_COLORS.ovulation}
          />
        </View>
      )}
      {open && readings.length > 0 ? (
        <BbtChart cycle={open} bbtReadings={readings} cycles={cycles} />
      ) : (
        !overview.hasReadings && <ChartNote text={t('cycle.bbt.noReadings')} />
      )}
      <ActionButton
        look="plain"
        Icon={PlusIcon}
        label={t('cycle.bbt.addReading')}
        onPress={onAdd}
      />
      {overview.hasReadings && (
        <RowButton
          text={t('cycle.bbt.seeHistory')}
          onPress={() => navigation.navigate('BbtHistory', { athleteId })}
        />
      )}
    </StatsCard>
  );
}

const styles = StyleSheet.create({ badge: { flexDirection: 'row' } });
