import type { ComponentProps } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props extends Omit<ComponentProps<typeof FormModal>, 'visible' | 'narrow'> {
  itemName: string;
}

/** A dialog about one item, which it names. */
export function ItemModal({ itemName, children, ...form }: Props) {
  const styles = useStyles();
  return (
    <FormModal visible narrow {...form}>
      <View style={styles.column}>
        <Text numberOfLines={2} style={styles.name}>
          {itemName}
        </Text>
        {children}
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.lg },
    name: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
  }),
);
