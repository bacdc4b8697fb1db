import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { LibraryVideo } from '@/platform/video/videoLibrary.types';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { retimeVideo } from '../model/slotIdentity';
import type { VideoRef } from '../model/videoProject';
import { ClipPicture } from './ClipPicture';
import { FrameRateRow } from './FrameRateRow';
import { openLibrarySettings } from './libraryAccess';
import {
  clipFromLibrary,
  isSafPickerAvailable,
  pickVideoViaSaf,
  releaseSafAccess,
} from './pickedFiles';
import { useLibraryPages } from './useLibraryPages';
import { isHighFrameRateAsset } from './videoRefs';

interface Props {
  visible: boolean;
  onClose: () => void;
  onSelect: (video: VideoRef) => void;
}

/** A chosen clip whose frame rate is still asked for: no file tells at which one it was filmed. */
interface Choice {
  video: VideoRef;
  isSlowMotion?: boolean;
  /** From outside the library: access to it is given back unless the choice is finished. */
  isPicked?: boolean;
}

/** Chooses a clip, and asks at which frame rate it was filmed. */
export function VideoLibraryPicker({ visible, onClose, onSelect }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [choice, setChoice] = useState<Choice | null>(null);
  // Here, so that the way back from the question finds the library as it was.
  const library = useLibraryPages(visible);

  const drop = ({ video, isPicked }: Choice) => {
    if (isPicked) void releaseSafAccess(video.videoId);
    setChoice(null);
  };
  /** A large file may be there only after the user has closed the library. */
  const choose = useSteadyHandler((chosen: Choice) => (visible ? setChoice(chosen) : drop(chosen)));
  const finish = (fps: number) => {
    if (!choice) return;
    onSelect(retimeVideo(choice.video, fps));
    setChoice(null);
    onClose();
  };

  return (
    <FormModal
      visible={visible}
      title={t(choice ? 'videoAnalyzer.importFrameRateTitle' : 'videoAnalyzer.libraryTitle')}
      step={choice ? 'frameRate' : 'library'}
      hideSave
      onClose={choice ? () => drop(choice) : onClose}
    >
      {choice ? (
        <View style={styles.gap}>
          <Text style={styles.hint}>
            {t(
              choice.isSlowMotion
                ? 'videoAnalyzer.importFrameRateSlowMotion'
                : 'videoAnalyzer.frameRateHint',
            )}
          </Text>
          <FrameRateRow selected={null} onSelect={finish} />
        </View>
      ) : (
        <Library {...library} onChoose={choose} />
      )}
    </FormModal>
  );
}

type LibraryProps = ReturnType<typeof useLibraryPages> & { onChoose: (choice: Choice) => void };

function Library(props: LibraryProps) {
  const { videos, isLoaded, isRefused, isLoadingMore, loadMore, onChoose } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { isBusy, run } = useOneAtATime();

  const browse = () =>
    run('[VideoAnalyzer] No file was picked:', 'videoAnalyzer.videoDecoderError', async () => {
      const video = await pickVideoViaSaf();
      if (video) onChoose({ video, isPicked: true });
    });
  const choose = (video: LibraryVideo) =>
    run('[VideoAnalyzer] The clip has no length:', 'videoAnalyzer.videoDecoderError', async () =>
      onChoose({ video: await clipFromLibrary(video), isSlowMotion: isHighFrameRateAsset(video) }),
    );

  return (
    <View style={styles.gap}>
      {isSafPickerAvailable() && (
        <ActionButton
          look="choice"
          label={t('videoAnalyzer.browseFiles')}
          isBusy={isBusy}
          onPress={() => void browse()}
        />
      )}
      {isLoaded && videos.length === 0 ? (
        <View style={styles.empty}>
          <Text style={styles.hint}>
            {t(isRefused ? 'videoAnalyzer.libraryPermissionDenied' : 'videoAnalyzer.libraryEmpty')}
          </Text>
          {isRefused && (
            <ActionButton
              label={t('videoAnalyzer.openSettings')}
              onPress={() => void openLibrarySettings()}
            />
          )}
        </View>
      ) : (
        <View style={styles.grid}>
          {videos.map((video) => (
            <Pressable
              key={video.uri}
              role="button"
              aria-label={t('videoAnalyzer.libraryItem')}
              disabled={isBusy}
              onPress={() => void choose(video)}
              style={styles.video}
            >
              <ClipPicture videoId={video.uri} style={styles.picture} />
            </Pressable>
          ))}
        </View>
      )}
      {isLoaded && loadMore && (
        <ActionButton
          look="choice"
          label={t(isLoadingMore ? 'common.loading' : 'videoAnalyzer.libraryLoadMore')}
          disabled={isLoadingMore}
          onPress={loadMore}
        />
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    gap: { gap: spacing.md },
    hint: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
    empty: { gap: spacing.md, paddingVertical: spacing.xl },
    grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -2 },
    video: { width: '33.33%', aspectRatio: 1, padding: 2, borderRadius: borderRadius.md },
    picture: { width: '100%', height: '100%', borderRadius: borderRadius.sm },
  }),
);
