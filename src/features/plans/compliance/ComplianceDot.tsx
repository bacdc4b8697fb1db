import IconAlertTriangle from '@tabler/icons-react-native/IconAlertTriangle';
import IconBan from '@tabler/icons-react-native/IconBan';
import IconCheck from '@tabler/icons-react-native/IconCheck';
import IconClock from '@tabler/icons-react-native/IconClock';
import IconMinus from '@tabler/icons-react-native/IconMinus';
import IconX from '@tabler/icons-react-native/IconX';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { borderRadius } from '@/ui/theme/tokens';
import { COMPLIANCE_COLORS, type ComplianceStatus, complianceLabelKey } from '../model/compliance';

const icons = {
  completed: IconCheck,
  partial: IconMinus,
  off: IconAlertTriangle,
  missed: IconX,
  excused: IconBan,
  unplanned: IconMinus,
  pending: IconClock,
};

interface Props {
  status: ComplianceStatus;
  /** Across, in points. */
  size?: number;
}

/** How a planned session or day went: by colour, by sign and aloud. */
export function ComplianceDot({ status, size = 20 }: Props) {
  const { t } = useTranslation();
  const color = COMPLIANCE_COLORS[status];
  const Icon = icons[status];
  return (
    <View
      role="img"
      aria-label={t(complianceLabelKey(status))}
      style={[
        styles.dot,
        { width: size, height: size },
        status === 'pending'
          ? { borderWidth: 1.5, borderColor: `${color}99` }
          : { backgroundColor: `${color}26` },
      ]}
    >
      <Icon size={Math.round(size * 0.62)} color={color} strokeWidth={2.5} />
    </View>
  );
}

const styles = StyleSheet.create({
  dot: {
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.full,
  },
});
