import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { useIsLasting } from '../hooks/useIsLasting';
import { EmptyState } from './EmptyState';
import { HeaderButton } from './HeaderButton';
import { ScreenFrame } from './ScreenFrame';

interface Props {
  title: string;
  subtitle?: string;
  /** What `useRecordForm` gives. */
  form: { isReady: boolean; isSaving: boolean; save: () => void; close: () => void };
  /** When the record isn't on the device. */
  notFoundText?: string;
  /** Before the save button. */
  actions?: ReactNode;
  /** While there is nothing to save. */
  hidesSave?: boolean;
  /** Of the save button. */
  testID?: string;
  /** False for a long form that lies in a list of its own. */
  scrolls?: boolean;
  children: ReactNode;
}

/** A screen with a record's form. */
export function FormScreen(props: Props) {
  const { title, subtitle, form, notFoundText, actions, testID, children } = props;
  const { hidesSave = false, scrolls = true } = props;
  const { t } = useTranslation();
  const { isReady, isSaving, save, close } = form;
  const isSlow = useIsLasting(isSaving);
  return (
    <ScreenFrame
      scrolls={scrolls}
      title={title}
      subtitle={isSlow ? t('common.saving') : subtitle}
      onBack={close}
      actions={
        isReady && (
          <>
            {actions}
            {!hidesSave && (
              <HeaderButton
                Icon={CheckIcon}
                label={t('common.save')}
                isBusy={isSaving}
                onPress={save}
                testID={testID}
              />
            )}
          </>
        )
      }
    >
      {isReady ? children : <EmptyState title={notFoundText ?? t('common.dataNotFound')} />}
    </ScreenFrame>
  );
}
