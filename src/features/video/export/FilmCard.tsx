import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Image, StyleSheet, Text } from 'react-native';
import { files } from '@/platform/files';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { Card } from '@/ui/components/Card';
import { ShareIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import type { Film, WrittenFilm } from './useFilm';

/** A finished film or picture, with what can be done with it. */
export function FilmCard({ film, written }: { film: Film; written: WrittenFilm }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Card isWide>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('videoAnalyzer.exportReady')}
      </Text>
      <FilmActions film={film} written={written} />
      {film.kind === 'photo' && <Photo path={film.path} />}
    </Card>
  );
}

export function FilmActions({ film, written }: { film: Film; written: WrittenFilm }) {
  const { t } = useTranslation();
  const { share, save } = written;
  return (
    <ButtonRow>
      <ActionButton
        Icon={ShareIcon}
        label={t('videoAnalyzer.share')}
        onPress={() => void share(film)}
      />
      {save && (
        <ActionButton
          look="choice"
          label={t('videoAnalyzer.saveToGallery')}
          onPress={() => void save(film)}
        />
      )}
    </ButtonRow>
  );
}

/** Browsers can't open the addresses of the app's files. */
function Photo({ path }: { path: string }) {
  const styles = useStyles();
  const [uri, setUri] = useState<string>();
  useEffect(() => {
    let isOld = false;
    files.readBase64(path.replace(files.documentsUri, '')).then(
      (content) => !isOld && setUri(`data:image/jpeg;base64,${content}`),
      () => {},
    );
    return () => {
      isOld = true;
    };
  }, [path]);
  return <Image source={{ uri }} resizeMode="contain" style={styles.photo} alt="" />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.h3, color: colors.text },
    // Pictures of films stand on black in both palettes.
    photo: {
      width: '100%',
      aspectRatio: 16 / 9,
      borderRadius: borderRadius.md,
      backgroundColor: '#000000',
    },
  }),
);
