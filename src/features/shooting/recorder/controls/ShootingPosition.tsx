import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { useRecorder, useRecorderOptions } from '../useRecorder';
import { IconPress } from './IconPress';

/** The lane of the range. */
export function ShootingPosition() {
  const { t } = useTranslation();
  const styles = useStyles();
  const recorder = useRecorder();
  const position = useRecorderOptions((options) => options.shootingPosition);
  const button = (text: string, step: number) => (
    <IconPress
      label={`${t('shooting.lane')} ${text}`}
      onPress={() => recorder.stepShootingPosition(step)}
      style={styles.button}
    >
      <View style={styles.face}>
        <Text style={styles.glyph}>{text}</Text>
      </View>
    </IconPress>
  );
  return (
    <View style={styles.row}>
      {button('−', -1)}
      <Text style={styles.position}>{position}</Text>
      {button('+', 1)}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center' },
    button: { width: 44, height: 44 },
    face: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 36,
      height: 32,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    glyph: { fontSize: 16, fontWeight: typography.weights.bold, color: colors.text },
    position: {
      minWidth: 21,
      textAlign: 'center',
      fontSize: 16,
      fontWeight: typography.weights.bold,
      color: colors.text,
    },
  }),
);
