import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { type Edge, SafeAreaView } from 'react-native-safe-area-context';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';

interface Props {
  edges?: Edge[];
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

const allEdges: Edge[] = ['top', 'right', 'bottom', 'left'];

/** The outermost container of a screen: clear of the system's bars and the display's cut-outs. */
export function AdaptiveSafeAreaView({ edges, style, children }: Props) {
  const styles = useStyles();
  const { isLandscape } = useResponsive();
  const isAboveTabs = Boolean(useContext(BottomTabBarHeightContext));
  // The tab bar keeps its own edge clear: the left one in landscape.
  const ownEdges = allEdges.filter(
    (edge) => !(edge === 'left' && isLandscape) && !(edge === 'bottom' && isAboveTabs),
  );
  return (
    <SafeAreaView edges={edges ?? ownEdges} style={[styles.container, style]}>
      {children}
    </SafeAreaView>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ container: { flex: 1, backgroundColor: colors.background } }),
);
