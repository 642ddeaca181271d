/**
 * The server writes fields that are not set as null; for the client they are absent, and nothing needs to know both.
 * An empty text, an empty list, 0 and false keep their meaning. Lists go without them, but for figures, whose place
 * says what they count. Changes the answer itself.
 */
export function withoutNulls(answer: unknown): unknown {
  if (answer === null) return undefined;
  if (Array.isArray(answer)) {
    const isFigures = answer.some(entry => typeof entry === 'number');
    return answer.filter(entry => isFigures || entry !== null).map(withoutNulls);
  }
  if (typeof answer === 'object') {
    const record = answer as Record<string, unknown>;
    for (const [name, value] of Object.entries(record)) {
      if (value === null) delete record[name];
      else if (typeof value === 'object') record[name] = withoutNulls(value);
    }
  }
  return answer;
}
