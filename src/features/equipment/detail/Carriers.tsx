import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { Pressable } from '@/ui/components/Pressable';
import { RecordSection } from '@/ui/components/RecordSection';
import { RemoveButton } from '@/ui/components/RemoveButton';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { carriersOf } from '../carriers';
import { askToTakeBack } from '../commands';
import type { Equipment } from '../model/equipment';
import { CarrierPicker } from './CarrierPicker';

/** Who has the item. */
export function Carriers({ item, canEdit }: { item: Equipment; canEdit: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const itemId = item.id;
  const carriers = useStore(useShallow((state) => carriersOf(state, itemId)));
  const [isPicking, setIsPicking] = useState(false);
  return (
    <RecordSection
      Icon={AthletesIcon}
      title={t('equipment.assignedAthletes')}
      add={
        canEdit
          ? { label: t('equipment.assignAthlete'), onPress: () => setIsPicking(true) }
          : undefined
      }
    >
      {carriers.map((athlete) => {
        const { id } = athlete;
        const name = athleteName(athlete);
        return (
          <View key={id} style={styles.row}>
            <Pressable
              role="button"
              onPress={() => navigation.navigate('AthleteDetail', { athleteId: id })}
              style={styles.athlete}
            >
              <AthleteAvatar athlete={athlete} size={40} />
              <Text numberOfLines={2} style={styles.name}>
                {name}
              </Text>
            </Pressable>
            {canEdit && (
              <RemoveButton name={name} onPress={() => void askToTakeBack(itemId, id, name)} />
            )}
          </View>
        );
      })}
      {carriers.length === 0 && (
        <Text style={styles.none}>
          {t(item.is_shared ? 'equipment.noneOfSeenAthletes' : 'equipment.noAssignedAthletes')}
        </Text>
      )}
      {isPicking && <CarrierPicker itemId={itemId} onClose={() => setIsPicking(false)} />}
    </RecordSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    athlete: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
    name: { flex: 1, ...typography.body, color: colors.text },
    none: { ...typography.caption, color: colors.textSecondary },
  }),
);
