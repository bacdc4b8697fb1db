import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { formatDate } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { PendingShare } from '../model/shares';

interface Props {
  invitations: readonly PendingShare[];
  busyId: string | null;
  onRevoke: (invitation: PendingShare) => void;
}

/** Addresses that wait for an account. */
export function PendingInvitations({ invitations, busyId, onRevoke }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (invitations.length === 0) return null;
  return (
    <View style={styles.section}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('share.pendingInvites')}
      </Text>
      <Text style={styles.quiet}>{t('share.pendingInvitesDesc')}</Text>
      {invitations.map((invitation) => {
        const { id, email, permission, expires_at } = invitation;
        const facts = [t(permission === 'edit' ? 'share.edit' : 'share.view')];
        if (expires_at && Date.parse(expires_at)) {
          facts.push(t('share.inviteExpires', { date: formatDate(expires_at) }));
        }
        return (
          <View key={id} style={styles.card}>
            <View style={styles.texts}>
              <Text numberOfLines={1} ellipsizeMode="middle" style={styles.email}>
                {email}
              </Text>
              <Text style={styles.quiet}>{facts.join(' · ')}</Text>
            </View>
            {busyId === id ? (
              <ActivityIndicator size="small" color={colors.textAccent} />
            ) : (
              <Pressable
                role="button"
                aria-label={`${t('share.revokeInvite')} ${email}`}
                onPress={() => onRevoke(invitation)}
                style={styles.revoke}
              >
                <Text style={styles.revokeText}>{t('share.revoke')}</Text>
              </Pressable>
            )}
          </View>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm, marginTop: spacing.md },
    title: { ...typography.h3, color: colors.text },
    quiet: { ...typography.caption, color: colors.textSecondary },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 64,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1 },
    email: { ...typography.body, color: colors.text },
    revoke: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.sm },
    revokeText: { ...typography.body, color: colors.textError },
  }),
);
