import { type RouteProp, useRoute } from '@react-navigation/native';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { ScreenRoutes } from '@/app/shared/routes';
import { AddButton } from '@/ui/components/AddButton';
import { FormScreen } from '@/ui/components/FormScreen';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { PlanBasics } from './PlanBasics';
import { PlanSheets } from './PlanSheets';
import type { PlanWeekForm } from './planForms';
import { usePlanEditor } from './usePlanEditor';
import { WeekCard } from './WeekCard';

/** Writes a template, or changes a plan. */
export function CreateTrainingPlanScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { params } = useRoute<RouteProp<ScreenRoutes, 'CreateTrainingPlan'>>();
  const editor = usePlanEditor(params ?? {});
  const { fields, plan, openWeeks, commands } = editor;
  const { weeks } = fields;
  const renderWeek = useCallback(
    ({ item, index }: { item: PlanWeekForm; index: number }) => (
      <WeekCard week={item} place={index} isOpen={openWeeks.has(item.id)} commands={commands} />
    ),
    [openWeeks, commands],
  );
  return (
    <FormScreen
      title={t(plan ? 'trainingPlans.editPlan' : 'trainingPlans.createPlan')}
      form={editor}
      notFoundText={t('trainingPlans.planNotFound')}
      testID="plan-save"
      scrolls={false}
    >
      <RefreshableList
        data={weeks}
        keyExtractor={idOf}
        renderItem={renderWeek}
        initialNumToRender={6}
        windowSize={5}
        ListHeaderComponent={
          <View style={styles.header}>
            <PlanBasics editor={editor} />
            <Text role="heading" aria-level={2} style={styles.title}>
              {t('trainingPlans.weeks')} ({weeks.length})
            </Text>
          </View>
        }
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
      <PlanSheets editor={editor} />
    </FormScreen>
  );
}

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
