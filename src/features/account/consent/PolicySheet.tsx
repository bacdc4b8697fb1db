/*
 * Shows a bottom sheet with a card for each policy, keeps the ticks in local state and hands the
 * ticked types to the caller's onAccept. The accept button stays disabled until the required types
 * among those listed are ticked. While onAccept runs the button is busy; if it rejects, the
 * failure text appears above the buttons and the user can try again. The sheet does not hide
 * itself after a success: the caller does that through visible.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { AppModal } from '@/ui/components/AppModal';
import { haptics } from '@/ui/haptics';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { NoticeBox } from '../components/NoticeBox';
import { type ConsentType, REQUIRED_CONSENT_TYPES } from '../model/consents';
import { PolicyCard } from './PolicyCard';
import { PolicyLinks } from './PolicyLinks';

interface Props {
  visible: boolean;
  title: string;
  description: string;
  policies: readonly { type: ConsentType; note?: string }[];
  /** Below the policies. */
  warning?: string;
  /** Gets what is ticked, in the order of ticking. */
  onAccept: (types: ConsentType[]) => Promise<void>;
  /**
   * Shown after onAccept rejects, and hidden again when the next attempt starts.
   */
  failureText: string;
  logTag: string;
  /** Without it only an acceptance leads out. */
  onLater?: () => void;
}

/** Lays policies before the user, who ticks and accepts them. */
export function PolicySheet(props: Props) {
  const { visible, title, description, policies, warning, onLater } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The ticks live as long as this component is mounted, not as long as it is visible, so a sheet
  // that is hidden and shown again still has them.
  const [ticked, setTicked] = useState<readonly ConsentType[]>([]);
  const [isBusy, setIsBusy] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);

  const listed = policies.map(({ type }) => type);
  // Optional types do not hold the button back. With none but optional types listed this is true
  // at once, so onAccept must cope with an empty array.
  const mayAccept = listed.every(
    (type) => !REQUIRED_CONSENT_TYPES.includes(type) || ticked.includes(type),
  );
  // Works from the previous state, so quick taps build on each other. A type that is unticked and
  // ticked again moves to the end: [a, b] becomes [b], then [b, a].
  const toggle = (type: ConsentType) =>
    setTicked((types) =>
      types.includes(type) ? types.filter((other) => other !== type) : [...types, type],
    );
  const accept = async () => {
    setIsBusy(true);
    setHasFailed(false);
    try {
      // The list may have changed since the tick.
      await props.onAccept(ticked.filter((type) => listed.includes(type)));
      haptics.success();
    } catch (error) {
      logger.error(`${props.logTag} Failed to grant consent:`, error);
      setHasFailed(true);
      haptics.error();
    }
    // Reached after success and failure alike, because the catch does not rethrow; otherwise the
    // button would stay busy after an error.
    setIsBusy(false);
  };

  // Placed in one of two spots below. At a height of 559 it scrolls with the policies, at 560 it
  // stays put under them.
  const footer = (
    <>
      {hasFailed && <NoticeBox isAlert tone="error" text={props.failureText} />}
      <View style={styles.buttons}>
        <ActionButton
          label={t('consent.acceptAndContinue')}
          disabled={!mayAccept}
          isBusy={isBusy}
          onPress={accept}
        />
        {onLater && <ActionButton look="plain" label={t('common.later')} onPress={onLater} />}
      </View>
    </>
  );
  // A phone that lies, or a page at twice its size, would leave a strip to read beside the buttons.
  const isLow = useResponsive().height < 560;
  return (
    <AppModal
      visible={visible}
      ignoresTapsOutside
      placement="bottom"
      label={title}
      onClose={onLater}
    >
      <ScrollView style={styles.scroll} contentContainerStyle={styles.list}>
        <View style={styles.head}>
          <WarningIcon size={36} color={colors.warning} />
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={styles.description}>{description}</Text>
        </View>
        {policies.map(({ type, note }) => (
          <PolicyCard
            key={type}
            type={type}
            note={note}
            isTicked={ticked.includes(type)}
            onToggle={() => toggle(type)}
          />
        ))}
        <PolicyLinks />
        {warning && <NoticeBox tone="warning" text={warning} />}
        {isLow && footer}
      </ScrollView>
      {!isLow && footer}
    </AppModal>
  );
}

/**
 * The list grows no taller than its content and shrinks when the sheet runs out of room, so that a
 * footer below it keeps its place.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    head: { alignItems: 'center', gap: spacing.sm, paddingBottom: spacing.sm },
    title: { ...typography.h3, textAlign: 'center', color: colors.text },
    description: {
      ...typography.body,
      lineHeight: 22,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    scroll: { flexGrow: 0, flexShrink: 1 },
    list: { gap: spacing.sm },
    buttons: { gap: spacing.sm },
  }),
);
