import IconUser from '@tabler/icons-react-native/IconUser';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { iconCategories, iconComponents } from './athleteIcons';

interface Props {
  visible: boolean;
  currentIconId?: string | null;
  /** Null for no icon. */
  onSelect: (iconId: string | null) => void;
  onClose: () => void;
}

export function AthleteIconPicker({ visible, currentIconId, onSelect, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const [category, setCategory] = useState(iconCategories[0]!);

  const pick = (iconId: string | null) => {
    haptics.light();
    onSelect(iconId);
    onClose();
  };

  return (
    <FormModal
      visible={visible}
      title={t('icons.selectIcon')}
      icon={<IconUser color={colors.textAccent} {...thin} />}
      onClose={onClose}
      hideSave
    >
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        role="tablist"
        style={styles.tabs}
        contentContainerStyle={styles.tabRow}
      >
        {iconCategories.map((tab) => {
          const isActive = tab === category;
          return (
            <Pressable
              key={tab.id}
              role="tab"
              aria-selected={isActive}
              onPress={() => {
                haptics.light();
                setCategory(tab);
              }}
              style={[styles.tab, isActive && styles.tabActive]}
            >
              <Text numberOfLines={1} style={[styles.tabText, isActive && styles.tabTextActive]}>
                {t(tab.labelKey)}
              </Text>
            </Pressable>
          );
        })}
      </ScrollView>
      <View style={styles.grid}>
        <Tile label={t('icons.noIcon')} isSelected={!currentIconId} onPress={() => pick(null)}>
          <CloseIcon size={isTablet ? 32 : 24} color={colors.textSecondary} />
          <Text numberOfLines={2} style={styles.noIcon}>
            {t('icons.noIcon')}
          </Text>
        </Tile>
        {category.icons.map(({ id, icon, labelKey, color = colors.textAccent }) => {
          const Glyph = iconComponents[icon];
          return (
            <Tile
              key={id}
              label={t(labelKey)}
              isSelected={currentIconId === id}
              onPress={() => pick(id)}
            >
              <Glyph size={isTablet ? 36 : 28} color={color} {...thin} />
            </Tile>
          );
        })}
      </View>
    </FormModal>
  );
}

/** The icons take it, though their types don't name it; their `stroke` is a colour. */
const thin: object = { strokeWidth: 1.5 };

function Tile(props: {
  label: string;
  isSelected: boolean;
  onPress: () => void;
  children: ReactNode;
}) {
  const { label, isSelected, onPress, children } = props;
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const side = isTablet ? 88 : 72;
  return (
    <Pressable
      {...spokenChoice(isSelected)}
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        { width: side, height: side },
        isSelected && styles.tileSelected,
        pressed && styles.pressed,
      ]}
    >
      {children}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tabs: { flexGrow: 0, marginBottom: spacing.md },
    tabRow: { gap: spacing.sm },
    tab: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
      // The scroll view cuts off a browser's line around the focus.
      outlineOffset: -3,
    },
    tabActive: { backgroundColor: colors.primary },
    tabText: { ...typography.caption, color: colors.text },
    tabTextActive: { fontWeight: typography.weights.bold, color: colors.textDark },
    grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    tile: {
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xs,
      borderRadius: borderRadius.md,
      borderWidth: 2,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    tileSelected: { borderColor: colors.textAccent, backgroundColor: colors.surfaceLight },
    pressed: { opacity: 0.7 },
    noIcon: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
  }),
);
