import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { CardStrip } from '@/ui/components/CardStrip';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { ListIcon } from '@/ui/icons/areaIcons';
import { ChevronDownIcon, ChevronUpIcon } from '@/ui/icons/arrowIcons';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import type { PlannedSessionType } from '../model/plannedSessionType';
import {
  getCategoryTranslationKey,
  SESSION_TYPE_CATEGORIES,
  type SessionCategory,
  sessionTypeLabel,
} from '../model/sessionTypes';

interface Props {
  visible: boolean;
  selected: PlannedSessionType;
  onSelect: (type: PlannedSessionType) => void;
  onClose: () => void;
}

type Category = (typeof SESSION_TYPE_CATEGORIES)[number];

const categoryEmojis: Record<SessionCategory, string> = {
  endurance: '🏃',
  shooting: '🎯',
  strength: '💪',
  technical: '🎿',
  recovery: '🧘',
  special: '🏆',
};

export function SessionTypePicker({ visible, selected, onSelect, onClose }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      visible={visible}
      hideSave
      title={t('trainingPlans.selectSessionType')}
      icon={<ListIcon color={colors.textAccent} />}
      onClose={onClose}
    >
      {SESSION_TYPE_CATEGORIES.map((category) => (
        <CategoryOfTypes
          key={category.key}
          category={category}
          selected={selected}
          onSelect={(type) => {
            haptics.selection();
            onSelect(type);
            onClose();
          }}
        />
      ))}
    </FormModal>
  );
}

interface CategoryProps extends Pick<Props, 'selected' | 'onSelect'> {
  category: Category;
}

function CategoryOfTypes({ category, selected, onSelect }: CategoryProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isOpen, setIsOpen] = useState(true);
  const { key, color, types } = category;
  const label = t(getCategoryTranslationKey(key));
  const Chevron = isOpen ? ChevronUpIcon : ChevronDownIcon;
  return (
    <View style={styles.category}>
      <Pressable
        role="button"
        aria-label={label}
        aria-expanded={isOpen}
        onPress={() => {
          haptics.light();
          setIsOpen(!isOpen);
        }}
        style={styles.header}
      >
        {types.includes(selected) && <CardStrip color={color} />}
        <Text style={styles.emoji}>{categoryEmojis[key]}</Text>
        <Text style={styles.name}>{label}</Text>
        <Text style={styles.count}>{types.length}</Text>
        <Chevron size={16} color={colors.textSecondary} />
      </Pressable>
      {isOpen &&
        types.map((type) => {
          const isSelected = type === selected;
          return (
            <Pressable
              key={type}
              {...spokenChoice(isSelected)}
              onPress={() => onSelect(type)}
              style={[styles.type, isSelected && { borderColor: color }]}
            >
              <View style={[styles.icon, { backgroundColor: `${color}20` }]}>
                <SessionTypeIcon type={type} color={color} />
              </View>
              <Text style={[styles.typeName, isSelected && styles.selected]}>
                {sessionTypeLabel(t, type)}
              </Text>
              {isSelected && (
                <View style={[styles.check, { backgroundColor: color }]}>
                  <CheckIcon size={14} color={getContrastTextColor(color)} />
                </View>
              )}
            </Pressable>
          );
        })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    category: { gap: spacing.xs, marginBottom: spacing.md },
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 48,
      paddingRight: spacing.sm,
      paddingLeft: 12,
      overflow: 'hidden',
      borderRadius: borderRadius.sm,
    },
    emoji: { fontSize: 20 },
    name: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    count: { ...typography.caption, color: colors.textSecondary },
    type: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 56,
      paddingHorizontal: spacing.sm,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 36,
      height: 36,
      borderRadius: borderRadius.full,
    },
    typeName: { flex: 1, ...typography.body, color: colors.text },
    selected: { fontWeight: typography.weights.bold },
    check: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 24,
      height: 24,
      borderRadius: borderRadius.full,
    },
  }),
);
