import { StyleSheet } from 'react-native';
import { spacing } from '@/ui/theme/tokens';

/** A title with buttons beside it, or below it where large letters leave no room. */
export const titleLine = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  title: { flexGrow: 1, flexShrink: 1, flexBasis: 120 },
});
