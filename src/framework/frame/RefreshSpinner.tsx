const bars = Array.from({ length: 12 }, (_, index) => index);

/** The picture of the pull-to-refresh indicator, over its text: a bright bar travels round once a second. */
export function RefreshSpinner(text: string) {
  return (
    <div className="refresh-spinner soft">
      <svg width="24" height="24" viewBox="22 22 56 56" fill="var(--closed)">
        {bars.map(bar => (
          <rect
            key={bar}
            transform={`rotate(${30 * bar} 50 50)`}
            opacity={(bar + 1) / bars.length}
            x="47.5"
            y="24"
            width="5"
            height="12"
            rx="4.75"
            ry="2.4"
          />
        ))}
      </svg>
      {text}
    </div>
  );
}
