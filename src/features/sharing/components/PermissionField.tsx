import { useTranslation } from 'react-i18next';
import { Text, View } from 'react-native';
import type { SharePermission } from '@/shared/records';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { useFieldStyles } from '@/ui/components/fieldStyles';

interface Props {
  permission: SharePermission;
  onChange: (permission: SharePermission) => void;
  /** Says below each choice what it means. */
  isExplained?: boolean;
}

/** What the others may do with an item. */
export function PermissionField({ permission, onChange, isExplained }: Props) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  return (
    <View style={fieldStyles.field}>
      <Text style={fieldStyles.label}>{t('share.permissionLabel')}</Text>
      <ChoiceRow<SharePermission>
        options={[
          {
            key: 'view',
            label: t('share.viewOnly'),
            detail: isExplained ? t('share.viewDescription') : undefined,
          },
          {
            key: 'edit',
            label: t('share.canEdit'),
            detail: isExplained ? t('share.editDescription') : undefined,
          },
        ]}
        selectedKey={permission}
        onSelect={onChange}
      />
    </View>
  );
}
