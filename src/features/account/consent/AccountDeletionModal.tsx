import { useTranslation } from 'react-i18next';
import { ActivityIndicator, ScrollView, StyleSheet, Text, TextInput, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { recordAccess } from '@/shared/recordAccess';
import { ActionButton } from '@/ui/components/ActionButton';
import { AppModal } from '@/ui/components/AppModal';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { CheckMark } from '@/ui/components/CheckMark';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { NoticeBox } from '../components/NoticeBox';
import { PasswordForm } from '../components/PasswordForm';
import { AffectedAthletes } from './AffectedAthletes';
import { useAccountDeletion } from './useAccountDeletion';

interface Props {
  visible: boolean;
  onCancel: () => void;
  /** The app shows its signed-out screens by then. */
  onDeleted: () => void;
}

/** Shows what goes with the account, and deletes it. Each opening is a fresh attempt. */
export function AccountDeletionModal({ visible, ...dialog }: Props) {
  return visible ? <OpenDialog {...dialog} /> : null;
}

function OpenDialog({ onCancel, onDeleted }: Omit<Props, 'visible'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const deletion = useAccountDeletion(onDeleted);
  const { preview, isDeleting, deletedAthletes, isAcknowledged, failure } = deletion;
  const connections = useStore((state) => state.athleteConnections);
  /** Only athletes are handed over. */
  const ownsMore = useStore(({ teams, events, equipment, user }) =>
    [teams, events, equipment].some((items) =>
      items.some((item) => recordAccess(item, user?.id).isOwner),
    ),
  );
  const coaches = new Set(
    connections
      .filter(({ status }) => status === 'accepted')
      .map(({ athlete }) => athlete?.coach?.name || t('myConnections.coach')),
  );
  // Else it would say that all data goes.
  const about = coaches.size > 0 ? 'deleteConnectedAccount' : 'deleteAccount';
  const title = t('settings.deleteAccount');
  return (
    <AppModal
      visible
      ignoresTapsOutside
      placement="center"
      label={title}
      onClose={isDeleting ? undefined : onCancel}
    >
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <ScrollView
        style={styles.scroll}
        contentContainerStyle={styles.body}
        keyboardShouldPersistTaps="handled"
      >
        <Text style={styles.text}>{t(`settings.${about}Confirm`)}</Text>
        {[...coaches].map((name) => (
          <Text key={name} style={styles.text}>
            {t('settings.deleteAccountCoachKeeps', { name })}
          </Text>
        ))}
        {deletion.isLoading && (
          <View style={styles.loading}>
            <ActivityIndicator size="small" color={colors.textAccent} />
            <Text style={styles.text}>{t('common.loading')}</Text>
          </View>
        )}
        {deletion.hasPreviewFailed && (
          <NoticeBox isAlert tone="error" text={t('settings.deleteAccountPreviewFailed')}>
            <Pressable role="button" onPress={deletion.loadPreview} style={styles.retry}>
              <Text style={styles.retryText}>{t('common.retry')}</Text>
            </Pressable>
          </NoticeBox>
        )}
        {preview && (
          <AffectedAthletes
            preview={preview}
            decisions={deletion.decisions}
            onDecide={deletion.decide}
          />
        )}
        {deletedAthletes > 0 && (
          <Text style={styles.summary}>
            {t('settings.deleteAccountAthleteSummary', { count: deletedAthletes })}
          </Text>
        )}
        {ownsMore && <Text style={styles.summary}>{t('settings.deleteAccountSharedItems')}</Text>}
        <PasswordForm>
          <TextInput
            aria-label={t('settings.deleteAccountPassword')}
            placeholder={t('settings.deleteAccountPassword')}
            placeholderTextColor={colors.textSecondary}
            secureTextEntry
            autoComplete="current-password"
            autoCapitalize="none"
            value={deletion.password}
            onChangeText={deletion.setPassword}
            // Enter would have the browser send the form away.
            onSubmitEditing={() => {}}
            readOnly={isDeleting}
            style={fieldStyles.input}
          />
        </PasswordForm>
        <Pressable
          role="checkbox"
          aria-checked={isAcknowledged}
          disabled={isDeleting}
          onPress={deletion.toggleAcknowledged}
          style={styles.acknowledgement}
        >
          <CheckMark isOn={isAcknowledged} />
          <Text style={styles.acknowledgementText}>{t(`settings.${about}Acknowledge`)}</Text>
        </Pressable>
      </ScrollView>
      {failure && <NoticeBox isAlert tone="error" text={failure} />}
      <ButtonRow>
        <ActionButton
          look="plain"
          label={t('common.cancel')}
          disabled={isDeleting}
          onPress={onCancel}
        />
        <ActionButton
          look="danger"
          label={t('common.delete')}
          disabled={!deletion.mayDelete}
          isBusy={isDeleting}
          onPress={deletion.deleteAccount}
        />
      </ButtonRow>
    </AppModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.h3, color: colors.text },
    scroll: { flexGrow: 0, flexShrink: 1 },
    body: { gap: spacing.md },
    text: { ...typography.body, lineHeight: 22, color: colors.textSecondary },
    loading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    retry: { justifyContent: 'center', alignSelf: 'flex-start', minHeight: 48 },
    retryText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      textDecorationLine: 'underline',
      color: colors.text,
    },
    summary: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textError,
    },
    acknowledgement: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 48,
    },
    acknowledgementText: { ...typography.caption, flex: 1, lineHeight: 20, color: colors.text },
  }),
);
