import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { drawQrCode } from './drawQrCode';

interface Props {
  text: string;
  /** Of the code alone, without its margin. */
  size?: number;
}

/** Dark on white whatever the palette: many scanners don't read it the other way round. */
export function QrCode({ text, size = 200 }: Props) {
  const { t } = useTranslation();
  const { modules, edge, viewBox, shape } = useMemo(() => drawQrCode(text), [text]);
  const length = (size * edge) / modules;
  return (
    <View role="img" aria-label={t('share.modeQr')} style={styles.paper}>
      <Svg width={length} height={length} viewBox={viewBox}>
        <Path d={shape} fill="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  paper: { alignSelf: 'center', backgroundColor: '#FFFFFF' },
});
