import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SearchableList } from '@/ui/components/SearchableList';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { listedTemplates, searchTemplates, type TemplateEntry } from './listedTemplates';
import { TemplateCard } from './TemplateCard';

/** What a coach can begin a plan with: the app's own templates, and all saved ones. */
export function TrainingPlanTemplatesScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const plans = useSeenState((state) => state.trainingPlans);
  const templates = useMemo(() => listedTemplates(plans), [plans]);
  const [search, setSearch] = useState('');
  const { notice, ...refresh } = useRefresh();
  const renderTemplate = useCallback(
    (template: TemplateEntry) => (
      <TemplateCard
        template={template}
        onChoose={({ id, isBuiltIn }) =>
          isBuiltIn
            ? navigation.navigate('CreateTrainingPlan', { templateId: id })
            : navigation.navigate('AssignPlan', { planId: id })
        }
      />
    ),
    [navigation],
  );
  return (
    <ScreenFrame
      title={t('trainingPlans.templates.title')}
      needsNoRecords
      onBack={navigation.goBack}
    >
      <RefreshFailedNotice {...notice} />
      <ContentColumn>
        <Text style={styles.description}>{t('trainingPlans.templates.description')}</Text>
      </ContentColumn>
      <SearchableList
        {...refresh}
        items={searchTemplates(templates, search)}
        search={search}
        onSearch={setSearch}
        placeholder={t('trainingPlans.templates.searchPlaceholder')}
        emptyText={t('common.noResults')}
        renderItem={renderTemplate}
      />
    </ScreenFrame>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    description: { ...typography.body, color: colors.textSecondary },
  }),
);
