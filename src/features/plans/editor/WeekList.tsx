import { memo, useCallback, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import {
  type FlatListInstance,
  Platform,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { AddButton } from '@/ui/components/AddButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { type CardHead, ScrollToCard, scrollTo } from './addedCard';
import { PlanBasics } from './PlanBasics';
import { useEditedPlan } from './PlanEditorContext';
import type { PlanCommands } from './planCommands';
import type { PlanWeekForm } from './planForms';
import { WeekCard } from './WeekCard';

interface Props {
  weeks: readonly PlanWeekForm[];
  openWeeks: ReadonlySet<string>;
  commands: PlanCommands;
}

/** A plan of a year has 52 weeks with hundreds of sessions: only the cards near the screen are drawn. */
export const WeekList = memo(function WeekList({ weeks, openWeeks, commands }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const list = useRef<FlatListInstance>(null);
  const scrollToCard = useCallback((head: CardHead) => scrollTo(list.current, head), []);
  // In the place of "Add" there is another button then.
  useCoverLastPress(weeks.reduce((cards, { sessions }) => cards + 1 + sessions.length, 0));
  const renderWeek = useCallback(
    ({ item, index }: { item: PlanWeekForm; index: number }) => (
      <WeekCard week={item} place={index} isOpen={openWeeks.has(item.id)} commands={commands} />
    ),
    [openWeeks, commands],
  );
  return (
    <ScrollToCard value={scrollToCard}>
      <RefreshableList
        ref={list}
        data={weeks}
        keyExtractor={idOf}
        renderItem={renderWeek}
        initialNumToRender={6}
        windowSize={3}
        contentContainerStyle={browserBlock}
        ListHeaderComponent={<Header />}
        ListEmptyComponent={
          <View style={styles.empty}>
            <Text style={styles.emptyTitle}>{t('trainingPlans.noWeeksYet')}</Text>
            <Text style={styles.hint}>{t('trainingPlans.addWeekHint')}</Text>
          </View>
        }
        ListFooterComponent={
          <View style={styles.footer}>
            <AddButton label={t('trainingPlans.addWeek')} onPress={commands.addWeek} />
          </View>
        }
      />
    </ScrollToCard>
  );
});

function Header() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { weeks } = useEditedPlan().fields;
  return (
    <View style={styles.header}>
      <PlanBasics />
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('trainingPlans.weeks')} ({weeks.length})
      </Text>
    </View>
  );
}

/** A browser lays an open week out anew with each letter typed above it, unless the column is a block. */
const browserBlock = Platform.OS === 'web' && ({ display: 'block' } as object as ViewStyle);

const idOf = ({ id }: PlanWeekForm) => id;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { gap: spacing.lg, marginBottom: spacing.sm },
    title: { ...typography.h3, color: colors.text },
    empty: { gap: spacing.xs, paddingVertical: spacing.md },
    emptyTitle: { ...typography.body, color: colors.text },
    hint: { ...typography.caption, color: colors.textSecondary },
    footer: { alignItems: 'flex-start', paddingTop: spacing.sm, paddingBottom: spacing.xl },
  }),
);
