import IconSend from '@tabler/icons-react-native/IconSend';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { FormField } from '@/ui/components/FormField';
import { Pressable } from '@/ui/components/Pressable';
import { useDraft } from '@/ui/hooks/useDraft';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { MAX_COMMENT_LENGTH } from '../model/diaryComment';

/** The counter shows when no more than so many characters are left. */
const FEW_LEFT = 200;

interface Props {
  entryId: string;
  isOnline: boolean;
  isPosting: boolean;
  /** Tells whether it was sent: only then the text goes. */
  onSend: (text: string) => Promise<boolean>;
}

export function CommentComposer({ entryId, isOnline, isPosting, onSend }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [text, setText] = useState('');
  useDraft({
    place: { form: 'comment', athleteId: entryId, date: '' },
    content: text ? { text } : null,
    restore: (draft) => setText(draft.text),
  });
  const canWrite = isOnline && !isPosting;
  const canSend = canWrite && text.trim() !== '';
  const send = async () => {
    if (await onSend(text.trim())) setText('');
  };
  return (
    <View>
      <View style={styles.line}>
        <View style={styles.field}>
          <FormField
            multiline
            value={text}
            onChangeText={setText}
            editable={canWrite}
            maxLength={MAX_COMMENT_LENGTH}
            placeholder={t('diary.comments.placeholder')}
            aria-label={t('diary.comments.placeholder')}
            style={[styles.input, growing]}
          />
        </View>
        <Pressable
          role="button"
          aria-label={t('diary.comments.send')}
          aria-busy={isPosting}
          disabled={!canSend}
          onPress={send}
          style={[styles.send, !canSend && styles.off]}
        >
          {isPosting ? (
            <ActivityIndicator size="small" color={colors.textDark} />
          ) : (
            <IconSend size={20} color={colors.textDark} />
          )}
        </Pressable>
      </View>
      {text.length > MAX_COMMENT_LENGTH - FEW_LEFT && (
        <Text style={styles.counter}>{`${text.length}/${MAX_COMMENT_LENGTH}`}</Text>
      )}
    </View>
  );
}

/** Android's fields grow with their text by themselves; a browser's are told to. */
const growing = { fieldSizing: 'content' } as TextStyle;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'flex-end', gap: spacing.sm },
    field: { flex: 1 },
    input: { minHeight: 44, maxHeight: 120, paddingVertical: 10 },
    send: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    off: { opacity: 0.4 },
    counter: { textAlign: 'right', ...typography.small, color: colors.textSecondary },
  }),
);
