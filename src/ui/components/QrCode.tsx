import qrcode from 'qrcode-generator';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

/** In modules. Scanners look for it around the code. */
const MARGIN = 4;

interface Props {
  text: string;
  /** Of the code alone, without its margin. */
  size?: number;
}

/** Dark on white whatever the palette: many scanners don't read it the other way round. */
export function QrCode({ text, size = 200 }: Props) {
  const { t } = useTranslation();
  const { modules, shape } = useMemo(() => drawCode(text), [text]);
  const edge = modules + 2 * MARGIN;
  const length = (size * edge) / modules;
  return (
    <View role="img" aria-label={t('share.modeQr')} style={styles.paper}>
      <Svg width={length} height={length} viewBox={`${-MARGIN} ${-MARGIN} ${edge} ${edge}`}>
        <Path d={shape} fill="#000000" />
      </Svg>
    </View>
  );
}

/** A square for every dark module. */
function drawCode(text: string): { modules: number; shape: string } {
  const code = qrcode(0, 'M');
  code.addData(text);
  code.make();
  const modules = code.getModuleCount();
  let shape = '';
  for (let y = 0; y < modules; y += 1) {
    for (let x = 0; x < modules; x += 1) if (code.isDark(y, x)) shape += `M${x} ${y}h1v1h-1z`;
  }
  return { modules, shape };
}

const styles = StyleSheet.create({
  paper: { alignSelf: 'center', backgroundColor: '#FFFFFF' },
});
