import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { apiClient } from '@/server/apiClient';
import type { ConsentAuditEntry } from '@/server/endpoints/consentCalls';
import { formatClock, formatDate } from '@/shared/dateFormat';
import { FormModal } from '@/ui/components/FormModal';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { CheckIcon, CloseIcon } from '@/ui/icons/actionIcons';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SettingsRow } from '../components/SettingsRow';

const SHOWN_ENTRIES = 50;

/** Opens the list of every change of a consent, the latest first. */
export function ConsentHistoryRow() {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const { isBusy, run } = useOneAtATime();
  const [entries, setEntries] = useState<ConsentAuditEntry[] | null>(null);
  const open = () => {
    setIsOpen(true);
    const logLine = '[PrivacySettingsScreen] Failed to load the consent history:';
    void run(logLine, 'common.loadFailed', async () =>
      setEntries((await apiClient.getConsentAudit(undefined, SHOWN_ENTRIES)).history),
    );
  };
  return (
    <>
      <SettingsRow
        hasChevron
        title={t('consent.viewAuditHistory')}
        description={t('consent.viewAuditDescription')}
        onPress={open}
      />
      <FormModal
        visible={isOpen}
        hideSave
        title={t('consent.auditHistory')}
        onClose={() => setIsOpen(false)}
      >
        {isBusy ? <Loading /> : <History entries={entries} />}
      </FormModal>
    </>
  );
}

function Loading() {
  const colors = useColors();
  return <ActivityIndicator size="large" color={colors.textAccent} />;
}

/** Null when none could ever be loaded. */
function History({ entries }: { entries: ConsentAuditEntry[] | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (entries?.length) return entries.map((entry) => <HistoryRow key={entry.id} entry={entry} />);
  return (
    <Text style={styles.empty}>{t(entries ? 'consent.noAuditHistory' : 'common.loadFailed')}</Text>
  );
}

function HistoryRow({ entry }: { entry: ConsentAuditEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { consent_type, action, policy_version, created_at } = entry;
  const version = policy_version ? ` (v${policy_version})` : '';
  return (
    <View style={styles.row}>
      <ActionBadge action={action} />
      <View style={styles.texts}>
        <Text style={styles.type}>
          {t(`consent.types.${consent_type}`, { defaultValue: consent_type })}
        </Text>
        <Text style={styles.detail}>
          {t(`consent.actions.${action}`, { defaultValue: action }) + version}
        </Text>
        <Text style={styles.detail}>{`${formatDate(created_at)}, ${formatClock(created_at)}`}</Text>
      </View>
    </View>
  );
}

function ActionBadge({ action }: { action: string }) {
  const styles = useStyles();
  const colors = useColors();
  const looks = {
    granted: { Icon: CheckIcon, color: colors.success },
    withdrawn: { Icon: CloseIcon, color: colors.error },
    updated: { Icon: RefreshIcon, color: colors.warning },
  };
  const look = looks[action as keyof typeof looks];
  const color = look?.color ?? colors.textSecondary;
  return (
    <View style={[styles.badge, { backgroundColor: `${color}20` }]}>
      {look ? (
        <look.Icon size={20} color={color} />
      ) : (
        <View style={[styles.dot, { backgroundColor: color }]} />
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    empty: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      paddingVertical: spacing.md,
      borderBottomWidth: 1,
      borderBottomColor: colors.border,
    },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 40,
      height: 40,
      borderRadius: borderRadius.full,
    },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    texts: { flex: 1, gap: 2 },
    type: { ...typography.body, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
