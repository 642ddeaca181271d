/*
 * Keeps the searched words in localStorage; each change reads the list afresh and returns the new
 * one.
 */
import { keepIfRoom } from '@/framework/utils/storage';

const place = 'CustomerSelectHistory';

export interface SearchHistoryEntry {
  key: string;
}

function store(history: SearchHistoryEntry[]): SearchHistoryEntry[] {
  keepIfRoom(localStorage, place, JSON.stringify(history));
  return history;
}

/** The words that customers were searched with, oldest first. One that can't be read begins anew. */
export function readHistory(): SearchHistoryEntry[] {
  try {
    const held: unknown = JSON.parse(localStorage.getItem(place) ?? '[]');
    // Entries without a text key are dropped, null among them.
    return Array.isArray(held) ? held.filter(entry => typeof entry?.key === 'string') : [];
  } catch {
    return [];
  }
}

export function addWord(key: string): SearchHistoryEntry[] {
  const history = readHistory();
  // A known word keeps its place, and nothing is written.
  return history.some(entry => entry.key === key) ? history : store([...history, { key }]);
}

export const removeWord = (key: string): SearchHistoryEntry[] =>
  store(readHistory().filter(entry => entry.key !== key));
