/*
 * Puts the feedback components on one page in fixed states: toasts, a failing refresh, the offline
 * badge, images, empty states and skeletons. FeedbackSamples lays them out, while ToastButtons and
 * RefreshButtons keep their own open or closed state, so opening a form or list there does not
 * touch the rest. Both wrap their buttons in Sample, the captioned row. The online switch is the
 * exception to local state: it reads and writes the app's store.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AppModal } from '@/ui/components/AppModal';
import { EmptyState } from '@/ui/components/EmptyState';
import { FormModal } from '@/ui/components/FormModal';
import { LazyImage } from '@/ui/components/LazyImage';
import { OfflineBadge } from '@/ui/components/OfflineBadge';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import {
  SkeletonBase,
  SkeletonCard,
  SkeletonList,
  SkeletonTarget,
  SkeletonText,
} from '@/ui/components/Skeletons';
import { useToast } from '@/ui/components/ToastProvider';
import { useRefreshFailedNotice } from '@/ui/hooks/useRefreshFailedNotice';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { SampleButton } from './SampleButton';

/**
 * The four images follow the order in their caption. An empty source object names nothing to load,
 * and 'data:,' is a data URL with no content, so it yields no picture without needing a network.
 * The last one adds a fallback, which reuses the photo style to keep the same circle.
 */
export function FeedbackSamples() {
  const styles = useStyles();
  const colors = useColors();
  // Zero is falsy, so the button reads "Add Athlete" until the first press and "Pressed 1 times"
  // after it. That makes it visible that onAction ran.
  const [actionCount, setActionCount] = useState(0);
  return (
    <View style={styles.samples}>
      <ToastButtons />
      <RefreshButtons />

      <Sample title="Offline badge">
        <OfflineBadge />
        <OfflineBadge isTablet />
      </Sample>

      <Sample title="Images: loaded, loading, failed, failed with initials">
        <LazyImage source={require('../../../assets/images/icon.png')} style={styles.photo} />
        <LazyImage source={{}} style={styles.photo} />
        <LazyImage source={{ uri: 'data:,' }} style={styles.photo} />
        <LazyImage
          source={{ uri: 'data:,' }}
          style={styles.photo}
          fallback={<Text style={[styles.photo, styles.initials]}>JK</Text>}
        />
      </Sample>

      <EmptyState
        icon={<AthletesIcon size={64} color={colors.textSecondary} />}
        title="No athletes yet"
        description="Add your first athlete to start tracking shooting performance"
        tip="Athletes can log in themselves and keep their own diary."
        actionLabel={actionCount ? `Pressed ${actionCount} times` : 'Add Athlete'}
        onAction={() => setActionCount(actionCount + 1)}
      />
      <EmptyState icon="🎯" title="No athletes match your search" />

      <SkeletonList count={2} />
      <SkeletonList count={2} showAvatar={false} />
      <SkeletonCard />
      <SkeletonText lines={3} />
      <SkeletonBase width={120} />
      <SkeletonTarget />
    </View>
  );
}

/**
 * The form's onSave raises an error toast and leaves isFormOpen alone, so the toast has to appear
 * while the form is still open. Closing goes through onClose. The warning is the one call that
 * passes a duration, 8000 for the 8 seconds in its label.
 */
function ToastButtons() {
  const { showToast } = useToast();
  const [isFormOpen, setIsFormOpen] = useState(false);
  return (
    <Sample title="Toasts">
      <SampleButton label="Success" onPress={() => showToast('success', 'Diary entry saved')} />
      <SampleButton label="Error" onPress={() => showToast('error', 'Failed to save')} />
      <SampleButton
        label="Warning, 8 seconds"
        onPress={() => showToast('warning', 'Saved on this device only', 8000)}
      />
      <SampleButton label="Info" onPress={() => showToast('info', 'New season, new goals')} />
      <SampleButton label="Long" onPress={() => showToast('info', LONG_TEXT.repeat(3))} />
      <SampleButton label="Above a form" onPress={() => setIsFormOpen(true)} />
      <FormModal
        visible={isFormOpen}
        title="Diary entry"
        onClose={() => setIsFormOpen(false)}
        onSave={() => showToast('error', 'Failed to save')}
      >
        <SkeletonText lines={4} />
      </FormModal>
    </Sample>
  );
}

function RefreshButtons() {
  const [isOpen, setIsOpen] = useState(false);
  // The label comes from the store rather than local state, so it shows what the store holds after
  // a press. Other readers of isOnline are affected too, not just this page.
  const isOnline = useStore((state) => state.isOnline);
  const setIsOnline = useStore((state) => state.setIsOnline);
  // Shared by the modal's own close request and the back button of the screen inside it, so both
  // ways out end in the same state.
  const close = () => setIsOpen(false);
  return (
    <Sample title="Refreshing">
      <SampleButton label="List that can't be refreshed" onPress={() => setIsOpen(true)} />
      <SampleButton
        label={isOnline ? 'Online' : 'Offline'}
        onPress={() => setIsOnline(!isOnline)}
      />
      <AppModal visible={isOpen} onClose={close}>
        <ListThatFails onBack={close} />
      </AppModal>
    </Sample>
  );
}

/**
 * Pulling the list calls notice.show and loads nothing, which stands for a refresh that failed.
 * The hook's whole result is spread into the notice, so the list triggers it and the notice
 * displays it through one shared object. The rows ignore their item, but the day names still serve
 * as keys and must stay distinct.
 */
function ListThatFails({ onBack }: { onBack: () => void }) {
  const notice = useRefreshFailedNotice();
  return (
    <ScreenFrame title="Diary" onBack={onBack}>
      <RefreshFailedNotice {...notice} />
      <RefreshableList
        data={['Monday', 'Tuesday', 'Wednesday']}
        keyExtractor={(day) => day}
        renderItem={() => <SkeletonCard />}
        onRefresh={notice.show}
      />
    </ScreenFrame>
  );
}

function Sample({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.sample}>
      <Text style={styles.title}>{title}</Text>
      <View style={styles.row}>{children}</View>
    </View>
  );
}

/**
 * The trailing space keeps the sentences apart when the text is repeated three times for the long
 * toast. As a const it is not readable until the module has run this far, which is fine because it
 * is read on a press.
 */
const LONG_TEXT = 'Die Änderungen wurden gespeichert und werden später übertragen. ';

/**
 * The photo's radius is half its 64 side, which makes it a circle. The initials use a line height
 * of the same 64 to centre one line vertically, so these numbers have to change together.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.lg },
    sample: { gap: spacing.sm },
    title: { ...typography.caption, color: colors.textSecondary },
    row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    photo: { width: 64, height: 64, borderRadius: 32 },
    initials: {
      ...typography.h3,
      lineHeight: 64,
      textAlign: 'center',
      color: colors.textDark,
      backgroundColor: colors.primary,
    },
  }),
);
