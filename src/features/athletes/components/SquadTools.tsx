import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconDots from '@tabler/icons-react-native/IconDots';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import type { AthletesRoutes } from '@/app/shared/routes';
import { useStore } from '@/data/store/useStore';
import { HeaderButton } from '@/ui/components/HeaderButton';

/** Offers what concerns several athletes. */
export function SquadTools() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const canCompare = useStore(
    ({ athletes }) => athletes.filter((athlete) => !athlete.is_guest).length >= 2,
  );
  const offer = () =>
    showDialog({
      title: t('athletes.squadToolsTitle'),
      buttons: [
        {
          text: t('trainingPlans.title'),
          onPress: () => navigation.navigate('TrainingPlans'),
        },
        ...(canCompare
          ? [
              {
                text: t('diary.comparison.entryLabel'),
                onPress: () => navigation.navigate('AthleteDiaryComparison'),
              },
            ]
          : []),
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  return <HeaderButton Icon={IconDots} label={t('athletes.squadToolsTitle')} onPress={offer} />;
}
