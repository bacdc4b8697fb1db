import { StyleSheet, Text, View } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteInitials } from '@/features/athletes/model/athleteName';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

interface Props {
  athlete: Athlete;
  /** In the open event. */
  bib?: string | null;
  size: number;
  textSize: number;
}

/** The bib, else the initials. */
export function AthleteBadge({ athlete, bib, size, textSize }: Props) {
  const styles = useStyles();
  const shape = bib
    ? { minWidth: size, height: size, borderRadius: borderRadius.sm, paddingHorizontal: 4 }
    : { width: size, height: size, borderRadius: borderRadius.full };
  return (
    // The name follows, which says more than its initials.
    <View aria-hidden={!bib} style={[styles.badge, shape]}>
      <Text allowFontScaling={false} style={[styles.text, { fontSize: textSize }]}>
        {bib || athleteInitials(athlete)}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.primary },
    text: { fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);
