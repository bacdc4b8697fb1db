import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useScreenFocus } from '@/platform/screenFocus';

/**
 * The key of a scene. A page that is given another record, as a link does it on a phone, begins anew: an address
 * typed for the first athlete must not be invited to the second. The recorder sees to it by itself.
 */
export const recordOf = ({ name, params = {} }: { name: string; params?: object }) =>
  name === 'ShootingSession'
    ? name
    : Object.values(params)
        .filter((value) => typeof value === 'string')
        .join(' ');

/** What a screen lies in: for those who listen or use keys, the page's main part. */
export function ScreenScene({ children }: { children: ReactNode }) {
  return (
    <View ref={useScreenFocus(useIsFocused())} role="main" style={styles.fill}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
