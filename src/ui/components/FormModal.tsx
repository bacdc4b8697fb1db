import {
  cloneElement,
  isValidElement,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useState,
} from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, ScrollView, StyleSheet, Text, View } from 'react-native';
import { DOUBLE_TAP } from '@/platform/heldBackPresses';
import { useScreenFocus } from '@/platform/screenFocus';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { AdaptiveSafeAreaView } from './AdaptiveSafeAreaView';
import { AppModal } from './AppModal';
import { KeyboardRoom } from './KeyboardRoom';
import { Pressable } from './Pressable';

interface Props {
  visible: boolean;
  /** The close button, Android's back action or Escape. Without it the user can't leave. */
  onClose?: () => void;
  /** Of several steps, in place of closing: what Android's back action, Escape or a browser's way back does. */
  onBack?: () => void;
  /** Once the modal has gone. */
  onDismiss?: () => void;
  onSave?: () => void;
  /** Called at once: whoever wants a confirmation asks for it here. */
  onDelete?: () => void;
  title: string;
  icon?: ReactNode;
  children: ReactNode;
  /** Of several steps the one that is shown: each begins at its top. */
  step?: string;
  saveLabel?: string;
  saveDisabled?: boolean;
  isLoading?: boolean;
  hideSave?: boolean;
  /** In place of the save button. */
  rightButton?: ReactNode;
  footer?: ReactNode;
  testID?: string;
  narrow?: boolean;
}

const sizes = {
  phone: {
    icon: 24,
    title: 20,
    titleGap: spacing.sm,
    control: 44,
    save: { paddingHorizontal: spacing.md, paddingVertical: spacing.sm },
    label: 16,
    edge: spacing.md,
    body: spacing.md,
  },
  tablet: {
    icon: 28,
    title: 22,
    titleGap: spacing.md,
    control: 52,
    save: { paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
    label: 17,
    edge: spacing.lg,
    body: spacing.xl,
  },
};

/** The frame of every full-screen form. */
export function FormModal(props: Props) {
  const { visible, onClose, onDismiss, onDelete, title, children, footer, testID } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet, isLandscape } = useResponsive();
  const size = sizes[isTablet ? 'tablet' : 'phone'];
  const column = [
    styles.column,
    isTablet && { maxWidth: props.narrow ? 500 : isLandscape ? 700 : 600 },
  ];

  // Android's modal never tells that it has gone.
  const dismissed = useEffectEvent(() => onDismiss?.());
  useEffect(() => (visible ? () => dismissed() : undefined), [visible]);
  const isStepSeen = useIsSeen(props.step);

  return (
    <AppModal visible={visible} onClose={props.onBack ?? onClose} label={title} testID={testID}>
      <AdaptiveSafeAreaView edges={['top', 'right', 'bottom', 'left']}>
        <KeyboardRoom style={styles.fill} pointerEvents={isStepSeen ? 'auto' : 'none'}>
          <Step name={props.step}>
            <Header {...props} />
            <ScrollView
              key={props.step}
              style={styles.fill}
              contentContainerStyle={[column, { padding: size.body }]}
              showsVerticalScrollIndicator={false}
              keyboardShouldPersistTaps="handled"
            >
              {children}
            </ScrollView>
            {onDelete && (
              <View style={[column, { padding: size.edge, paddingTop: 0 }]}>
                <Pressable role="button" onPress={onDelete} style={styles.delete}>
                  <Text style={[styles.deleteText, { fontSize: size.label }]}>
                    {t('common.delete')}
                  </Text>
                </Pressable>
              </View>
            )}
            {footer && (
              <View style={styles.footer}>
                <View style={[column, { padding: size.edge }]}>{footer}</View>
              </View>
            )}
          </Step>
        </KeyboardRoom>
      </AdaptiveSafeAreaView>
    </AppModal>
  );
}

/** Mounted while the modal is open. */
function Step({ name, children }: { name?: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View ref={useScreenFocus(true, name)} style={styles.fill}>
      {children}
    </View>
  );
}

/** The second tap of a double one was meant for the step before. */
function useIsSeen(step: string | undefined): boolean {
  const [seen, setSeen] = useState(step);
  useEffect(() => {
    const timer = setTimeout(() => setSeen(step), DOUBLE_TAP.ms);
    return () => clearTimeout(timer);
  }, [step]);
  return seen === step;
}

function Header({ onClose, title, icon, hideSave, rightButton, ...save }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const size = sizes[isTablet ? 'tablet' : 'phone'];
  // A phone has no room for a long word in large letters and its icon, beside a save button not even for a long title.
  const isTight = !isTablet && (hideSave ? /\S{18}/ : /.{15}|\S{10}/).test(title);
  const closeStyle = [styles.close, { minWidth: size.control + 2 * CLOSE_REACH }];
  return (
    <View style={[styles.header, { padding: size.edge }]}>
      {onClose ? (
        <Pressable
          role="button"
          aria-label={t('common.close')}
          onPress={onClose}
          style={closeStyle}
        >
          <CloseIcon size={size.icon} color={colors.text} />
        </Pressable>
      ) : (
        <View style={closeStyle} />
      )}
      <View style={[styles.title, { gap: size.titleGap }]}>
        {icon && !isTight && (
          <View style={styles.icon}>
            {isValidElement<{ size?: number }>(icon) && typeof icon.type !== 'string'
              ? cloneElement(icon, { size: size.icon })
              : icon}
          </View>
        )}
        <Text
          role="heading"
          numberOfLines={hideSave ? 4 : 2}
          maxFontSizeMultiplier={1.4}
          style={[styles.titleText, { fontSize: isTight ? 17 : size.title }]}
        >
          {title}
        </Text>
      </View>
      {rightButton ||
        (hideSave ? <View style={{ minWidth: size.control }} /> : <SaveButton {...save} />)}
    </View>
  );
}

function SaveButton(props: Pick<Props, 'onSave' | 'saveLabel' | 'saveDisabled' | 'isLoading'>) {
  const { onSave, saveLabel, saveDisabled = false, isLoading = false } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const size = sizes[isTablet ? 'tablet' : 'phone'];
  const label = saveLabel ?? t('common.save');
  const isDisabled = saveDisabled || isLoading;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={isLoading}
      disabled={isDisabled}
      onPress={onSave}
      style={[styles.saveReach, isDisabled && styles.disabled]}
    >
      <View style={[styles.save, size.save, { minWidth: size.control }]}>
        {/* The label keeps its place, so that the title doesn't jump. */}
        <Text style={[styles.saveText, { fontSize: size.label }, isLoading && styles.hidden]}>
          {label}
        </Text>
        {isLoading && (
          <ActivityIndicator size="small" color={colors.textDark} style={StyleSheet.absoluteFill} />
        )}
      </View>
    </Pressable>
  );
}

/** How far around its icon the close button can be touched. */
const CLOSE_REACH = 10;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fill: { flex: 1 },
    column: { width: '100%', alignSelf: 'center' },
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: spacing.sm,
      borderBottomWidth: 1,
      borderBottomColor: colors.border,
    },
    close: { padding: CLOSE_REACH, margin: -CLOSE_REACH },
    title: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
    // A long title gives way, the icon does not.
    icon: { flexShrink: 0 },
    titleText: { ...typography.h3, flexShrink: 1, color: colors.text },
    // Higher than it looks, for thumbs in gloves.
    saveReach: {
      marginVertical: -spacing.sm,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
    },
    save: { alignItems: 'center', borderRadius: borderRadius.md, backgroundColor: colors.primary },
    saveText: { color: colors.textDark, fontWeight: typography.weights.semibold },
    disabled: { opacity: 0.5 },
    hidden: { opacity: 0 },
    delete: {
      alignItems: 'center',
      padding: spacing.md,
      borderRadius: borderRadius.md,
      // The strongest tint on which the light palette's red can still be read.
      backgroundColor: `${colors.error}10`,
    },
    deleteText: { color: colors.textError, fontWeight: typography.weights.semibold },
    footer: { borderTopWidth: 1, borderTopColor: colors.border },
  }),
);
