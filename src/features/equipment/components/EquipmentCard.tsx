import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import type { Equipment } from '../model/equipment';
import { EquipmentPicture } from './EquipmentPicture';

interface Props {
  item: Equipment;
  pictureSize: number;
  /** A line each; what is not known is left out. */
  details: readonly (string | false | null | undefined)[];
  isChosen?: boolean;
  /** At the right. */
  children?: ReactNode;
}

/** An item among those of one athlete; whatever it stands in takes the taps. */
export function EquipmentCard({ item, pictureSize, details, isChosen, children }: Props) {
  const styles = useStyles();
  return (
    <View style={[styles.card, isChosen && styles.chosen]}>
      <EquipmentPicture item={item} size={pictureSize} />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {item.name}
        </Text>
        {details.map(
          (detail) =>
            detail && (
              <Text key={detail} numberOfLines={1} style={styles.detail}>
                {detail}
              </Text>
            ),
        )}
      </View>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 72,
      padding: 10,
      borderWidth: 2,
      borderRadius: borderRadius.lg,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    chosen: { borderColor: colors.textAccent },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { fontSize: 13, color: colors.textSecondary },
  }),
);
