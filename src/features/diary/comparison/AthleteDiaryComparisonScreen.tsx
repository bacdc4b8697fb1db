import { useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { AthletesToAdd } from '@/features/events/AthletesToAdd';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { FilterChips } from '@/ui/components/FilterChips';
import { Pressable } from '@/ui/components/Pressable';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { CloseIcon, PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ComparedFigures } from './ComparedFigures';
import { type ComparisonPeriod, useDiaryComparison } from './useDiaryComparison';

/** What two to six athletes did, side by side. */
export function AthleteDiaryComparisonScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const colors = useColors();
  const styles = useStyles();
  const comparison = useDiaryComparison();
  const { selected, period, isChoosing, isLoading, results } = comparison;
  return (
    <ScreenFrame
      title={t('diary.comparison.title')}
      onBack={() => navigation.goBack()}
      needsNoRecords
      scrolls
    >
      <View style={styles.content}>
        <FilterChips<ComparisonPeriod>
          options={[
            { key: '7d', label: t('diary.stats.last7days') },
            { key: '30d', label: t('diary.stats.last30days') },
            { key: '90d', label: t('diary.stats.threeMonths') },
          ]}
          selectedKey={period}
          allowDeselect={false}
          onSelect={(key) => key && comparison.changePeriod(key)}
        />
        <View style={styles.section}>
          <Text role="heading" aria-level={2} style={styles.heading}>
            {t('diary.comparison.selectedAthletes')}
          </Text>
          <View style={styles.chips}>
            {selected.map((athlete) => (
              <SelectedAthlete
                key={athlete.id}
                athlete={athlete}
                onRemove={() => comparison.remove(athlete.id)}
              />
            ))}
            {comparison.canAdd && (
              <Pressable role="button" onPress={comparison.choose} style={styles.addChip}>
                <PlusIcon size={18} color={colors.textAccent} />
                <Text style={styles.addText}>{t('diary.comparison.addAthlete')}</Text>
              </Pressable>
            )}
          </View>
        </View>
        {isChoosing && (
          <Card>
            <Text role="heading" aria-level={2} style={styles.heading}>
              {t('diary.comparison.selectAthletes')}
            </Text>
            {/* Above the squad, which may be long. */}
            {comparison.canCompare ? (
              <ActionButton label={t('diary.comparison.compare')} onPress={comparison.compare} />
            ) : (
              <Text style={styles.hint}>{t('diary.comparison.minAthletes')}</Text>
            )}
            <AthletesToAdd
              athletes={comparison.eligible}
              added={new Set(selected.map(({ id }) => id))}
              onAdd={comparison.add}
              allAddedText={t('diary.comparison.allSelected')}
            />
          </Card>
        )}
        {isLoading && (
          <ActivityIndicator
            size="large"
            color={colors.textAccent}
            aria-label={t('common.loading')}
          />
        )}
        {results && !isLoading && <ComparedFigures athletes={results} />}
      </View>
    </ScreenFrame>
  );
}

function SelectedAthlete({ athlete, onRemove }: { athlete: Athlete; onRemove: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const styles = useStyles();
  const { firstname, lastname } = athlete;
  const name = athleteName(athlete);
  return (
    <View style={styles.chip}>
      <Text numberOfLines={1} style={styles.chipText}>
        {lastname ? `${firstname} ${lastname.charAt(0)}.` : firstname}
      </Text>
      <Pressable
        role="button"
        aria-label={t('common.labelled', { label: t('common.remove'), value: name })}
        onPress={onRemove}
        style={styles.remove}
      >
        <CloseIcon size={18} color={colors.textSecondary} />
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    content: { gap: spacing.lg },
    section: { gap: spacing.sm },
    heading: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      maxWidth: '100%',
      paddingLeft: spacing.md,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    chipText: { flexShrink: 1, ...typography.caption, color: colors.text },
    remove: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
    addChip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.full,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
    },
    addText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);
