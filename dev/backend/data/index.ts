import { type Person, people } from './people.ts';

/** What the firm of the samples has. It changes as the client works with it. */
export interface SampleData {
  people: Person[];
}

export const sampleData = (): SampleData => ({
  people: people(),
});
