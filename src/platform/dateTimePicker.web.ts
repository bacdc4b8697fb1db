import { create } from 'zustand';
import type { AskForDateTime, DateTimeQuestion } from './dateTimePicker.types';

export interface OpenQuestion extends DateTimeQuestion {
  id: number;
  answer: (date: Date | null) => void;
}

/** A browser has no such dialog that a page could open. `DatePickerHost` draws one for this. */
export const useDateTimeQuestion = create<OpenQuestion | null>(() => null);

let lastId = 0;

export const askForDateTime: AskForDateTime = (question) =>
  new Promise((resolve) => {
    useDateTimeQuestion.getState()?.answer(null);
    lastId += 1;
    const answer = (date: Date | null) => {
      useDateTimeQuestion.setState(null, true);
      resolve(date);
    };
    useDateTimeQuestion.setState({ ...question, id: lastId, answer }, true);
  });
