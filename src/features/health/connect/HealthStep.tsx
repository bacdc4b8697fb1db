import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  Icon: (props: IconProps) => ReactNode;
  title: string;
  description: string;
  children?: ReactNode;
  /** In a sheet always in sight, however much there is to read. */
  buttons?: ReactNode;
}

/** One step on the way to the phone's health store. */
export function HealthStep({ Icon, title, description, children, buttons }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.step}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.body}>
        <View style={styles.icon}>
          <Icon size={32} color={colors.textAccent} />
        </View>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.description}>{description}</Text>
        {children}
      </ScrollView>
      {buttons}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    step: { flexShrink: 1, gap: spacing.md },
    scroll: { flexGrow: 0, flexShrink: 1 },
    body: { gap: spacing.md },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      alignSelf: 'center',
      width: 64,
      height: 64,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primaryLight,
    },
    title: { ...typography.h3, textAlign: 'center', color: colors.text },
    description: {
      ...typography.body,
      lineHeight: 22,
      textAlign: 'center',
      color: colors.textSecondary,
    },
  }),
);
