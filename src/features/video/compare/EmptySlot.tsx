import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { useWordRoom } from '@/ui/hooks/useWordRoom';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  onChooseAnalysis: () => void;
  onImport: () => void;
  onRecord: () => void;
}

/** Where a clip is still missing, with the ways to one. */
export function EmptySlot({ label, onChooseAnalysis, onImport, onRecord }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const half = [styles.half, useWordRoom(110)];
  return (
    <Card isWide>
      <Text role="heading" aria-level={2} style={styles.label}>
        {label}
      </Text>
      <ActionButton label={t('videoAnalyzer.chooseAnalysis')} onPress={onChooseAnalysis} />
      <View style={styles.row}>
        <View style={half}>
          <ActionButton look="choice" label={t('videoAnalyzer.importVideo')} onPress={onImport} />
        </View>
        <View style={half}>
          <ActionButton look="choice" label={t('videoAnalyzer.record')} onPress={onRecord} />
        </View>
      </View>
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, color: colors.textSecondary },
    row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    half: { flex: 1 },
  }),
);
