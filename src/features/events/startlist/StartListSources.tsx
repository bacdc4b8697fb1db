import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { NoticeBox } from '@/features/account/components/NoticeBox';
import { startListOcr } from '@/platform/startListOcr';
import { START_LIST_HOST } from '@/shared/config';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { Card } from '@/ui/components/Card';
import { FormField } from '@/ui/components/FormField';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { isStartListOcrAvailable } from './recognizeStartListPhoto';
import type { StartListImport } from './useStartListImport';

/** Where a start list can come from. */
export function StartListSources({ importing }: { importing: StartListImport }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isOnline = useStore((state) => state.isOnline);
  const { link, setLink, error, readLink, readPdf, readPhoto } = importing;
  return (
    <RefreshableScrollView>
      <View style={styles.column}>
        <Text style={styles.intro}>{t('events.startListImport.intro')}</Text>
        {error && <NoticeBox isAlert tone="error" text={error} />}
        <Source title={t('events.startListImport.sourceLink')}>
          <FormField
            aria-label={t('events.startListImport.sourceLink')}
            placeholder={t('events.startListImport.linkPlaceholder', { host: START_LIST_HOST })}
            hint={t('events.startListImport.linkHint')}
            value={link}
            onChangeText={setLink}
            inputMode="url"
            autoCapitalize="none"
            autoCorrect={false}
            spellCheck={false}
            returnKeyType="go"
            onSubmitEditing={readLink}
          />
          <ActionButton
            label={t('events.startListImport.readLink')}
            disabled={!link.trim()}
            onPress={readLink}
          />
        </Source>
        <Source title={t('events.startListImport.sourcePdf')}>
          <ActionButton
            look="choice"
            label={t('events.startListImport.choosePdf')}
            onPress={readPdf}
          />
        </Source>
        {!isOnline && <OfflineHint />}
        <Source title={t('events.startListImport.sourcePhoto')}>
          {isStartListOcrAvailable() ? (
            <>
              <ButtonRow>
                <ActionButton
                  look="choice"
                  label={t('events.startListImport.takePhoto')}
                  onPress={() => readPhoto('camera')}
                />
                <ActionButton
                  look="choice"
                  label={t('events.startListImport.choosePhoto')}
                  onPress={() => readPhoto('library')}
                />
              </ButtonRow>
              <Text style={styles.hint}>{t('events.startListImport.photoHint')}</Text>
            </>
          ) : (
            <Text style={styles.hint}>{t('events.startListImport.photoUnavailable')}</Text>
          )}
        </Source>
      </View>
    </RefreshableScrollView>
  );
}

function OfflineHint() {
  const { t } = useTranslation();
  const styles = useStyles();
  const [isPhotoRead, setIsPhotoRead] = useState(false);
  useEffect(() => void startListOcr.isPrepared().then(setIsPhotoRead), []);
  const needs = isPhotoRead ? 'onlineRequired' : 'onlineRequiredOnce';
  return <Text style={styles.hint}>{t(`events.startListImport.${needs}`)}</Text>;
}

function Source({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <Card>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {children}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    intro: { ...typography.body, lineHeight: 22, color: colors.textSecondary },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    hint: { ...typography.caption, lineHeight: 20, color: colors.textSecondary },
  }),
);
