import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { CalendarGridIcon, ListIcon } from '@/ui/icons/areaIcons';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';

interface Props {
  isMonthView: boolean;
  onChange: (isMonthView: boolean) => void;
}

const views = [
  { Icon: ListIcon, label: 'events.listView', isMonth: false },
  { Icon: CalendarGridIcon, label: 'events.calendarView', isMonth: true },
] as const;

/** Between the events as a list and as a month. */
export function ViewToggle({ isMonthView, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.views}>
      {views.map(({ Icon, label, isMonth }) => {
        const isShown = isMonth === isMonthView;
        return (
          <Pressable
            key={label}
            {...spokenChoice(isShown)}
            aria-label={t(label)}
            onPress={() => onChange(isMonth)}
            style={[styles.view, isShown && styles.shown]}
          >
            <Icon size={22} color={isShown ? colors.textDark : colors.textSecondary} />
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    views: {
      flexDirection: 'row',
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    view: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.md,
    },
    shown: { backgroundColor: colors.primary },
  }),
);
