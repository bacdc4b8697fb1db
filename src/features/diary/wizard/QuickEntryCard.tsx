import IconEdit from '@tabler/icons-react-native/IconEdit';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { FoldingCard } from '@/ui/components/FoldingCard';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { IconChips } from '@/ui/components/IconChips';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { DiaryEntryWizard } from './DiaryEntryWizard';
import { QuickEntryFields } from './QuickEntryFields';
import { type QuickEntryProps, useQuickEntry } from './useQuickEntry';

/**
 * Logs one activity of today in a few taps, or leads to the wizard and the full form. Only the gallery shows it: the home
 * tab has `LogActivityRow`.
 */
export function QuickEntryCard(props: QuickEntryProps) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const form = useQuickEntry(props);
  const { athletes, athleteId, entry, isSaving } = form;
  if (!props.athleteId && athletes.length === 0) return null;
  const nameOf = (athlete: (typeof athletes)[number]) => athlete.firstname ?? '';
  const chosen = athletes.length > 1 && athletes.find(({ id }) => id === athleteId);
  return (
    <FoldingCard
      title={t('diary.quickEntry.title')}
      icon={<IconEdit size={18} color={colors.text} />}
      badge={
        chosen && (
          <Text numberOfLines={1} style={[fieldStyles.label, styles.athlete]}>
            {nameOf(chosen)}
          </Text>
        )
      }
      isOpen={form.isOpen}
      onToggle={form.toggle}
    >
      <View style={styles.body}>
        {athletes.length > 1 && (
          <LabelledChips label={t('common.athlete')}>
            <IconChips
              label={t('common.athlete')}
              options={athletes
                .slice(0, isTablet ? 6 : 4)
                .map((athlete) => ({ key: athlete.id, label: nameOf(athlete) }))}
              value={athleteId}
              onPress={form.chooseAthlete}
            />
          </LabelledChips>
        )}
        <QuickEntryFields form={form} />
        <View style={styles.actions}>
          <View style={styles.save}>
            <ActionButton
              label={t(isSaving ? 'common.saving' : 'diary.quickEntry.save')}
              disabled={!entry.activity.activityType || isSaving}
              onPress={form.save}
            />
          </View>
          <View style={styles.other}>
            <ActionButton
              look="plain"
              label={t('diary.quickEntry.wizard')}
              onPress={form.openWizard}
            />
          </View>
          <View style={styles.other}>
            <ActionButton
              look="plain"
              label={t('diary.quickEntry.fullEntry')}
              onPress={() => form.openFullForm()}
            />
          </View>
        </View>
      </View>
      {form.isWizardOpen && athleteId && (
        <DiaryEntryWizard
          athleteId={athleteId}
          onClose={form.closeWizard}
          onOpenFullForm={form.openFullForm}
          onSaved={form.tellSaved}
        />
      )}
    </FoldingCard>
  );
}

const styles = StyleSheet.create({
  athlete: { maxWidth: 100 },
  body: { gap: spacing.md },
  // On a phone the two ways on stand below the button.
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  save: { flexGrow: 2, flexBasis: 220 },
  other: { flexGrow: 1 },
});
