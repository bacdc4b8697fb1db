import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { showDialog } from '@/shared/dialogs';
import { Pressable } from '@/ui/components/Pressable';
import { InfoIcon } from '@/ui/icons/statusIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';

/** Explains what it stands beside. */
export function InfoButton({ title, message }: { title: string; message: string }) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={`${t('common.info')}: ${title}`}
      onPress={() => showDialog({ title, message })}
      style={styles.button}
    >
      <InfoIcon size={22} color={colors.textSecondary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 44,
    marginVertical: -10,
    marginRight: -11,
    borderRadius: borderRadius.full,
  },
});
