import { type ReactNode, useEffect, useId, useRef } from 'react';
import { Image, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import { appIdentity } from '@/shared/config';
import { AdaptiveSafeAreaView } from '@/ui/components/AdaptiveSafeAreaView';
import { KeyboardRoom } from '@/ui/components/KeyboardRoom';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { useResponsive } from '@/ui/responsive';
import { FormNoticeId } from '@/ui/spokenField';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** The product's name above the title, alone or under its logo. */
  brand?: 'name' | 'logo';
  icon?: ReactNode;
  title?: string;
  text?: string;
  error?: string;
  /** A new value brings the error into view again, though its words may be the same. */
  attempt?: unknown;
  /** A single field handles the return key: a browser would send the form away and load the page anew. */
  children: ReactNode;
}

/** What the screens before the tabs sit in: the whole width of a phone, a panel on a tablet. */
export function SignInFrame(props: Props) {
  const { brand, icon, title, text, error, attempt, children } = props;
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const noticeId = useId();
  const page = useRef<ScrollViewInstance>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: told by its value alone
  useEffect(() => {
    if (error) page.current?.scrollTo({ y: 0 });
  }, [error, attempt]);
  return (
    <AdaptiveSafeAreaView
      edges={['top', 'right', 'bottom', 'left']}
      style={isTablet && styles.behindPanel}
    >
      <KeyboardRoom style={styles.fill}>
        <RefreshableScrollView ref={page} contentContainerStyle={styles.page}>
          <View role="form" style={[styles.form, isTablet && styles.panel]}>
            <View style={styles.head}>
              {brand === 'logo' && (
                <Image
                  aria-hidden
                  source={require('../../../../assets/images/icon.png')}
                  style={styles.logo}
                />
              )}
              {brand && <Text style={styles.name}>{appIdentity.displayName}</Text>}
              {icon}
              {title && (
                <Text role="heading" style={styles.title}>
                  {title}
                </Text>
              )}
              {text && <Text style={styles.text}>{text}</Text>}
            </View>
            {error ? (
              <Text {...spokenAlert} id={noticeId} style={styles.error}>
                {error}
              </Text>
            ) : null}
            <FormNoticeId.Provider value={noticeId}>{children}</FormNoticeId.Provider>
          </View>
        </RefreshableScrollView>
      </KeyboardRoom>
    </AdaptiveSafeAreaView>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fill: { flex: 1 },
    behindPanel: { backgroundColor: colors.surface },
    page: { justifyContent: 'center' },
    form: { gap: spacing.md },
    panel: {
      width: '100%',
      maxWidth: 450,
      alignSelf: 'center',
      padding: spacing.xl,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.background,
    },
    head: { alignItems: 'center', gap: spacing.sm, marginBottom: spacing.sm },
    logo: { width: 80, height: 80, borderRadius: borderRadius.lg },
    name: {
      ...typography.h1,
      fontSize: 32,
      letterSpacing: 2,
      textAlign: 'center',
      color: colors.textAccent,
    },
    title: { ...typography.h2, textAlign: 'center', color: colors.text },
    text: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
    error: { ...typography.body, textAlign: 'center', color: colors.textError },
  }),
);
