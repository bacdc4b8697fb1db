import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { ProneIcon, StandingIcon } from '@/ui/icons/sportIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Stance } from '../model/shot';

interface Props {
  stance?: Stance | null;
  size?: number;
  color?: string;
}

export function StanceGlyph({ stance, size = 16, color }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  if (!stance) return null;
  const Icon = stance === 'prone' ? ProneIcon : StandingIcon;
  return (
    <View role="img" aria-label={t(`shooting.${stance}`)}>
      <Icon size={size} color={color ?? colors.textSecondary} />
    </View>
  );
}
