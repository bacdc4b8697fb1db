import { useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { EditIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  title: string;
  onRename: () => void;
  onImport: () => void;
  onRecord: () => void;
}

/** An analysis that still needs its clip. */
export function NoClip({ title, onRename, onImport, onRecord }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { goBack } = useNavigation();
  return (
    <ScreenFrame
      needsNoRecords
      scrolls
      title={title}
      onBack={goBack}
      actions={
        <HeaderButton Icon={EditIcon} label={t('videoAnalyzer.rename')} onPress={onRename} />
      }
    >
      <View style={styles.card}>
        <Text style={styles.hint}>{t('videoAnalyzer.importHint')}</Text>
        <ActionButton label={t('videoAnalyzer.importVideo')} onPress={onImport} />
        <ActionButton look="choice" label={t('videoAnalyzer.record')} onPress={onRecord} />
      </View>
    </ScreenFrame>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.md,
      padding: spacing.lg,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    hint: { ...typography.body, textAlign: 'center', color: colors.text },
  }),
);
