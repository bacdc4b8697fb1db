import IconUserPlus from '@tabler/icons-react-native/IconUserPlus';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import { athleteName } from '@/features/athletes/model/athleteName';
import {
  type AthleteSortOrder,
  compareRosterEntries,
  isArchivedAthlete,
} from '@/features/athletes/model/rosterOrder';
import { AthleteOrderChips } from '@/features/events/AthleteOrderChips';
import { ChoiceOfAthlete } from '@/features/events/ChoiceOfAthlete';
import { tellFailure } from '@/shared/dialogs';
import { searchFor } from '@/shared/search';
import { FormModal } from '@/ui/components/FormModal';
import { SearchBar } from '@/ui/components/SearchBar';
import { haptics } from '@/ui/haptics';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { attachEquipmentToAthlete } from '../handOver';

const orders = ['lastname', 'firstname'] as const;

interface Props {
  itemId: string;
  onClose: () => void;
}

/** Who gets the item; there only while it is open. */
export function CarrierPicker({ itemId, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const athletes = useStore((state) => state.athletes);
  const links = useStore((state) => rowsBy(state.athleteEquipment, 'equipment_id', itemId));
  const [search, setSearch] = useState('');
  const [order, setOrder] = useState<AthleteSortOrder>('lastname');
  const offered = useMemo(() => {
    const carriers = new Set(links.map(({ athlete_id }) => athlete_id));
    return athletes.filter(
      (athlete) => !carriers.has(athlete.id) && !athlete.is_guest && !isArchivedAthlete(athlete),
    );
  }, [athletes, links]);
  const found = useMemo(() => {
    const isFound = searchFor(search);
    return offered
      .filter(({ firstname, lastname }) =>
        isFound(`${firstname} ${lastname}`, `${lastname} ${firstname}`),
      )
      .sort((one, other) => compareRosterEntries(one, other, order));
  }, [offered, search, order]);
  const drawn = useGrowingPart(found);

  // The second of two quick taps would be told that the athlete has the item already.
  const { run } = useOneAtATime();
  const handOver = (athleteId: string) =>
    run('[Equipment] Assign error:', 'common.saveFailed', async () => {
      const isNew = await attachEquipmentToAthlete(itemId, athleteId);
      if (!isNew) return tellFailure(t('equipment.alreadyAssigned'));
      haptics.success();
      onClose();
    });
  return (
    <FormModal
      visible
      hideSave
      title={t('equipment.assignAthlete')}
      icon={<IconUserPlus color={colors.textAccent} />}
      onClose={onClose}
    >
      <View style={styles.column}>
        {offered.length > 1 && (
          <>
            <SearchBar value={search} onChangeText={setSearch} />
            <AthleteOrderChips orders={orders} order={order} onOrder={setOrder} />
          </>
        )}
        <View style={styles.athletes}>
          {drawn.map((athlete) => (
            <View key={athlete.id} style={{ width: isTablet ? '48%' : '100%' }}>
              <ChoiceOfAthlete role="button" onPress={() => void handOver(athlete.id)}>
                <AthleteAvatar athlete={athlete} size={40} />
                <Text numberOfLines={2} style={styles.name}>
                  {athleteName(athlete)}
                </Text>
              </ChoiceOfAthlete>
            </View>
          ))}
        </View>
        {found.length === 0 && (
          <Text style={styles.none}>
            {t(offered.length > 0 ? 'events.noAthletesMatch' : 'equipment.allAthletesAssigned')}
          </Text>
        )}
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    athletes: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    name: { flex: 1, ...typography.body, color: colors.text },
    none: { padding: spacing.md, textAlign: 'center', color: colors.textSecondary },
  }),
);
