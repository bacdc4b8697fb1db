import IconMovie from '@tabler/icons-react-native/IconMovie';
import { useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { LazyImage } from '@/ui/components/LazyImage';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props {
  videoId: string;
  /** With the size. */
  style?: StyleProp<ViewStyle>;
}

/** What a clip shows first; a film's sign where that can't be read. */
export function ClipPicture({ videoId, style }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const [found, setFound] = useState<{ videoId: string; uri: string | null }>();

  useEffect(() => {
    let isOld = false;
    void videoLibrary
      .pictureOf(videoId)
      .catch(() => null)
      .then((uri) => !isOld && setFound({ videoId, uri }));
    return () => {
      isOld = true;
    };
  }, [videoId]);

  const uri = found?.videoId === videoId ? found.uri : undefined;
  const sign = (
    <View style={[styles.place, style]}>
      {uri !== undefined && <IconMovie size={24} color={colors.textSecondary} />}
    </View>
  );
  if (!uri) return sign;
  return <LazyImage key={uri} source={{ uri }} style={style} fallback={sign} />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    place: {
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      backgroundColor: colors.surfaceLight,
    },
  }),
);
