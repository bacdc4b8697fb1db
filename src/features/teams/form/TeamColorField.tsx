import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import { TEAM_COLORS } from '../model/teamFields';

interface Props {
  color: string | null;
  onChange: (color: string | null) => void;
}

/** A press on the chosen colour takes it away again. */
export function TeamColorField({ color, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const side = isTablet ? 56 : 48;
  return (
    <View>
      <Text style={styles.label}>{t('teams.color')}</Text>
      <View style={styles.colors}>
        {TEAM_COLORS.map((each) => {
          const isChosen = each === color;
          return (
            <Pressable
              key={each}
              {...spokenChoice(isChosen)}
              aria-label={`${t('teams.color')} ${each}`}
              onPress={() => onChange(isChosen ? null : each)}
              style={[styles.color, { width: side, height: side, backgroundColor: each }]}
            >
              {isChosen && (
                <View style={styles.ring}>
                  <CheckIcon size={24} color={getContrastTextColor(each)} />
                </View>
              )}
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, marginBottom: spacing.sm, color: colors.textSecondary },
    colors: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
    color: { padding: 4, borderRadius: borderRadius.full },
    ring: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 3,
      borderColor: colors.background,
      borderRadius: borderRadius.full,
    },
  }),
);
