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
import { useStore } from '@/data/store/useStore';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props
  extends Pick<ImageProps, 'source' | 'resizeMode' | 'onLoadStart' | 'onLoad' | 'onError'> {
  style?: StyleProp<ViewStyle>;
  /** Takes the image's place when it can't be loaded, until there is another one or a network again. */
  fallback?: ReactElement;
}

/** An image that shows a spinner until it is there. */
export function LazyImage(props: Props) {
  const { source, style, fallback, resizeMode = 'cover', onLoadStart, onLoad, onError } = props;
  const styles = useStyles();
  const colors = useColors();
  const isOnline = useStore((state) => state.isOnline);
  const attempt = JSON.stringify([source, isOnline]);
  const [isLoading, setIsLoading] = useState(true);
  const [failedAttempt, setFailedAttempt] = useState<string>();

  if (failedAttempt === attempt && fallback) return fallback;
  return (
    <View style={[style, styles.frame]}>
      <Image
        source={source}
        resizeMode={resizeMode}
        style={styles.image}
        onLoadStart={() => {
          setIsLoading(true);
          onLoadStart?.();
        }}
        onLoad={(event) => {
          setIsLoading(false);
          onLoad?.(event);
        }}
        onError={(event) => {
          setIsLoading(false);
          setFailedAttempt(attempt);
          onError?.(event);
        }}
      />
      {isLoading && (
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
