import { StyleSheet, Text, View } from 'react-native';
import { useFieldStyles } from '@/ui/components/fieldStyles';

/** Below a row of ratings: what 1 and 5 mean. */
export function RatingEnds({ lowest, highest }: { lowest: string; highest: string }) {
  const fieldStyles = useFieldStyles();
  return (
    <View style={styles.ends}>
      <Text style={fieldStyles.label}>{lowest}</Text>
      <Text style={fieldStyles.label}>{highest}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  ends: { flexDirection: 'row', justifyContent: 'space-between' },
});
