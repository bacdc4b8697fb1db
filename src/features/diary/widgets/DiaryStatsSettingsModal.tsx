import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconCalendar from '@tabler/icons-react-native/IconCalendar';
import IconCalendarDot from '@tabler/icons-react-native/IconCalendarDot';
import IconChartBar from '@tabler/icons-react-native/IconChartBar';
import IconChartPie from '@tabler/icons-react-native/IconChartPie';
import IconClipboardList from '@tabler/icons-react-native/IconClipboardList';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconLayoutGrid from '@tabler/icons-react-native/IconLayoutGrid';
import IconRefresh from '@tabler/icons-react-native/IconRefresh';
import IconTag from '@tabler/icons-react-native/IconTag';
import IconTrendingUp from '@tabler/icons-react-native/IconTrendingUp';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { SwitchTrack } from '@/ui/components/SwitchTrack';
import { SettingsIcon } from '@/ui/icons/areaIcons';
import { ChevronDownIcon, ChevronUpIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import {
  DEFAULT_SECTIONS,
  inPlaces,
  moveSection,
  type StatsSection,
  toggleSection,
} from './statsSections';

interface Props {
  visible: boolean;
  onClose: () => void;
  sections: readonly StatsSection[];
  /** What the button for the usual sections brings back. */
  usual?: readonly StatsSection[];
  /** Told when the user is done. */
  onSectionsChange: (sections: readonly StatsSection[]) => void;
}

const looks = {
  volume: { label: 'diary.volume', Icon: IconChartBar },
  load: { label: 'diary.load', Icon: IconBolt },
  dailyActivity: { label: 'diary.dailyActivity', Icon: IconCalendarDot },
  wellness: { label: 'diary.wellness', Icon: IconHeart },
  activityMix: { label: 'diary.activityMix', Icon: IconChartPie },
  trends: { label: 'diary.trends', Icon: IconTrendingUp },
  heatmap: { label: 'diary.activityHeatmap', Icon: IconLayoutGrid },
  weekSummary: { label: 'diary.weekSummary', Icon: IconClipboardList },
  consistency: { label: 'diary.consistencyLabel', Icon: IconRefresh },
  monthSummary: { label: 'diary.monthSummary', Icon: IconCalendar },
  typeDistribution: { label: 'diary.entryTypeDistribution', Icon: IconTag },
} as const;

/** Which sections of the diary's statistics show, and in which order. */
export function DiaryStatsSettingsModal(props: Props) {
  const { visible, onClose, sections, usual = DEFAULT_SECTIONS, onSectionsChange } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [given, setGiven] = useState({ visible, sections });
  const [edited, setEdited] = useState(sections);
  if (given.visible !== visible || given.sections !== sections) {
    setGiven({ visible, sections });
    setEdited(sections);
  }
  const shown = inPlaces(edited);
  return (
    <FormModal
      hideSave
      narrow
      visible={visible}
      onClose={onClose}
      title={t('diary.statsSettings')}
      icon={<SettingsIcon color={colors.textAccent} />}
      footer={
        <View style={styles.buttons}>
          <View style={styles.fill}>
            <ActionButton
              look="choice"
              label={t('common.reset')}
              onPress={() => setEdited(usual)}
            />
          </View>
          <View style={styles.fill}>
            <ActionButton
              label={t('common.done')}
              onPress={() => {
                onSectionsChange(edited);
                onClose();
              }}
            />
          </View>
        </View>
      }
    >
      <Text style={styles.description}>{t('diary.statsSettingsDescription')}</Text>
      {shown.map((section, place) => (
        <SectionRow
          key={section.id}
          section={section}
          isFirst={place === 0}
          isLast={place === shown.length - 1}
          onMove={(by) => setEdited(moveSection(edited, section.id, by))}
          onToggle={() => setEdited(toggleSection(edited, section.id))}
        />
      ))}
    </FormModal>
  );
}

interface RowProps {
  section: StatsSection;
  isFirst: boolean;
  isLast: boolean;
  onMove: (by: -1 | 1) => void;
  onToggle: () => void;
}

function SectionRow({ section, isFirst, isLast, onMove, onToggle }: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const look = looks[section.id as keyof typeof looks];
  const label = look ? t(look.label) : section.id;
  const color = section.enabled ? colors.text : colors.textSecondary;
  const arrows = [
    { by: -1, Icon: ChevronUpIcon, text: t('common.previous'), isOff: isFirst },
    { by: 1, Icon: ChevronDownIcon, text: t('common.next'), isOff: isLast },
  ] as const;
  return (
    <View style={styles.row}>
      {arrows.map(({ by, Icon, text, isOff }) => (
        <Pressable
          key={by}
          role="button"
          aria-label={text}
          disabled={isOff}
          onPress={() => onMove(by)}
          style={[styles.arrow, isOff && styles.off]}
        >
          <Icon size={18} color={isOff ? colors.textSecondary : colors.textAccent} />
        </Pressable>
      ))}
      <Pressable
        role="switch"
        aria-label={label}
        aria-checked={section.enabled}
        onPress={onToggle}
        style={styles.toggle}
      >
        {look && <look.Icon size={18} color={color} />}
        <Text style={[styles.label, { color }]}>{label}</Text>
        <SwitchTrack isOn={section.enabled} />
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    description: {
      ...typography.caption,
      marginBottom: spacing.md,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 56,
      marginBottom: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    arrow: { alignItems: 'center', justifyContent: 'center', width: 44, height: 48 },
    off: { opacity: 0.3 },
    toggle: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 56,
      paddingRight: spacing.md,
    },
    label: { flex: 1, ...typography.body },
    buttons: { flexDirection: 'row', gap: spacing.sm },
    fill: { flex: 1 },
  }),
);
