import { StyleSheet, Text, View } from 'react-native';
import type { EventType } from '@/features/events/model/event';
import { getEventTypeColor } from '@/features/events/model/eventTypes';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';

interface Props {
  type: EventType;
  letters: string;
  size: number;
  textSize: number;
}

/** What kind of event it is. */
export function EventBadge({ type, letters, size, textSize }: Props) {
  const colors = useColors();
  const ground = getEventTypeColor(type, colors);
  return (
    <View style={[styles.badge, { width: size, height: size, backgroundColor: ground }]}>
      <Text
        allowFontScaling={false}
        style={[styles.text, { fontSize: textSize, color: getContrastTextColor(ground) }]}
      >
        {letters}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.full },
  text: { fontWeight: typography.weights.bold },
});
