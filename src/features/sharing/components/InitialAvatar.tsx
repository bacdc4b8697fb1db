import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

/** A person without a picture: the first letter of their name, or of their address. */
export function InitialAvatar({ name }: { name: string }) {
  const styles = useStyles();
  return (
    <View aria-hidden style={styles.avatar}>
      <Text allowFontScaling={false} style={styles.initial}>
        {name.charAt(0).toUpperCase() || '?'}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    avatar: {
      width: 44,
      height: 44,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    initial: { ...typography.h3, color: colors.textDark },
  }),
);
