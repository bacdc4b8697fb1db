import IconMessages from '@tabler/icons-react-native/IconMessages';
import IconWifiOff from '@tabler/icons-react-native/IconWifiOff';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { formatRelativeTime } from '@/shared/dateFormat';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { Pressable } from '@/ui/components/Pressable';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { canDeleteComment, type DiaryComment } from '../model/diaryComment';
import { CommentComposer } from './CommentComposer';
import { useDiaryComments } from './useDiaryComments';

interface Props {
  /** Another one needs a section of its own, with a `key`. */
  entryId: string;
  /** Who made the entry. */
  entryUserId: string | null;
  /** Each change loads the comments anew. */
  refreshKey?: number;
}

/** What athlete and coaches say about an entry. */
export function DiaryCommentsSection({ entryId, entryUserId, refreshKey = 0 }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const userId = useStore((state) => state.user?.id);
  const thread = useDiaryComments(entryId, refreshKey);
  const { comments, isOnline, hasFailed } = thread;
  const title = t('diary.comments.title');
  return (
    <View role="region" aria-label={title}>
      <Card>
        <View style={styles.line}>
          <IconMessages size={20} color={colors.textSecondary} />
          <Text role="heading" aria-level={2} style={styles.title}>
            {comments ? `${title} (${comments.length})` : title}
          </Text>
        </View>
        {!isOnline && (
          <View {...spokenAlert} style={[styles.line, styles.offline]}>
            <IconWifiOff size={18} color={colors.text} />
            <Text style={styles.text}>{t('diary.comments.offline')}</Text>
          </View>
        )}
        {isOnline && !comments && hasFailed && (
          <View style={styles.line}>
            <Text style={styles.text}>{t('diary.comments.loadFailed')}</Text>
            <ActionButton look="choice" label={t('common.retry')} onPress={thread.retry} />
          </View>
        )}
        {isOnline && !comments && !hasFailed && (
          <ActivityIndicator size="small" color={colors.textAccent} />
        )}
        {comments?.length === 0 && <Text style={styles.none}>{t('diary.comments.empty')}</Text>}
        {comments?.map((comment) => (
          <Comment
            key={comment.id}
            comment={comment}
            isBusy={comment.id === thread.deletedId}
            onDelete={
              canDeleteComment(comment, entryUserId, userId)
                ? () => void thread.remove(comment.id)
                : undefined
            }
          />
        ))}
        <CommentComposer
          entryId={entryId}
          isOnline={isOnline}
          isPosting={thread.isPosting}
          onSend={thread.post}
        />
      </Card>
    </View>
  );
}

interface CommentProps {
  comment: DiaryComment;
  isBusy: boolean;
  onDelete?: () => void;
}

function Comment({ comment, isBusy, onDelete }: CommentProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { author_name, created_at, body } = comment;
  return (
    <View style={styles.comment}>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.author}>
          {author_name || t('diary.comments.unknownAuthor')}
        </Text>
        {created_at && <Text style={styles.time}>{formatRelativeTime(created_at)}</Text>}
        {onDelete && (
          <Pressable
            role="button"
            aria-label={t('diary.comments.deleteTitle')}
            aria-busy={isBusy}
            disabled={isBusy}
            onPress={onDelete}
            style={styles.delete}
          >
            {isBusy ? (
              <ActivityIndicator size="small" color={colors.error} />
            ) : (
              <TrashIcon size={18} color={colors.textSecondary} />
            )}
          </Pressable>
        )}
      </View>
      <Text selectable style={styles.body}>
        {body}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    offline: {
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.warning}20`,
    },
    text: { flex: 1, ...typography.caption, color: colors.text },
    none: { ...typography.caption, fontStyle: 'italic', color: colors.textSecondary },
    comment: {
      paddingHorizontal: 12,
      paddingBottom: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    author: {
      flexShrink: 1,
      lineHeight: 44,
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    time: { flexShrink: 0, ...typography.small, color: colors.textSecondary },
    delete: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      marginLeft: 'auto',
      marginRight: -12,
    },
    body: { ...typography.body, color: colors.text },
  }),
);
