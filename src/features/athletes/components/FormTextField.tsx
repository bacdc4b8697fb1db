import { Text, TextInput, type TextInputProps, View } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import { useFieldStyles } from './fieldStyles';

interface Props extends Omit<TextInputProps, 'style' | 'placeholder'> {
  label: string;
  required?: boolean;
}

export function FormTextField({ label, required = false, ...input }: Props) {
  const styles = useFieldStyles();
  const colors = useColors();
  const text = required ? `${label} *` : label;
  return (
    <View style={styles.field}>
      <Text aria-hidden style={styles.label}>
        {text}
      </Text>
      <TextInput
        aria-label={label}
        placeholder={text}
        placeholderTextColor={colors.textSecondary}
        {...input}
        style={styles.input}
      />
    </View>
  );
}
