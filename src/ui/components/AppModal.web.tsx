import { type CSSProperties, type SyntheticEvent, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { coverLastPress } from '@/platform/coverLastPress';
import { useBackAction } from '@/ui/hooks/useBackAction';
import type { AppModalProps } from './AppModal.types';
import { AppModalSurface } from './AppModalSurface';

/**
 * Everything that opens above the screens: forms, sheets and dialogs. The latest is on top.
 * The browser's own dialog keeps the rest of the page out of reach and gives the focus back.
 */
export function AppModal({ visible, ...modal }: AppModalProps) {
  return visible ? createPortal(<OpenModal {...modal} />, document.body) : null;
}

function OpenModal(props: Omit<AppModalProps, 'visible'>) {
  const { onClose, ignoresTapsOutside, placement = 'full', label, testID, children } = props;
  const dialog = useRef<HTMLDialogElement>(null);
  const [isOpen, setIsOpen] = useState(false);

  // The children come once the dialog is open: a field with `autoFocus` can't take the focus
  // before, and the dialog remembers who had it.
  useLayoutEffect(() => {
    const element = dialog.current!;
    element.showModal();
    setIsOpen(true);
    coverLastPress();
    return () => {
      element.close();
      coverLastPress();
    };
  }, []);

  useBackAction(() => {
    onClose?.();
    return true;
  });

  // A phone's back gesture. The same events come up from file fields and from modals inside.
  const isOwn = (event: SyntheticEvent) => event.target === event.currentTarget;
  const holdAndAsk = (event: SyntheticEvent) => {
    if (!isOwn(event)) return;
    event.preventDefault();
    onClose?.();
  };
  // The browser lets a page hold the gesture only once; after that it closes the dialog itself.
  const openAgainAndAsk = (event: SyntheticEvent<HTMLDialogElement>) => {
    if (!isOwn(event) || !event.currentTarget.isConnected) return;
    event.currentTarget.showModal();
    onClose?.();
  };

  return (
    <dialog
      ref={dialog}
      aria-label={label}
      aria-describedby={props.messageId}
      data-testid={testID}
      onCancel={holdAndAsk}
      onClose={openAgainAndAsk}
      style={dialogStyle}
    >
      {isOpen && (
        <View style={[styles.fill, placement === 'center' ? styles.fadeIn : styles.slideIn]}>
          <AppModalSurface
            placement={placement}
            onPressOutside={ignoresTapsOutside ? undefined : onClose}
          >
            {children}
          </AppModalSurface>
        </View>
      )}
    </dialog>
  );
}

const dialogStyle: CSSProperties = {
  position: 'fixed',
  inset: 0,
  display: 'flex',
  width: '100%',
  height: '100%',
  maxWidth: 'none',
  maxHeight: 'none',
  margin: 0,
  padding: 0,
  border: 'none',
  outline: 'none',
  // A field that takes the focus while the form still slides in would scroll a hidden overflow.
  overflow: 'clip',
  background: 'transparent',
};

const slideIn: object = {
  animationDuration: '250ms',
  animationTimingFunction: 'cubic-bezier(0.2, 0.6, 0.35, 1)',
  animationKeyframes: { from: { transform: 'translateY(100%)' }, to: { transform: 'none' } },
};
const fadeIn: object = {
  animationDuration: '150ms',
  animationKeyframes: { from: { opacity: 0 }, to: { opacity: 1 } },
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  slideIn: slideIn as ViewStyle,
  fadeIn: fadeIn as ViewStyle,
});
