/*
 * Shows one template from the store with its length, its followers and its days in order, and
 * opens the dialog that applies it. The outer screen finds the template, decides who may edit or
 * delete it, and draws the header; `TemplateContent` loads the assignments and draws the rest. One
 * result of `useAssignments` serves the pull to refresh, the list of followers and the reload
 * after applying.
 */
import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import IconCopy from '@tabler/icons-react-native/IconCopy';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { EditIcon, TrashIcon } from '@/ui/icons/actionIcons';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { DiaryTemplate } from '../model/diaryTemplate';
import { inOrder } from '../model/templateDays';
import { ApplyTemplateModal } from './ApplyTemplateModal';
import { AssignedAthletes } from './AssignedAthletes';
import { askToDeleteTemplate } from './askToDeleteTemplate';
import { SectionTitle } from './SectionTitle';
import { TemplateEntryCard } from './TemplateEntryCard';
import { TemplateLength } from './TemplateLength';
import { useAssignments } from './useAssignments';

type Props = NativeStackScreenProps<AthletesRoutes, 'DiaryTemplateDetail'>;

/** A template's days, who follows them, and the way to give them to an athlete. */
export function DiaryTemplateDetailScreen({ navigation, route }: Props) {
  const { t } = useTranslation();
  const { templateId } = route.params;
  const template = useStore((state) => state.getTemplateById(templateId));
  // The search is done inside the selector so that it yields a boolean: the screen renders again
  // when the answer changes, not whenever the list of templates does.
  const isOwner = useStore((state) => state.getMyTemplates().some(({ id }) => id === templateId));
  // The id comes from the route, so the store may have no template for it, or no longer have it.
  // Everything below can then count on a template being there, which is also why the content is a
  // component of its own: its hooks can't be called after this return, and its assignments are
  // asked for only when the template is known.
  if (!template) {
    return (
      <ScreenFrame title={t('diary.templates.notFound')} onBack={navigation.goBack}>
        {null}
      </ScreenFrame>
    );
  }
  // Leaves the screen only when `askToDeleteTemplate` answers with yes; otherwise the user stays
  // on the template.
  const remove = async () => {
    if (await askToDeleteTemplate(template)) navigation.goBack();
  };
  return (
    <ScreenFrame
      title={template.name}
      onBack={navigation.goBack}
      actions={
        isOwner && (
          <>
            <HeaderButton
              Icon={EditIcon}
              label={t('common.edit')}
              onPress={() => navigation.navigate('DiaryTemplateForm', { templateId })}
            />
            <HeaderButton
              isDestructive
              Icon={TrashIcon}
              label={t('common.delete')}
              onPress={remove}
            />
          </>
        )
      }
    >
      <TemplateContent template={template} isOwner={isOwner} />
    </ScreenFrame>
  );
}

/**
 * `isOwner` decides here only whether followers can be removed. Applying the template is open to
 * others as well.
 */
function TemplateContent({ template, isOwner }: { template: DiaryTemplate; isOwner: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const followers = useAssignments(template.id);
  // The dialog is mounted only while this is true, so its chosen athlete and start date begin
  // afresh each time it opens.
  const [isApplying, setIsApplying] = useState(false);
  // A template without `entries` counts as one with no days: the title then shows 0 and no cards
  // follow.
  const days = inOrder(template.entries ?? []);
  return (
    <RefreshableScrollView refreshing={followers.refreshing} onRefresh={followers.onRefresh}>
      <View style={styles.column}>
        <Card>
          <View style={styles.title}>
            <IconCopy size={24} color={colors.textAccent} />
            <Text style={styles.name}>{template.name}</Text>
          </View>
          {template.description ? (
            <Text style={styles.description}>{template.description}</Text>
          ) : null}
          <TemplateLength template={template} />
        </Card>
        <ActionButton
          label={t('diary.templates.applyToAthlete')}
          onPress={() => setIsApplying(true)}
        />
        <AssignedAthletes {...followers} canRemove={isOwner} />
        <SectionTitle
          Icon={CalendarIcon}
          title={t('diary.templates.schedule')}
          about={`${days.length} ${t('diary.templates.entries', { count: days.length })}`}
        />
        {days.map((day) => (
          <TemplateEntryCard key={day.id} day={day} />
        ))}
      </View>
      {isApplying && (
        <ApplyTemplateModal
          template={template}
          onClose={() => setIsApplying(false)}
          onApplied={() => {
            // Closing does not wait for the reload: the dialog goes at once, and the new follower
            // appears in the list when the assignments have come in.
            setIsApplying(false);
            void followers.load();
          }}
        />
      )}
    </RefreshableScrollView>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    title: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: { flex: 1, ...typography.h3, color: colors.text },
    description: { ...typography.body, color: colors.text },
  }),
);
