import {
  createContext,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
  useCallback,
  useContext,
  useEffect,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { logger } from '@/shared/logger';
import { FADE_MS, type Toast, type ToastType, ToastView } from './ToastView';

type ShowToast = (type: ToastType, message: string, durationMs?: number) => void;

interface ToastLayers {
  toast: Toast | null;
  /** The open modals that can draw the toast, the latest last. */
  modals: readonly string[];
  setModals: Dispatch<SetStateAction<readonly string[]>>;
}

const ToastContext = createContext<{ showToast: ShowToast } | null>(null);
const ToastLayersContext = createContext<ToastLayers | null>(null);

/** Shows one toast at a time, above all screens; a new one takes the place of the one before. */
export function ToastProvider({ children }: { children: ReactNode }) {
  const [toast, setToast] = useState<Toast | null>(null);
  const [modals, setModals] = useState<readonly string[]>([]);
  const lastId = useRef(0);

  const showToast = useCallback<ShowToast>((type, message, durationMs = 3000) => {
    lastId.current += 1;
    setToast({ id: `toast-${lastId.current}`, type, message, durationMs, isLeaving: false });
  }, []);

  // Each toast has its own timers: they end with it, also when another one replaces it.
  useEffect(() => {
    if (!toast) return;
    const timer = toast.isLeaving
      ? setTimeout(() => setToast(null), FADE_MS)
      : setTimeout(() => setToast({ ...toast, isLeaving: true }), toast.durationMs);
    return () => clearTimeout(timer);
  }, [toast]);

  const value = useMemo(() => ({ showToast }), [showToast]);
  const layers = useMemo(() => ({ toast, modals, setModals }), [toast, modals]);
  return (
    <ToastContext.Provider value={value}>
      <ToastLayersContext.Provider value={layers}>
        {children}
        {toast && modals.length === 0 && <ToastView key={toast.id} toast={toast} />}
      </ToastLayersContext.Provider>
    </ToastContext.Provider>
  );
}

/** Draws the toast inside an open modal, which covers the app's root and all that lies there. */
export function ToastLayer() {
  const id = useId();
  const layers = useContext(ToastLayersContext);
  const setModals = layers?.setModals;
  useLayoutEffect(() => {
    setModals?.((open) => [...open, id]);
    return () => setModals?.((open) => open.filter((other) => other !== id));
  }, [id, setModals]);
  if (!layers?.toast || layers.modals.at(-1) !== id) return null;
  return <ToastView key={layers.toast.id} toast={layers.toast} />;
}

export function useToast() {
  const value = useContext(ToastContext);
  if (!value) throw new Error('useToast must be used within a ToastProvider');
  return value;
}

/** For code that also runs where nothing can show a toast. */
export function useOptionalToast() {
  return useContext(ToastContext) ?? withoutProvider;
}

const withoutProvider: { showToast: ShowToast } = {
  showToast: (_type, message) =>
    logger.warn('[Toast] No ToastProvider mounted; message dropped:', message),
};
