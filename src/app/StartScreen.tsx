import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { appIdentity } from '@/shared/config';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

/** While the device reads what it holds. */
export function StartScreen() {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.screen}>
      <Text style={styles.name}>{appIdentity.displayName}</Text>
      <ActivityIndicator size="large" color={colors.textAccent} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    screen: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.lg,
      backgroundColor: colors.background,
    },
    name: { ...typography.h1, fontSize: 32, letterSpacing: 2, color: colors.textAccent },
  }),
);
