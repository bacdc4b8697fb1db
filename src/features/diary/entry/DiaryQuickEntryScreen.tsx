import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { formatDateShort } from '@/shared/dateFormat';
import { toDateString } from '@/shared/days';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { EmptyState } from '@/ui/components/EmptyState';
import { FormField } from '@/ui/components/FormField';
import { FieldPair } from '@/ui/components/FormSection';
import { Pressable } from '@/ui/components/Pressable';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { titleLine } from '@/ui/components/titleLine';
import { haptics } from '@/ui/haptics';
import { ArrowRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { EmojiRatingSelector } from '../inputs/EmojiRatingSelector';
import { EntryTypeCards } from '../inputs/EntryTypeCards';
import { QuickActivityPicker } from '../inputs/QuickActivityPicker';
import { OfflineNote } from './OfflineNote';
import { useQuickLog } from './useQuickLog';
import { WorkoutsToImport } from './WorkoutsToImport';

/** A day's entry on a single page. */
export function DiaryQuickEntryScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const { params } = useRoute<RouteProp<ScreenRoutes, 'DiaryQuickEntry'>>();
  const { athleteId } = params;
  // It stays the same over midnight: it is the day that the user writes about.
  const [day] = useState(() => params.date ?? toDateString(new Date()));
  const { canEdit } = useAthletePermissions(athleteId);
  return (
    <ScreenFrame title={t('diary.quickLog')} onBack={navigation.goBack} athleteId={athleteId}>
      {canEdit ? (
        <QuickEntryForm athleteId={athleteId} day={day} />
      ) : (
        <EmptyState title={t('common.noEditPermission')} />
      )}
    </ScreenFrame>
  );
}

function FullFormLink(form: ScreenRoutes['DiaryEntryForm']) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { navigate } = useNavigation<{
    navigate: (name: 'DiaryEntryForm', params: ScreenRoutes['DiaryEntryForm']) => void;
  }>();
  const open = () => {
    haptics.light();
    navigate('DiaryEntryForm', form);
  };
  return (
    <Pressable role="button" onPress={open} style={styles.link}>
      <Text style={styles.linkText}>{t('diary.fullForm')}</Text>
      <ArrowRightIcon size={16} color={colors.textAccent} />
    </Pressable>
  );
}

function QuickEntryForm({ athleteId, day }: { athleteId: string; day: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const recentTypes = useMemo(
    () => useStore.getState().getRecentActivityTypes(athleteId, 4),
    [athleteId],
  );
  const { entry, change, isSaving, save } = useQuickLog(athleteId, day);
  const { activities } = entry;
  return (
    <>
      <RefreshableScrollView>
        <View style={styles.column}>
          <OfflineNote />
          <View style={titleLine.line}>
            <View style={titleLine.title}>
              <Text style={styles.day}>{formatDateShort(day)}</Text>
              {athlete && (
                <Text style={styles.athlete}>{`${athlete.firstname} ${athlete.lastname}`}</Text>
              )}
            </View>
            <FullFormLink athleteId={athleteId} date={day} />
          </View>
          <EntryTypeCards value={entry.entryType} onChange={(entryType) => change({ entryType })} />
          <FormField
            multiline
            aria-label={t('diary.notes')}
            placeholder={t('diary.whatDidYouDo')}
            value={entry.notes}
            onChangeText={(notes) => change({ notes })}
            style={styles.notes}
          />
          <FieldPair>
            <EmojiRatingSelector
              label={t('diary.mood')}
              emojiSet="mood"
              value={entry.mood}
              onChange={(mood) => change({ mood })}
            />
            <EmojiRatingSelector
              label={t('diary.energyLevel')}
              emojiSet="energy"
              value={entry.energyLevel}
              onChange={(energyLevel) => change({ energyLevel })}
            />
          </FieldPair>
          <Text role="heading" aria-level={2} style={styles.heading}>
            {t('diary.activities')}
          </Text>
          <WorkoutsToImport
            athleteId={athleteId}
            day={day}
            activities={activities}
            onAdd={(added) => change({ activities: [...activities, added] })}
          />
          <QuickActivityPicker
            activities={activities}
            recentTypes={recentTypes}
            onAdd={(added) => change({ activities: [...activities, added] })}
            onUpdate={(id, changed) =>
              change({ activities: activities.map((other) => (other.id === id ? changed : other)) })
            }
            onRemove={(id) =>
              change({ activities: activities.filter((activity) => activity.id !== id) })
            }
          />
        </View>
      </RefreshableScrollView>
      <ContentColumn style={styles.footer}>
        <ActionButton label={t('common.save')} isBusy={isSaving} onPress={save} />
      </ContentColumn>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    day: { ...typography.h2, color: colors.text },
    athlete: { ...typography.body, color: colors.textSecondary },
    heading: { ...typography.h3, color: colors.text },
    notes: { minHeight: 72 },
    footer: { paddingTop: spacing.sm },
    link: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minHeight: 48 },
    linkText: { ...typography.body, color: colors.textAccent },
  }),
);
