import IconStarFilled from '@tabler/icons-react-native/IconStarFilled';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { ActionButton } from '@/ui/components/ActionButton';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ConnectionItem, SectionKey } from '../model/connectionSections';
import { acceptInvitation, askToRemove, requestConnection } from './connectionActions';

interface Props {
  item: ConnectionItem;
  /** Of the section's first row, which stands below its title. */
  countInSection?: number;
}

const titles = {
  discovered: 'myConnections.discoveredProfiles',
  invitations: 'myConnections.pendingInvitations',
  requests: 'myConnections.pendingRequests',
  connected: 'myConnections.connectedProfiles',
} as const satisfies Record<SectionKey, string>;

const descriptions = {
  discovered: 'myConnections.discoveredDescription',
  requests: 'myConnections.waitingForApproval',
} as const;

export function ConnectionCard({ item, countInSection }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isMe = useStore(
    ({ user }) => item.key === 'connected' && user?.my_athlete_id === item.connection.athlete_id,
  );
  const name = item.name || t('common.unknown');
  return (
    <View style={styles.block}>
      {countInSection !== undefined && <SectionTitle section={item.key} count={countInSection} />}
      <View
        role="group"
        aria-label={name}
        style={[styles.card, item.key === 'discovered' && styles.offered]}
      >
        <View style={styles.person}>
          <View aria-hidden style={styles.avatar}>
            <Text style={styles.initial}>{item.name.charAt(0).toUpperCase() || '?'}</Text>
            {isMe && (
              <View style={styles.star}>
                <IconStarFilled size={10} color={colors.textDark} />
              </View>
            )}
          </View>
          <View style={styles.texts}>
            <Text style={styles.name}>{name}</Text>
            <Text style={styles.coach}>
              {t('common.labelled', {
                label: t('myConnections.coach'),
                value: item.coach || t('common.unknown'),
              })}
            </Text>
          </View>
        </View>
        <Actions item={item} />
      </View>
    </View>
  );
}

function SectionTitle({ section, count }: { section: SectionKey; count: number }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const description = section in descriptions && descriptions[section as 'requests'];
  return (
    <View style={styles.section}>
      <View style={styles.titleLine}>
        <Text role="heading" aria-level={2} style={styles.title}>
          {t(titles[section])}
        </Text>
        <QuietBadge text={String(count)} />
      </View>
      {description && <Text style={styles.coach}>{t(description)}</Text>}
    </View>
  );
}

function Actions({ item }: { item: ConnectionItem }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isBusy, setIsBusy] = useState(false);
  if (isBusy) return <ActivityIndicator color={colors.textAccent} />;
  const run = (action: () => Promise<void>) => () => {
    setIsBusy(true);
    void action().finally(() => setIsBusy(false));
  };
  if (item.key === 'discovered') {
    return (
      <ActionButton
        label={t('myConnections.requestConnection')}
        onPress={run(() => requestConnection(item.profile))}
      />
    );
  }
  const { connection } = item;
  const remove = run(() => askToRemove(connection));
  if (item.key === 'connected') {
    return <ActionButton look="plain" label={t('myConnections.disconnect')} onPress={remove} />;
  }
  if (item.key === 'requests') {
    return <ActionButton look="plain" label={t('myConnections.cancelRequest')} onPress={remove} />;
  }
  return (
    <View style={styles.choice}>
      <View style={styles.texts}>
        <ActionButton look="plain" label={t('common.reject')} onPress={remove} />
      </View>
      <View style={styles.texts}>
        <ActionButton
          label={t('common.accept')}
          onPress={run(() => acceptInvitation(connection))}
        />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { marginBottom: spacing.md },
    section: { marginTop: spacing.md, marginBottom: spacing.sm, gap: spacing.xs },
    titleLine: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.h3, color: colors.text },
    card: {
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      borderWidth: 1,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    offered: { borderStyle: 'dashed', borderColor: colors.info },
    person: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    avatar: {
      width: 44,
      height: 44,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    initial: { ...typography.h3, color: colors.text },
    star: {
      position: 'absolute',
      right: -2,
      bottom: -2,
      padding: 3,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    coach: { ...typography.caption, color: colors.textSecondary },
    choice: { flexDirection: 'row', gap: spacing.md },
  }),
);
