import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { startListOcr } from '@/platform/startListOcr';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { EmptyState } from '@/ui/components/EmptyState';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { useSeenEvent } from '../detail/useEventDay';
import type { Event } from '../model/event';
import { useEventAccess } from '../useEventAccess';
import { StartListReview } from './StartListReview';
import { StartListSources } from './StartListSources';
import { useStartListImport } from './useStartListImport';

/** Bibs and start times for the coach's own athletes, from what the organiser has published. */
export function StartListImportScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const { eventId } = useRoute<RouteProp<ScreenRoutes, 'StartListImport'>>().params;
  const event = useSeenEvent(eventId);
  const { canEdit } = useEventAccess(event);
  return (
    <ScreenFrame title={t('events.startListImport.title')} onBack={navigation.goBack}>
      {event && canEdit ? (
        <Import event={event} />
      ) : (
        <EmptyState
          title={t(event ? 'events.startListImport.notAllowed' : 'events.eventNotFound')}
        />
      )}
    </ScreenFrame>
  );
}

function Import({ event }: { event: Event }) {
  const importing = useStartListImport(event);
  useEffect(() => startListOcr.prepare(), []);
  const { list, busy } = importing;
  if (busy && busy !== 'apply') return <Reading onCancel={importing.cancel} />;
  return list ? (
    <StartListReview event={event} list={list} importing={importing} />
  ) : (
    <StartListSources importing={importing} />
  );
}

function Reading({ onCancel }: { onCancel: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.reading}>
      <View {...spokenStatus} style={styles.status}>
        <ActivityIndicator size="large" color={colors.textAccent} />
        <Text style={styles.text}>{t('events.startListImport.loading')}</Text>
      </View>
      <ActionButton look="quiet" label={t('common.cancel')} onPress={onCancel} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    reading: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.md },
    status: { alignItems: 'center', gap: spacing.md },
    text: { ...typography.body, color: colors.textSecondary },
  }),
);
