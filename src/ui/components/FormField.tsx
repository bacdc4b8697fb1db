import IconEye from '@tabler/icons-react-native/IconEye';
import IconEyeOff from '@tabler/icons-react-native/IconEyeOff';
import { type Ref, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputInstance,
  type TextInputProps,
  type TextStyle,
  View,
} from 'react-native';
import { useSpokenField } from '@/ui/spokenField';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { useFieldStyles } from './fieldStyles';
import { Pressable } from './Pressable';

interface Props extends Omit<TextInputProps, 'style'> {
  ref?: Ref<TextInputInstance>;
  label?: string;
  error?: string;
  /** Where the reason is told elsewhere. */
  isWrong?: boolean;
  /** Gives way to the error. */
  hint?: string;
  /** The hint says what is probably mistyped. */
  isDoubtful?: boolean;
  required?: boolean;
  /** Stands beside a number. */
  unit?: string;
  /** Hides the characters, and offers to show them. */
  isPassword?: boolean;
  isEmail?: boolean;
  style?: StyleProp<TextStyle>;
}

/** A text field with its label, and with what is wrong in it. */
export function FormField(props: Props) {
  const { label, error, hint, isWrong = Boolean(error), style, unit, ...input } = props;
  const {
    required = false,
    isPassword = false,
    isEmail = false,
    isDoubtful,
    ...inputProps
  } = input;
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const [isVisible, setIsVisible] = useState(false);
  const { spoken, noteId } = useSpokenField({ isRequired: required, isWrong, note: error || hint });
  const Eye = isVisible ? IconEye : IconEyeOff;
  return (
    <View style={fieldStyles.field}>
      {label && (
        <Text aria-hidden style={fieldStyles.label}>
          {label}
          {required && <Text style={styles.star}> *</Text>}
        </Text>
      )}
      <View style={unit ? styles.withUnit : undefined}>
        <TextInput
          aria-label={label && unit ? `${label}, ${unit}` : label}
          {...spoken}
          placeholderTextColor={colors.textSecondary}
          secureTextEntry={isPassword && !isVisible}
          // Shown, a password is a text like any other, and some browsers send those to be checked.
          {...((isPassword || isEmail) && plainTyping)}
          {...(isEmail && emailTyping)}
          {...inputProps}
          style={[
            fieldStyles.input,
            inputProps.multiline && styles.tall,
            unit ? styles.besideUnit : null,
            isPassword && styles.besideEye,
            isWrong && styles.wrong,
            style,
          ]}
        />
        {unit && (
          <Text aria-hidden style={styles.unit}>
            {unit}
          </Text>
        )}
        {isPassword && (
          <Pressable
            role="button"
            aria-label={t(isVisible ? 'spoken.hidePassword' : 'spoken.showPassword')}
            accessibilityHint={t(isVisible ? 'spoken.hidePasswordHint' : 'spoken.showPasswordHint')}
            onPress={() => setIsVisible(!isVisible)}
            style={styles.eye}
          >
            <Eye size={20} color={colors.textSecondary} />
          </Pressable>
        )}
      </View>
      {error ? (
        <Text {...spokenAlert} id={noteId} style={styles.error}>
          {error}
        </Text>
      ) : (
        hint && (
          <Text id={noteId} style={[styles.hint, isDoubtful && styles.doubt]}>
            {hint}
          </Text>
        )
      )}
    </View>
  );
}

const plainTyping = { autoCapitalize: 'none', autoCorrect: false, spellCheck: false } as const;
const emailTyping = { inputMode: 'email', autoComplete: 'email' } as const;

/** For times and durations. */
export const clockTyping = {
  keyboardType: 'numbers-and-punctuation',
  autoCapitalize: 'none',
  autoCorrect: false,
} as const;

const EYE_WIDTH = 48;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tall: { minHeight: 120, paddingVertical: spacing.md, textAlignVertical: 'top' },
    withUnit: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    // A browser's field would otherwise be as wide as twenty letters.
    besideUnit: { flex: 1, minWidth: 0 },
    unit: { ...typography.body, color: colors.textSecondary },
    besideEye: { paddingRight: EYE_WIDTH },
    wrong: { borderColor: colors.error },
    eye: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      right: 0,
      alignItems: 'center',
      justifyContent: 'center',
      width: EYE_WIDTH,
    },
    star: { color: colors.textError },
    error: { ...typography.small, color: colors.textError },
    hint: { ...typography.small, color: colors.textSecondary },
    doubt: { color: colors.textWarning },
  }),
);
