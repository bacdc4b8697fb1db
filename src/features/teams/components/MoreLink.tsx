import { StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

/** Leads on from the title of a card. */
export function MoreLink({ text, onPress }: { text: string; onPress: () => void }) {
  const styles = useStyles();
  return (
    <Pressable role="button" aria-label={text} onPress={onPress} style={styles.link}>
      <Text style={styles.text}>{text} →</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    link: { justifyContent: 'center', minHeight: 44 },
    text: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);
