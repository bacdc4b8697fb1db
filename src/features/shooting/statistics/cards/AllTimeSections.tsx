import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { CollapsibleSection } from '@/ui/components/CollapsibleSection';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ConditionsAccuracyCard } from './ConditionsAccuracyCard';
import { CorrectionHistoryCard } from './CorrectionHistoryCard';
import { ShootWhileFatiguedCard } from './ShootWhileFatiguedCard';

const sections = [
  { id: 'fatigue', title: 'stats.shootWhileFatigued', Card: ShootWhileFatiguedCard },
  { id: 'conditions', title: 'stats.conditionsTitle', Card: ConditionsAccuracyCard },
  { id: 'correctionHistory', title: 'stats.correctionHistoryTitle', Card: CorrectionHistoryCard },
] as const;

/** What no filter narrows. Each is worked out once it is opened. */
export function AllTimeSections({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <>
      <Text style={styles.note}>{t('stats.notFiltered')}</Text>
      {sections.map(({ id, title, Card }) => (
        <CollapsibleSection
          key={id}
          sectionId={`shootingStats.${id}`}
          title={t(title)}
          defaultCollapsed
        >
          <Card athleteId={athleteId} />
        </CollapsibleSection>
      ))}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Nearer to the sections that it speaks of than to the one before.
    note: { ...typography.caption, marginTop: spacing.md, color: colors.textSecondary },
  }),
);
