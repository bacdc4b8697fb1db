import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  /** Of what is taken away, where there are several. */
  name?: string;
  onPress: () => void;
}

/** At the end of a row: takes the row away. */
export function RemoveButton({ name, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={[t('common.remove'), name].filter(Boolean).join(' ')}
      onPress={onPress}
      style={styles.button}
    >
      <CloseIcon size={20} color={colors.textSecondary} />
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
  }),
);
