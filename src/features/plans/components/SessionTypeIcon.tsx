import IconActivity from '@tabler/icons-react-native/IconActivity';
import IconBarbell from '@tabler/icons-react-native/IconBarbell';
import IconClipboardCheck from '@tabler/icons-react-native/IconClipboardCheck';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconRun from '@tabler/icons-react-native/IconRun';
import IconSchool from '@tabler/icons-react-native/IconSchool';
import IconSnowflake from '@tabler/icons-react-native/IconSnowflake';
import IconStretching from '@tabler/icons-react-native/IconStretching';
import IconTarget from '@tabler/icons-react-native/IconTarget';
import IconTrophy from '@tabler/icons-react-native/IconTrophy';
import IconWalk from '@tabler/icons-react-native/IconWalk';
import IconZzz from '@tabler/icons-react-native/IconZzz';
import { ActivityTypeIcon } from '@/features/diary/icons/ActivityTypeIcon';
import type { PlannedSessionType } from '../model/plannedSessionType';
import { activityTypeOfSession } from '../model/plannedSport';
import { getSessionCategoryColor } from '../model/sessionTypes';

const icons: Record<PlannedSessionType, typeof IconRun> = {
  endurance_lsd: IconRun,
  endurance_tempo: IconFlame,
  endurance_interval: IconFlame,
  endurance_hill: IconRun,
  shooting_dry: IconTarget,
  shooting_calm: IconTarget,
  shooting_combined: IconTarget,
  shooting_race_sim: IconTarget,
  shooting_slow_fire: IconTarget,
  shooting_fast_fire: IconTarget,
  strength_general: IconBarbell,
  strength_core: IconBarbell,
  strength_specific: IconBarbell,
  strength_plyo: IconBarbell,
  technical_ski: IconSnowflake,
  technical_shooting: IconSchool,
  technical_transition: IconSchool,
  integrated_ski_shoot: IconSnowflake,
  recovery_active: IconWalk,
  recovery_rest: IconZzz,
  recovery_mobility: IconStretching,
  race: IconTrophy,
  test: IconClipboardCheck,
  other: IconActivity,
};

interface Props {
  type: PlannedSessionType;
  /** The session's own: it may name another sport than running. */
  title?: string | null;
  size?: number;
  /** The category's unless given. */
  color?: string;
}

export function SessionTypeIcon({ type, title, size = 20, color }: Props) {
  // A newer server may send types that this app doesn't know.
  const Icon = icons[type] ?? IconActivity;
  const look = { size, color: color || getSessionCategoryColor(type) };
  const sport = activityTypeOfSession({ session_type: type, title });
  if (Icon === IconRun && sport !== 'running') return <ActivityTypeIcon type={sport} {...look} />;
  return <Icon {...look} />;
}
