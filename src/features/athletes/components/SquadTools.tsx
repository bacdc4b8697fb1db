import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconDots from '@tabler/icons-react-native/IconDots';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { showDialog } from '@/shared/dialogs';
import type { AthletesRoutes } from '@/shared/routes';
import { HeaderButton } from '@/ui/components/HeaderButton';

/** What concerns several athletes, in the order in which it is offered. */
const tools = {
  TeamAnalytics: 'teamAnalytics.title',
  SquadReadiness: 'coachBoard.title',
  RosterDiaryFeed: 'coachBoard.diaryFeedTitle',
  TrainingPlans: 'trainingPlans.title',
  AthleteDiaryComparison: 'diary.comparison.entryLabel',
} as const satisfies Partial<Record<keyof AthletesRoutes, string>>;

type Tool = keyof typeof tools;

/** Above the list of teams there is less to choose from. */
export function SquadTools({ isForTeams = false }: { isForTeams?: boolean }) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const canCompare = useStore(
    ({ athletes }) => athletes.filter((athlete) => !athlete.is_guest).length >= 2,
  );
  const isOffered = (tool: Tool) =>
    isForTeams ? tool === 'TeamAnalytics' : canCompare || tool !== 'AthleteDiaryComparison';
  const offer = () =>
    showDialog({
      title: t('athletes.squadToolsTitle'),
      buttons: [
        ...(Object.keys(tools) as Tool[]).filter(isOffered).map((tool) => ({
          text: t(tools[tool]),
          onPress: () => navigation.navigate(tool),
        })),
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  return <HeaderButton Icon={IconDots} label={t('athletes.squadToolsTitle')} onPress={offer} />;
}
