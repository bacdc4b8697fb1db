import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { EditIcon, TrashIcon } from '@/ui/icons/actionIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { askToDeleteEntry } from '../askToDeleteEntry';
import { EntryDetail } from './EntryDetail';

/** One diary entry in full, and what is said about it. */
export function DiaryEntryDetailScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { params } = useRoute<RouteProp<ScreenRoutes, 'DiaryEntryDetail'>>();
  const { athleteId } = params;
  const entry = useSeenState(
    ({ diaryEntries }) =>
      rowsBy(diaryEntries, 'id', params.entryId)[0] ??
      // Deleted elsewhere, and kept by its user: it goes on in a new one.
      rowsBy(diaryEntries, 'continues_id', params.entryId)[0],
  );
  const entryId = entry?.id ?? params.entryId;
  const athlete = useSeenState((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const userId = useStore((state) => state.user?.id);
  const { canEdit } = useAthletePermissions(entry?.athlete_id);
  const [isDeleting, setIsDeleting] = useState(false);
  const isCreator = userId != null && String(entry?.user_id) === String(userId);

  const remove = async () => {
    const isGone = await askToDeleteEntry(entryId, () => setIsDeleting(true));
    setIsDeleting(false);
    // The user may have left meanwhile.
    if (isGone && navigation.isFocused()) navigation.goBack();
  };
  return (
    <View style={styles.fill}>
      <ScreenFrame
        athleteId={athleteId}
        title={t('diary.entry')}
        subtitle={athlete && athleteName(athlete)}
        onBack={navigation.goBack}
        actions={
          canEdit && (
            <>
              <HeaderButton
                Icon={EditIcon}
                label={t('common.edit')}
                onPress={() => navigation.navigate('DiaryEntryForm', { athleteId, entryId })}
              />
              {isCreator && (
                <HeaderButton
                  isDestructive
                  Icon={TrashIcon}
                  label={t('common.delete')}
                  onPress={() => void remove()}
                />
              )}
            </>
          )
        }
      >
        {entry ? (
          <EntryDetail key={entry.id} entry={entry} />
        ) : (
          <MissingEntry key={entryId} onBack={navigation.goBack} />
        )}
      </ScreenFrame>
      {isDeleting && (
        <View style={[StyleSheet.absoluteFill, styles.busy]}>
          <ActivityIndicator size="large" color={colors.primary} />
        </View>
      )}
    </View>
  );
}

/** A synchronisation may be about to bring it. */
const NOT_FOUND_DELAY_MS = 1000;

function MissingEntry({ onBack }: { onBack: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const [isLost, setIsLost] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLost(true), NOT_FOUND_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  if (!isLost) return <ActivityIndicator size="large" color={colors.primary} style={styles.fill} />;
  return (
    <EmptyState
      title={t('diary.entryNotFound')}
      actionLabel={t('common.goBack')}
      onAction={onBack}
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  busy: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#00000080' },
});
