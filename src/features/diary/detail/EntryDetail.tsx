import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { refreshEntry } from '../loadEntries';
import type { DiaryEntry } from '../model/diaryEntry';
import { ActivitiesSection } from './ActivitiesSection';
import { CheckInTiles } from './CheckInTiles';
import { Conditions } from './Conditions';
import { DiaryCommentsSection } from './DiaryCommentsSection';
import { EntryCard } from './EntryCard';
import { Feelings } from './Feelings';
import { LinkedSections } from './LinkedSections';
import { Reflections } from './Reflections';

/** An entry's page below its title. */
export function EntryDetail({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [refreshKey, setRefreshKey] = useState(0);
  const { notice, ...refresh } = useRefresh(async () => {
    setRefreshKey((key) => key + 1);
    await refreshEntry(entry.id);
    return true;
  });
  const { visibility } = entry;
  return (
    <>
      <RefreshFailedNotice {...notice} />
      <RefreshableScrollView {...refresh}>
        <View style={styles.column}>
          {entry.entry_type === 'daily_check_in' ? (
            <EntryCard entry={entry}>
              <CheckInTiles entry={entry} />
            </EntryCard>
          ) : (
            <>
              <EntryCard entry={entry}>
                {entry.title ? <Text style={styles.title}>{entry.title}</Text> : null}
              </EntryCard>
              <ActivitiesSection entry={entry} />
              <Feelings entry={entry} />
              <Conditions entry={entry} />
              <Reflections entry={entry} />
              <LinkedSections entry={entry} />
            </>
          )}
          <DiaryCommentsSection
            entryId={entry.id}
            entryUserId={entry.user_id}
            refreshKey={refreshKey}
          />
          <Text style={styles.visibility}>
            {t('common.labelled', {
              label: t('diary.visibility'),
              value: t(`diary.visibilityOptions.${visibility}`, { defaultValue: visibility }),
            })}
          </Text>
        </View>
      </RefreshableScrollView>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    title: { ...typography.h3, color: colors.text },
    visibility: { textAlign: 'center', ...typography.caption, color: colors.textSecondary },
  }),
);
