/*
 * Offers the athletes as chips, with nobody as the first one. They come from the store without
 * guests and archived athletes, sorted by last name, and pass through `useGrowingPart` before they
 * are drawn. The choice itself lives with the parent, which passes it in and hears of a new one
 * through `onChange`.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { isArchivedAthlete } from '@/features/athletes/model/rosterOrder';
import { compareTexts } from '@/shared/compareTexts';
import { FilterChips } from '@/ui/components/FilterChips';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

interface Props {
  /**
   * Null stands for nobody and is also the key of the first chip.
   */
  athleteId: string | null;
  onChange: (athleteId: string | null) => void;
}

/** Who gets a new item. */
export function AssigneeField({ athleteId, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athletes = useStore((state) => state.athletes);
  // `filter` makes a new array, so the sort doesn't reorder the one in the store. First names
  // count only where the last names compare as equal, since 0 falls through the `||`.
  const offered = useMemo(
    () =>
      athletes
        .filter((athlete) => !athlete.is_guest && !isArchivedAthlete(athlete))
        .sort(
          (one, other) =>
            compareTexts(one.lastname, other.lastname) ||
            compareTexts(one.firstname, other.firstname),
        )
        .map((athlete) => ({ key: athlete.id, label: athleteName(athlete) })),
    [athletes],
  );
  const drawn = useGrowingPart(offered);
  // Stays below the hooks: returning before `useGrowingPart` would change the number of hooks once
  // the first athlete arrives.
  if (offered.length === 0) return null;
  return (
    <View>
      <Text style={styles.label}>{t('equipment.assignTo')}</Text>
      <FilterChips
        options={[{ key: null, label: t('equipment.assignToNobody') }, ...drawn]}
        selectedKey={athleteId}
        onSelect={onChange}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, color: colors.textSecondary },
  }),
);
