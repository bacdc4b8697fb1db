import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { AthleteIcon } from './AthleteIcon';
import { AthleteIconPicker } from './AthleteIconPicker';

interface Props {
  iconId: string | null;
  onChange: (iconId: string | null) => void;
}

export function AthleteIconField({ iconId, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const { isTablet } = useResponsive();
  const [isPicking, setIsPicking] = useState(false);
  const text = t(iconId ? 'icons.changeIcon' : 'icons.selectIcon');
  return (
    <View style={fieldStyles.field}>
      <Text aria-hidden style={fieldStyles.label}>
        {t('icons.athleteIcon')}
      </Text>
      <Pressable
        role="button"
        aria-label={`${t('icons.athleteIcon')}, ${text}`}
        onPress={() => setIsPicking(true)}
        style={fieldStyles.button}
      >
        <AthleteIcon iconId={iconId} size={isTablet ? 'lg' : 'md'} />
        <Text style={styles.text}>{text}</Text>
      </Pressable>
      <AthleteIconPicker
        visible={isPicking}
        currentIconId={iconId}
        onSelect={onChange}
        onClose={() => setIsPicking(false)}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    text: { ...typography.body, flexShrink: 1, color: colors.textSecondary },
  }),
);
