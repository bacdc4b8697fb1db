import { apiClient } from '@/server/apiClient';
import { COACH_BOARD_PATH, type CoachBoard } from '../model/readinessBoard';

let underWay: { token: string | null; board: Promise<CoachBoard | null> } | undefined;

/** Several places show the board: those that ask at the same time share the answer, within one sign-in. */
export function loadBoard(): Promise<CoachBoard | null> {
  const token = apiClient.getToken();
  if (underWay?.token === token) return underWay.board;
  const request = { token, board: ask() };
  underWay = request;
  const end = () => {
    if (underWay === request) underWay = undefined;
  };
  request.board.then(end, end);
  return request.board;
}

async function ask(): Promise<CoachBoard | null> {
  const answer = await apiClient.get<{ data?: CoachBoard | null }>(COACH_BOARD_PATH);
  return answer.data ?? null;
}
