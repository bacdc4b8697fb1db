import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import {
  ActivityIndicator,
  StyleSheet,
  TextInput,
  type TextInputInstance,
  View,
} from 'react-native';
import { CloseIcon, SearchIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  autoFocus?: boolean;
  /** A spinner takes the place of the button that clears the field. */
  isBusy?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
}

export function SearchBar(props: Props) {
  const { value, onChangeText, placeholder, autoFocus = false, isBusy, onFocus, onBlur } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const input = useRef<TextInputInstance>(null);
  const label = placeholder || t('events.searchAthletes');

  const clear = () => {
    onChangeText('');
    // The button that was pressed is about to go, and the focus with it.
    input.current?.focus();
  };

  return (
    <View accessibilityRole="search">
      <TextInput
        ref={input}
        value={value}
        onChangeText={onChangeText}
        placeholder={label}
        placeholderTextColor={colors.textSecondary}
        aria-label={label}
        accessibilityHint={t('spoken.typeToSearch')}
        autoFocus={autoFocus}
        onFocus={onFocus}
        onBlur={onBlur}
        autoCapitalize="none"
        autoCorrect={false}
        clearButtonMode="never"
        returnKeyType="search"
        style={[styles.input, (value || isBusy) && styles.besideClear]}
      />
      <View aria-hidden style={styles.searchIcon}>
        <SearchIcon size={20} color={colors.textSecondary} />
      </View>
      {isBusy ? (
        <ActivityIndicator size="small" color={colors.textAccent} style={styles.clear} />
      ) : value ? (
        <Pressable
          role="button"
          aria-label={t('common.clear')}
          onPress={clear}
          style={styles.clear}
        >
          <CloseIcon size={16} color={colors.textSecondary} />
        </Pressable>
      ) : null}
    </View>
  );
}

/** As wide as a thumb in a glove needs it. */
const CLEAR_WIDTH = 56;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Fills the whole bar, below its icons, so that a tap anywhere begins to write.
    input: {
      ...typography.body,
      minHeight: 48,
      paddingLeft: 44,
      paddingRight: spacing.sm,
      paddingVertical: 0,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
      color: colors.text,
      backgroundColor: colors.surface,
    },
    besideClear: { paddingRight: CLEAR_WIDTH },
    searchIcon: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      left: spacing.md,
      justifyContent: 'center',
      pointerEvents: 'none',
    },
    clear: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      right: 0,
      width: CLEAR_WIDTH,
      alignItems: 'center',
      justifyContent: 'center',
    },
  }),
);
