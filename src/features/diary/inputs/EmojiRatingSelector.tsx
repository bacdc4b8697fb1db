import { Pressable, StyleSheet, Text, View } from 'react-native';
import { EMOJI_SETS } from '@/features/health/model/emojiForRating';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { haptics } from '@/ui/haptics';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius } from '@/ui/theme/tokens';
import { RatingEnds } from './RatingEnds';

interface Props {
  label: string;
  value: number | null;
  /** Null when the chosen one is pressed again. */
  onChange: (value: number | null) => void;
  emojiSet: keyof typeof EMOJI_SETS;
  /** What the first and the last one mean. */
  ends?: { lowest: string; highest: string };
}

export function EmojiRatingSelector({ label, value, onChange, emojiSet, ends }: Props) {
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const choose = useRevocableChoice(value, onChange);
  return (
    <View style={fieldStyles.field}>
      <Text aria-hidden style={fieldStyles.label}>
        {label}
      </Text>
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
      {ends && <RatingEnds {...ends} />}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', justifyContent: 'space-between' },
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
