import { useState } from 'react';
import { toError } from './toError';

interface LoadingState {
  isLoading: boolean;
  error: Error | null;
  isSuccess: boolean;
}

interface Options {
  onSuccess?: () => void;
  onError?: (error: Error) => void;
}

const idle: LoadingState = { isLoading: false, error: null, isSuccess: false };

/** The state of one asynchronous operation, such as saving a form. */
export function useLoadingState({ onSuccess = () => {}, onError = () => {} }: Options = {}) {
  const [state, setState] = useState(idle);

  /** Gives the operation's result, or nothing after a failure, which is in `error` then. */
  const execute = async <Result>(
    operation: () => Result | Promise<Result>,
  ): Promise<Result | undefined> => {
    setState({ ...idle, isLoading: true });
    try {
      const result = await operation();
      setState({ ...idle, isSuccess: true });
      onSuccess();
      return result;
    } catch (failure) {
      const error = toError(failure);
      setState({ ...idle, error });
      onError(error);
      return undefined;
    }
  };

  return {
    state,
    ...state,
    execute,
    reset: () => setState(idle),
    setError: (error: Error | null) =>
      setState((current) => ({ ...current, error, isLoading: false })),
  };
}
