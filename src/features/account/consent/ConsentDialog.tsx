import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { AppModal } from '@/ui/components/AppModal';
import type { AppModalProps } from '@/ui/components/AppModal.types';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props extends Pick<AppModalProps, 'visible' | 'ignoresTapsOutside' | 'onClose'> {
  icon: ReactNode;
  title: string;
  description: string;
  children: ReactNode;
  /** Always in sight, however much there is to read. */
  buttons: ReactNode;
}

/** Explains one consent and asks for an answer. */
export function ConsentDialog(props: Props) {
  const { icon, title, description, children, buttons, ...modal } = props;
  const styles = useStyles();
  return (
    <AppModal {...modal} placement="center" label={title}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.body}>
        <View style={styles.head}>
          {icon}
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
        </View>
        <Text style={styles.description}>{description}</Text>
        {children}
      </ScrollView>
      <View style={styles.buttons}>{buttons}</View>
    </AppModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    scroll: { flexGrow: 0, flexShrink: 1 },
    body: { gap: spacing.md },
    head: { alignItems: 'center', gap: spacing.sm },
    title: { ...typography.h3, textAlign: 'center', color: colors.text },
    description: {
      ...typography.body,
      lineHeight: 22,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    buttons: { gap: spacing.sm },
  }),
);
