/** How long a text is, and how long it may be. It is red when there is too much of it. */
export const TextCount = ({ length, most }: { length: number; most: number }) => (
  <div className={`adm-text-area-count ${length > most ? 'color-red' : ''}`}>
    {length}/{most}
  </div>
);
