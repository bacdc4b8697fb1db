import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { formatDateShort } from '@/shared/dateFormat';
import type { AthletesRoutes } from '@/shared/routes';
import { RowButton } from '@/ui/components/RowButton';
import { StatsCard } from '@/ui/components/StatsCard';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { FemaleCycle } from '../../model/femaleCycle';

interface Props {
  athleteId: string;
  /** Newest first. */
  cycles: readonly FemaleCycle[];
  onEdit: (cycle: FemaleCycle) => void;
  style?: StyleProp<ViewStyle>;
}

const SHOWN = 2;

/** The latest cycles, and the way to all others. */
export function RecentCyclesCard({ athleteId, cycles, onEdit, style }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const stateOf = ({ cycle_length: length, end_date }: FemaleCycle) => {
    if (length && length > 0) return t('cycle.cycleLengthDays', { count: length });
    return t(end_date ? 'cycle.completed' : 'cycle.active');
  };
  return (
    <StatsCard
      icon={<CalendarIcon size={20} color={colors.textAccent} />}
      title={t('cycle.history.recent')}
      style={style}
    >
      {cycles.slice(0, SHOWN).map((cycle) => {
        const days = [cycle.start_date, cycle.period_end_date].flatMap((day) =>
          day ? formatDateShort(day) : [],
        );
        return (
          <RowButton
            key={cycle.id}
            text={days.join(' - ')}
            detail={stateOf(cycle)}
            label={`${days.join(' - ')}, ${stateOf(cycle)}`}
            onPress={() => onEdit(cycle)}
          />
        );
      })}
      <RowButton
        text={t('cycle.history.seeMore')}
        onPress={() => navigation.navigate('CycleHistory', { athleteId })}
      />
    </StatsCard>
  );
}
