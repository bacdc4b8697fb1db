/*
 * Puts a header around a history screen and decides what is beneath it. If the athlete isn't in
 * the store, it shows that instead of the frame. With access granted, the children and the button
 * to add appear; otherwise a note that access is restricted takes their place.
 */
import { useNavigation } from '@react-navigation/native';
import IconShieldCheck from '@tabler/icons-react-native/IconShieldCheck';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { useCycleAccess } from '../useCycleAccess';

interface Props {
  athleteId: string;
  title: string;
  /**
   * Spread onto the header button as it is, so its keys have to match that component's props.
   */
  add: { label: string; onPress: () => void };
  children: ReactNode;
}

/** Around an athlete's cycles or temperatures; others read only that they are private. */
export function CycleHistoryFrame({ athleteId, title, add, children }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { goBack } = useNavigation();
  // Undefined when no athlete has this id, for example after a deletion while the screen is open.
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOwn = useIsOwnProfile(athleteId);
  // Compared with the one state that permits reading, so any other state hides the content. The
  // children are then passed in but never mounted.
  const isGranted = useCycleAccess(athleteId) === 'granted';
  // Must stay below the hooks: returning before one of them would change their number between
  // renders, which React doesn't allow.
  if (!athlete) return <AthleteNotFound />;
  return (
    <ScreenFrame
      athleteId={athleteId}
      title={title}
      subtitle={isOwn ? undefined : athleteName(athlete)}
      onBack={goBack}
      actions={isGranted && <HeaderButton Icon={PlusIcon} {...add} />}
    >
      {isGranted ? (
        children
      ) : (
        <EmptyState
          icon={<IconShieldCheck size={64} color={colors.textSecondary} />}
          title={t('cycle.accessRestricted')}
          description={t('cycle.accessRestrictedHint')}
        />
      )}
    </ScreenFrame>
  );
}
