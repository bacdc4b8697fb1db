import { StyleSheet, View } from 'react-native';
import { photoAddress } from '@/server/photoAddress';
import { LazyImage } from '@/ui/components/LazyImage';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import type { Equipment } from '../model/equipment';
import { EquipmentTypeIcon } from './equipmentTypeIcons';

/** The photo, or what type of equipment it is. */
export function EquipmentPicture({ item, size }: { item: Equipment; size: number }) {
  const { type, photo_url } = item;
  const styles = useStyles();
  const colors = useColors();
  const style = [styles.picture, { width: size, height: size }];
  const icon = (
    <View style={style}>
      <EquipmentTypeIcon type={type} size={size / 2} color={colors.textSecondary} />
    </View>
  );
  if (!photo_url) return icon;
  return <LazyImage source={{ uri: photoAddress(photo_url) }} style={style} fallback={icon} />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    picture: {
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
  }),
);
