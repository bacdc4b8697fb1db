import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ChevronLeftIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';

interface Props {
  /** The month that is shown. */
  title: string;
  onMove: (months: -1 | 1) => void;
  onToday: () => void;
}

/** From month to month; the title leads back to today. */
export function MonthSwitch({ title, onMove, onToday }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={t('common.previous')}
        onPress={() => onMove(-1)}
        style={styles.arrow}
      >
        <ChevronLeftIcon size={24} color={colors.text} />
      </Pressable>
      <Pressable
        role="button"
        aria-label={`${title}, ${t('common.today')}`}
        onPress={onToday}
        style={styles.title}
      >
        <Text style={styles.titleText}>{title}</Text>
      </Pressable>
      <Pressable
        role="button"
        aria-label={t('common.next')}
        onPress={() => onMove(1)}
        style={styles.arrow}
      >
        <ChevronRightIcon size={24} color={colors.text} />
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center' },
    arrow: { alignItems: 'center', justifyContent: 'center', width: 48, height: 48 },
    title: { flex: 1, alignItems: 'center', justifyContent: 'center', minHeight: 48 },
    titleText: { ...typography.h3, color: colors.text },
  }),
);
