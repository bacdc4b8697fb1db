import IconGripVertical from '@tabler/icons-react-native/IconGripVertical';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { ZeroingCell, ZeroingGroup } from '@/features/events/model/zeroingBoard';
import { Pressable } from '@/ui/components/Pressable';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { borderRadius, darkColors as colors, spacing, typography } from '@/ui/theme/tokens';
import { DraggablePanel } from '../recorder/DraggablePanel';
import type { Size } from '../recorder/panelBounds';
import { type CurrentLane, MiniZeroingGrid } from './MiniZeroingGrid';

interface Props extends CurrentLane {
  /** The event's boards, in the order in which they are shown. */
  groups: readonly ZeroingGroup[];
  /** Of any boards. */
  cells: readonly ZeroingCell[];
  /** Whom the user may record for. */
  athletes: readonly Athlete[];
  eventAthletes: readonly EventAthlete[];
  eventId: string;
  containerSize: Size;
  collapsed: boolean;
  onCollapsedChange: (collapsed: boolean) => void;
  collapsedGroupIds: ReadonlySet<string>;
  onToggleGroup: (groupId: string) => void;
  onCellPress: (athleteId: string, row: number, column: number) => void;
}

/** The zeroing range over the target: a press on an athlete's place goes on with them. */
export const ZeroingLanesPanel = memo(function ZeroingLanesPanel(props: Props) {
  const { groups, containerSize, collapsed, onCollapsedChange } = props;
  const { t } = useTranslation();
  if (collapsed) {
    return (
      <DraggablePanel
        key="tab"
        panelId="shooting:zeroingLanesTab"
        containerSize={containerSize}
        style={styles.place}
      >
        <Pressable
          testID="zeroing-lanes-tab"
          role="button"
          aria-label={t('zeroing.lanes')}
          aria-expanded={false}
          onPress={() => onCollapsedChange(false)}
          style={[styles.tab, styles.ground]}
        >
          <IconGripVertical size={16} color={colors.textSecondary} />
          <Text style={styles.tabText}>{t('zeroing.lanes')}</Text>
        </Pressable>
      </DraggablePanel>
    );
  }
  return (
    <DraggablePanel
      key="panel"
      panelId="shooting:zeroingLanes"
      containerSize={containerSize}
      style={[
        styles.place,
        styles.panel,
        styles.ground,
        containerSize.height > 0 && { maxHeight: containerSize.height - 2 * spacing.sm },
      ]}
      handle={<Header onClose={() => onCollapsedChange(true)} />}
    >
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.boards}>
        {groups.map((group) => (
          <MiniZeroingGrid
            key={group.id}
            compact
            group={group}
            cells={rowsBy(props.cells, 'zeroing_group_id', group.id)}
            athletes={props.athletes}
            eventAthletes={props.eventAthletes}
            eventId={props.eventId}
            currentAthleteId={props.currentAthleteId}
            currentRow={props.currentRow}
            currentColumn={props.currentColumn}
            collapsed={props.collapsedGroupIds.has(group.id)}
            onToggleCollapse={() => props.onToggleGroup(group.id)}
            onCellPress={props.onCellPress}
          />
        ))}
      </ScrollView>
    </DraggablePanel>
  );
});

function Header({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  return (
    <View style={styles.header}>
      <Pressable
        testID="zeroing-lanes-title"
        role="button"
        aria-label={t('zeroing.lanes')}
        aria-expanded
        onPress={onClose}
        style={styles.title}
      >
        <IconGripVertical size={16} color={colors.textSecondary} />
        <Text numberOfLines={1} style={styles.titleText}>
          {t('zeroing.lanes')}
        </Text>
      </Pressable>
      <Pressable
        testID="zeroing-lanes-close"
        role="button"
        aria-label={t('common.close')}
        onPress={onClose}
        style={styles.close}
      >
        <CloseIcon size={18} color={colors.textSecondary} />
      </Pressable>
    </View>
  );
}

// Dark in both palettes, since it lies over the target.
const styles = StyleSheet.create({
  place: { position: 'absolute', top: spacing.sm, left: spacing.sm, zIndex: 30 },
  ground: {
    borderRadius: borderRadius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: `${colors.surface}F2`,
  },
  tab: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: 48,
    paddingHorizontal: 12,
  },
  tabText: {
    ...typography.caption,
    fontWeight: typography.weights.semibold,
    color: colors.primary,
  },
  panel: { minWidth: 164, maxWidth: 360 },
  header: { flexDirection: 'row', alignItems: 'center' },
  title: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: 44,
    paddingLeft: spacing.sm,
  },
  titleText: { ...typography.label, color: colors.primary },
  close: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
  boards: { gap: spacing.sm, paddingHorizontal: spacing.sm, paddingBottom: spacing.sm },
});
