/**
 * Draws twelve bars 30 degrees apart round one centre and fades each from 1 to 0 in a one-second
 * loop, with a text below them.
 */
const bars = Array.from({ length: 12 }, (_, index) => index);

/** The picture of the pull-to-refresh indicator: a bright bar travels round once a second. */
export function RefreshSpinner(text: string) {
  // Begin times run from -11/12 s for bar 0 to 0 s for bar 11, so the bars start at graded
  // opacities, 1/12 up to 1, and bar 0 is the next to light up.
  return (
    <svg
      width="40"
      height="35"
      viewBox="0 0 100 100"
      preserveAspectRatio="xMidYMid"
      style={{ transform: 'translateY(-10px)', overflow: 'visible' }}
    >
      <g transform="translate(0 -25)">
        {bars.map(bar => (
          <rect
            key={bar}
            transform={`rotate(${30 * bar} 50 50)`}
            x="47.5"
            y="24"
            width="5"
            height="12"
            rx="4.75"
            ry="2.4"
            fill="var(--closed)"
          >
            <animate
              attributeName="opacity"
              values="1;0"
              dur="1s"
              begin={`${(bar - 11) / 12}s`}
              repeatCount="indefinite"
            />
          </rect>
        ))}
      </g>
      <text x="8" y="80" fontSize="20" fill="var(--text-soft)">
        {text}
      </text>
    </svg>
  );
}
