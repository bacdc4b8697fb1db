import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  /** Rows that are held back while it is folded; without any there is no button. */
  count: number;
  isExpanded: boolean;
  onChange: (isExpanded: boolean) => void;
}

/** Below the first rows of a list. */
export function MoreToggle({ count, isExpanded, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (count <= 0) return null;
  return (
    <Pressable
      role="button"
      aria-expanded={isExpanded}
      onPress={() => onChange(!isExpanded)}
      style={styles.toggle}
    >
      <Text style={styles.text}>
        {isExpanded
          ? t('stats.correctionHistoryLess')
          : t('stats.correctionHistoryMore', { count })}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    toggle: { alignItems: 'center', justifyContent: 'center', minHeight: 44 },
    text: { ...typography.caption, color: colors.textAccent },
  }),
);
