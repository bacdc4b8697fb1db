import { type ReactElement, useState } from 'react';
import {
  ActivityIndicator,
  Image,
  type ImageProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props
  extends Pick<ImageProps, 'source' | 'resizeMode' | 'onLoadStart' | 'onLoad' | 'onError'> {
  style?: StyleProp<ViewStyle>;
  /** Takes the image's place for good when it can't be loaded. */
  fallback?: ReactElement;
}

/** An image that shows a spinner until it is there. */
export function LazyImage(props: Props) {
  const { source, style, fallback, resizeMode = 'cover', onLoadStart, onLoad, onError } = props;
  const styles = useStyles();
  const colors = useColors();
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');

  if (state === 'failed' && fallback) return fallback;
  return (
    <View style={[style, styles.frame]}>
      <Image
        source={source}
        resizeMode={resizeMode}
        style={styles.image}
        onLoadStart={() => {
          setState('loading');
          onLoadStart?.();
        }}
        onLoad={(event) => {
          setState('loaded');
          onLoad?.(event);
        }}
        onError={(event) => {
          setState('failed');
          onError?.(event);
        }}
      />
      {state === 'loading' && (
        <View style={styles.overlay}>
          <ActivityIndicator size="small" color={colors.textAccent} />
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Cuts the image to the caller's round corners.
    frame: { overflow: 'hidden' },
    image: { width: '100%', height: '100%' },
    overlay: {
      ...StyleSheet.absoluteFill,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.surface,
    },
  }),
);
