import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/ui/components/Card';
import { Pressable } from '@/ui/components/Pressable';
import { EditIcon, TrashIcon } from '@/ui/icons/actionIcons';
import { ChevronDownIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { ZeroingGroup } from '../model/zeroingBoard';
import { askToDeleteBoard } from './boardCommands';
import { ZeroingGrid } from './ZeroingGrid';
import type { ZeroingTile } from './zeroingTiles';

interface Props {
  board: ZeroingGroup;
  onPress: (tile: ZeroingTile) => void;
  /** Both left out for whoever may only look. */
  onEdit?: () => void;
  onAssign?: (tile: ZeroingTile) => void;
}

/** One of an event's boards, which folds away below its name. */
export function ZeroingBoard({ board, onPress, onEdit, onAssign }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isOpen, setIsOpen] = useState(true);
  const Chevron = isOpen ? ChevronDownIcon : ChevronRightIcon;
  const { name, rows, columns } = board;
  return (
    <Card>
      <View style={styles.header}>
        <Pressable
          role="button"
          aria-label={name}
          aria-expanded={isOpen}
          onPress={() => setIsOpen(!isOpen)}
          style={styles.title}
        >
          <Chevron size={18} color={colors.textSecondary} />
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.dimensions}>{`${rows}×${columns}`}</Text>
        </Pressable>
        {onEdit && (
          <>
            <Pressable
              role="button"
              aria-label={`${t('common.edit')} ${name}`}
              onPress={onEdit}
              style={styles.action}
            >
              <EditIcon size={20} color={colors.textAccent} />
            </Pressable>
            <Pressable
              role="button"
              aria-label={`${t('common.delete')} ${name}`}
              onPress={() => void askToDeleteBoard(board)}
              style={styles.action}
            >
              <TrashIcon size={20} color={colors.error} />
            </Pressable>
          </>
        )}
      </View>
      {isOpen && <ZeroingGrid board={board} onPress={onPress} onAssign={onAssign} />}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', marginVertical: -spacing.sm },
    title: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 48 },
    name: {
      flexShrink: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    dimensions: { ...typography.caption, color: colors.textSecondary },
    action: { alignItems: 'center', justifyContent: 'center', width: 44, height: 48 },
  }),
);
