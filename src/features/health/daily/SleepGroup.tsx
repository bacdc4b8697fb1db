import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { daysBetween } from '@/shared/days';
import { AddButton } from '@/ui/components/AddButton';
import { useToday } from '@/ui/hooks/useToday';
import { useColors } from '@/ui/theme/ThemeProvider';
import { SleepChart } from '../charts/SleepChart';
import { SleepImpactCard, sleepImpactHasContent } from '../charts/SleepImpactCard';
import { SleepRegularityCard, sleepRegularityHasContent } from '../charts/SleepRegularityCard';
import { SleepStagesTrendChart, sleepStagesTrendHasContent } from '../charts/SleepStagesTrendChart';
import { HealthGroup } from '../components/HealthGroup';
import type { DailySleep } from '../model/dailySleep';
import { SleepEntryModal } from '../records/SleepEntryModal';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { NightsCard } from './NightsCard';
import { useSleepImpact } from './useSleepImpact';

interface Props {
  athleteId: string;
  isWide: boolean;
}

const STAGES_DAYS = 30;

export function SleepGroup({ athleteId, isWide }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const today = useToday();
  const { nights, sees, canEdit } = useVisibleHealth(athleteId);
  const impact = useSleepImpact(athleteId);
  const [form, setForm] = useState<{ night?: DailySleep } | null>(null);
  const isSeen = sees('sleep');
  // What a coach recorded before the athlete had an account stays theirs to read.
  if (!isSeen && nights.length === 0) return null;
  const edit = canEdit && isSeen ? (night?: DailySleep) => setForm({ night }) : undefined;
  const isRecent = isSeen && nights[0] && daysBetween(nights[0].date, today) < 7;
  return (
    <>
      <HealthGroup
        title={t('health.overview.groupSleep')}
        icon={<IconMoon size={22} color={colors.textAccent} />}
        action={edit && <AddButton label={t('common.add')} onPress={() => edit()} />}
        twoColumns={isWide}
        footer={<NightsCard athleteId={athleteId} nights={nights} onEdit={edit} />}
      >
        {isRecent && <SleepChart sleeps={nights} />}
        {isRecent && sleepStagesTrendHasContent(nights, STAGES_DAYS) && (
          <SleepStagesTrendChart sleeps={nights} days={STAGES_DAYS} />
        )}
        {isRecent && sleepRegularityHasContent(nights) && <SleepRegularityCard sleeps={nights} />}
        {sleepImpactHasContent(impact) && <SleepImpactCard impact={impact} />}
      </HealthGroup>
      {form && (
        <SleepEntryModal
          athleteId={athleteId}
          existingSleep={form.night}
          onClose={() => setForm(null)}
        />
      )}
    </>
  );
}
