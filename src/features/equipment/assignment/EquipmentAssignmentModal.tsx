import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { RowButton } from '@/ui/components/RowButton';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { EquipmentIcon } from '@/ui/icons/areaIcons';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { TypeRail } from '../list/TypeRail';
import { type EquipmentType, isEquipmentRetired } from '../model/equipment';
import { sortEquipment } from '../model/equipmentOrder';
import { ItemToHandOver } from './ItemToHandOver';

interface Props {
  athleteId: string;
  onClose: () => void;
  /** Reads a label in place of looking for the item. */
  onScan?: () => void;
  /** Only these are offered, of whatever type. */
  restrictToIds?: readonly string[];
  /** Why they are. */
  notice?: string;
}

/** A tap hands an item to the athlete, another takes it back; there only while it is open. */
export function EquipmentAssignmentModal(props: Props) {
  const { athleteId, onClose, onScan, restrictToIds, notice } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const equipment = useStore((state) => state.equipment);
  const links = useStore((state) => rowsBy(state.athleteEquipment, 'athlete_id', athleteId));
  const [type, setType] = useState<EquipmentType | null>(null);
  const held = new Set(links.map(({ equipment_id }) => equipment_id));
  const pool = restrictToIds ? equipment.filter(({ id }) => restrictToIds.includes(id)) : equipment;
  const offered = sortEquipment(
    pool.filter(
      (item) =>
        (!isEquipmentRetired(item) || held.has(item.id)) && (type === null || item.type === type),
    ),
    'name',
  );
  const drawn = useGrowingPart(offered);
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const add = () => {
    onClose();
    navigation.navigate('EquipmentForm', { initialData: { athleteId } });
  };
  return (
    <FormModal
      visible
      hideSave
      title={t('equipment.assignEquipment')}
      icon={<EquipmentIcon color={colors.textAccent} />}
      onClose={onClose}
    >
      <View style={styles.column}>
        {/* The page that tells it is covered. */}
        {athlete && (
          <View style={styles.athlete}>
            <AthleteAvatar athlete={athlete} size={32} />
            <Text numberOfLines={2} style={styles.name}>
              {athleteName(athlete)}
            </Text>
          </View>
        )}
        {onScan && (
          <RowButton
            icon={<QRCodeIcon size={24} color={colors.textAccent} />}
            text={t('equipment.scanToAttach')}
            detail={t('equipment.scanToAttachHint')}
            onPress={onScan}
          />
        )}
        {notice && <Text style={styles.notice}>{notice}</Text>}
        {!restrictToIds && <TypeRail type={type} onChange={setType} />}
        {drawn.map((item) => (
          <ItemToHandOver
            key={item.id}
            item={item}
            athleteId={athleteId}
            isHeld={held.has(item.id)}
          />
        ))}
        {pool.length === 0 && <Text style={styles.none}>{t('equipment.noEquipment')}</Text>}
        {!restrictToIds && (
          <ActionButton look="choice" label={t('equipment.addEquipment')} onPress={add} />
        )}
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    athlete: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    notice: {
      overflow: 'hidden',
      padding: 12,
      borderRadius: borderRadius.md,
      ...typography.caption,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
    none: { padding: spacing.md, textAlign: 'center', color: colors.textSecondary },
  }),
);
