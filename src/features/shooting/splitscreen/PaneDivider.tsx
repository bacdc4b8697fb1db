import { StyleSheet, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';

/** Stands between panes that lie side by side, lies between stacked ones. */
export function PaneDivider({ layout }: { layout: 'horizontal' | 'vertical' }) {
  return <View style={useStyles()[layout]} />;
}

const useStyles = makeStyles(({ surfaceLight: backgroundColor }) =>
  StyleSheet.create({
    horizontal: { width: 2, backgroundColor },
    vertical: { height: 2, backgroundColor },
  }),
);
