import IconEdit from '@tabler/icons-react-native/IconEdit';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import type { SavedOn } from '@/server/serverFirst';
import { showDialog } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import { RowButton } from '@/ui/components/RowButton';
import { haptics } from '@/ui/haptics';
import { loadPart } from '@/ui/loadPart';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import { useOfferedTypes } from './useOfferedTypes';

interface Props {
  athleteId: string;
  openForm: (entry: ScreenRoutes['DiaryEntryForm']) => void;
  openEntry: (entry: ScreenRoutes['DiaryEntryDetail']) => void;
}

type Wizard = typeof import('./DiaryEntryWizard').DiaryEntryWizard;

/** The way to write in the diary from another screen. The wizard behind it is loaded when it is first opened. */
export function LogActivityRow({ athleteId, openForm, openEntry }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { canEdit } = useAthletePermissions(athleteId);
  const prefersForm = useStore((state) => state.user?.diary_default_form === 'full');
  const types = useOfferedTypes(athleteId);
  const [Wizard, setWizard] = useState<Wizard | null>(null);
  const [isLoading, setIsLoading] = useState(false);
  if (!canEdit) return null;

  const openWizard = async () => {
    setIsLoading(true);
    const part = await loadPart('QuickEntryCard', () => import('./DiaryEntryWizard'));
    if (part) setWizard(() => part.DiaryEntryWizard);
    setIsLoading(false);
  };
  const press = () => {
    if (prefersForm) {
      haptics.medium();
      openForm({ athleteId });
    } else {
      haptics.light();
      void openWizard();
    }
  };
  const close = () => setWizard(null);
  const tellSaved = (entryId: string, savedOn: SavedOn) => {
    close();
    showDialog({
      title: t('diary.quickEntry.activitySaved'),
      message: t(
        savedOn === 'server' ? 'diary.quickEntry.entryCreatedSuccess' : 'diary.savedOffline',
      ),
      buttons: [
        { text: t('common.ok'), style: 'cancel' },
        { text: t('diary.quickEntry.seeEntry'), onPress: () => openEntry({ athleteId, entryId }) },
      ],
    });
  };
  return (
    <>
      <RowButton
        text={t('diary.quickEntry.logActivity')}
        icon={<IconEdit size={20} color={colors.textSecondary} />}
        isBusy={isLoading}
        onPress={press}
      >
        {isLoading ? (
          <ActivityIndicator size="small" color={colors.textSecondary} />
        ) : (
          <View style={styles.types}>
            {types.slice(0, 3).map((type) => (
              <ActivityTypeBadge key={type} type={type} />
            ))}
          </View>
        )}
      </RowButton>
      {Wizard && (
        <Wizard
          athleteId={athleteId}
          onClose={close}
          onOpenFullForm={(date) => {
            close();
            openForm({ athleteId, date });
          }}
          onSaved={tellSaved}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ types: { flexDirection: 'row', gap: spacing.xs } });
