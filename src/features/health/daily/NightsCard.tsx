import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { RowButton } from '@/ui/components/RowButton';
import { StatsCard } from '@/ui/components/StatsCard';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { useToday } from '@/ui/hooks/useToday';
import { useColors } from '@/ui/theme/ThemeProvider';
import { NightRow } from '../components/NightRow';
import type { DailySleep } from '../model/dailySleep';
import { EmptyRecords } from './EmptyRecords';

interface Props {
  athleteId: string;
  /** Newest first. */
  nights: readonly DailySleep[];
  /** For those who may. */
  onEdit?: (night?: DailySleep) => void;
}

const SHOWN_NIGHTS = 7;
/** The times of a night stand beside its stars from here on. */
const ROOMY_WIDTH = 460;

/** The latest nights, and the way to all others. */
export function NightsCard({ athleteId, nights, onEdit }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const today = useToday();
  const { width, onLayout } = useMeasuredWidth();
  if (nights.length === 0) {
    return (
      <EmptyRecords
        icon={<IconMoon size={32} color={colors.textSecondary} />}
        text={t('health.sleep.empty')}
        action={onEdit && { label: t('health.sleep.addFirst'), onPress: () => onEdit() }}
      />
    );
  }
  return (
    <StatsCard title={t('health.overview.nights')}>
      <View onLayout={onLayout}>
        {nights.slice(0, SHOWN_NIGHTS).map((night) => (
          <NightRow
            key={night.id}
            sleep={night}
            isToday={night.date === today}
            compact={width < ROOMY_WIDTH}
            onPress={onEdit && (() => onEdit(night))}
          />
        ))}
      </View>
      <RowButton
        text={t('health.sleep.seeHistory')}
        label={`${t('health.sleep.title')}: ${t('health.sleep.seeHistory')}`}
        onPress={() => navigation.navigate('SleepHistory', { athleteId })}
      />
    </StatsCard>
  );
}
