import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { DOTS_ROOM } from './SwipeableCard';

/** The first line of a card in a list, with its badges as children. */
export function CardName({ name, children }: { name: string; children?: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <Text numberOfLines={3} style={styles.name}>
        {name}
      </Text>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: {
      paddingRight: DOTS_ROOM,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
      rowGap: 2,
    },
    name: {
      flexShrink: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
  }),
);
