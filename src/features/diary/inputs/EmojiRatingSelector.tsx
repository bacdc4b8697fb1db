import { StyleSheet, Text, View } from 'react-native';
import { EMOJI_SETS } from '@/features/health/model/emojiForRating';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { useWordRoom } from '@/ui/hooks/useWordRoom';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  value: number | null;
  /** Null when the chosen one is pressed again. */
  onChange: (value: number | null) => void;
  emojiSet?: keyof typeof EMOJI_SETS;
  /** What the first and the last one mean. */
  lowLabel?: string;
  highLabel?: string;
}

export function EmojiRatingSelector(props: Props) {
  const { label, value, onChange, emojiSet = 'mood', lowLabel, highLabel } = props;
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const end = [fieldStyles.label, styles.end, useWordRoom(56)];
  const choose = useRevocableChoice(value, onChange);
  return (
    <View style={fieldStyles.field}>
      <View aria-hidden style={[styles.row, styles.words]}>
        {lowLabel && <Text style={end}>{lowLabel}</Text>}
        <Text style={[fieldStyles.label, lowLabel && styles.between]}>{label}</Text>
        {highLabel && <Text style={[end, styles.last]}>{highLabel}</Text>}
      </View>
      <View style={styles.row}>
        {EMOJI_SETS[emojiSet].map((emoji, place) => {
          const rating = place + 1;
          const isChosen = rating === value;
          return (
            <Pressable
              key={emoji}
              {...spokenChoice(isChosen)}
              aria-label={`${label} ${rating}/5`}
              onPress={() => {
                haptics.light();
                choose(rating);
              }}
              style={[styles.face, isChosen && styles.chosen]}
            >
              <Text style={styles.emoji}>{emoji}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', justifyContent: 'space-between' },
    words: { flexWrap: 'wrap', columnGap: spacing.xs },
    end: { flex: 1 },
    last: { textAlign: 'right' },
    between: { fontWeight: typography.weights.semibold, color: colors.text },
    face: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 48,
      height: 48,
      borderWidth: 2,
      borderRadius: borderRadius.full,
      borderColor: 'transparent',
    },
    chosen: { borderColor: colors.textAccent, backgroundColor: colors.primaryLight },
    // Some devices draw them like letters.
    emoji: { fontSize: 22, color: colors.text },
  }),
);
