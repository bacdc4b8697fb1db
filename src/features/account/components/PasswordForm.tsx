import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';
import { useUser } from '@/data/store/selectors';

interface Props {
  style?: StyleProp<ViewStyle>;
  /** Each field handles the return key: a browser would send the form away. */
  children: ReactNode;
}

/** Around password fields, so that password managers know what belongs together. */
export function PasswordForm({ style, children }: Props) {
  const user = useUser();
  return (
    <View role="form" style={style}>
      {/* Unseen: it tells which account is meant. */}
      <TextInput
        aria-hidden
        readOnly
        autoComplete="username"
        value={user?.email}
        style={styles.unseen}
      />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ unseen: { display: 'none' } });
