import { StyleSheet, Text, View } from 'react-native';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { haptics } from '@/ui/haptics';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';

interface Props {
  label: string;
  /** What 1 and 5 mean. */
  lowest: string;
  highest: string;
  value: number | null;
  /** Null when the chosen one is pressed again. */
  onChange: (value: number | null) => void;
}

const options = [1, 2, 3, 4, 5].map((key) => ({ key, label: String(key) }));

export function RatingChoice({ label, lowest, highest, value, onChange }: Props) {
  const fieldStyles = useFieldStyles();
  const choose = useRevocableChoice(value, onChange);
  return (
    <View style={fieldStyles.field}>
      <Text aria-hidden style={fieldStyles.label}>
        {label}
      </Text>
      <ChoiceRow
        about={label}
        options={options}
        selectedKey={value}
        onSelect={(rating) => {
          haptics.light();
          choose(rating);
        }}
      />
      <View style={styles.ends}>
        <Text style={fieldStyles.label}>{lowest}</Text>
        <Text style={fieldStyles.label}>{highest}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  ends: { flexDirection: 'row', justifyContent: 'space-between' },
});
