import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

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
  return (
    <Card isWide>
      <Text role="heading" aria-level={2} style={styles.label}>
        {label}
      </Text>
      <ActionButton label={t('videoAnalyzer.chooseAnalysis')} onPress={onChooseAnalysis} />
      <ButtonRow>
        <ActionButton look="choice" label={t('videoAnalyzer.importVideo')} onPress={onImport} />
        <ActionButton look="choice" label={t('videoAnalyzer.record')} onPress={onRecord} />
      </ButtonRow>
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, color: colors.textSecondary },
  }),
);
