import './BarChart.css';

export interface Bar {
  label: string;
  /** Nothing is drawn where it is missing. */
  value?: number;
  /** Stands under the value. */
  note?: string;
}

interface BarChartProps {
  title: string;
  /** What the values are counted in. */
  unit: string;
  bars: readonly Bar[];
}

const height = 126;
/** How much of its place a bar takes. */
const share = 0.6;

/** Distances that people count in: 1, 2, 2.5 or 5 with noughts. */
function roundStep(step: number): number {
  const unit = 10 ** Math.floor(Math.log10(step));
  return [1, 2, 2.5, 5, 10].map(times => times * unit).find(round => round >= step)!;
}

/** The lines of the scale, from the smallest value to the largest, with 0 among them. */
function scaleOf(values: readonly number[]): number[] {
  const [low, high] = [Math.min(0, ...values), Math.max(0, ...values)];
  const step = roundStep((high - low) / 4 || 1);
  const first = Math.floor(low / step);
  const last = Math.max(first + 1, Math.ceil(high / step));
  return Array.from({ length: last - first + 1 }, (_, line) =>
    Number(((first + line) * step).toPrecision(12)),
  );
}

/** Upright bars; a loss hangs below the line. Values and notes are texts of the usual size, which can be read out. */
export function BarChart({ title, unit, bars }: BarChartProps) {
  const lines = scaleOf(bars.flatMap(({ value }) => value ?? []));
  const [low, high] = [lines[0], lines[lines.length - 1]];
  const yOf = (value: number) => ((high - value) / (high - low)) * height;
  const place = 100 / bars.length;
  return (
    <section className="card chart">
      <h2 className="title">
        {title} <span className="soft">{unit}</span>
      </h2>
      <div className={low < 0 ? 'plot with-loss' : 'plot'}>
        <svg
          className="axis"
          height={height}
          style={{ width: `${Math.max(...lines.map(line => String(line).length))}ch` }}
          aria-hidden
        >
          {lines.map(line => (
            <text key={line} x="100%" y={yOf(line)} dy="0.35em" textAnchor="end">
              {line}
            </text>
          ))}
        </svg>
        <svg height={height}>
          {lines.map(line => (
            <line key={line} x2="100%" y1={yOf(line)} y2={yOf(line)} />
          ))}
          {bars.map(({ label, value, note }, index) => {
            const middle = `${place * (index + 0.5)}%`;
            const end = yOf(value ?? 0);
            const isLoss = value !== undefined && value < 0;
            return (
              <g key={label} textAnchor="middle">
                {value !== undefined && (
                  <>
                    <rect
                      x={`${place * (index + (1 - share) / 2)}%`}
                      y={Math.min(end, yOf(0))}
                      width={`${place * share}%`}
                      height={Math.abs(end - yOf(0))}
                    />
                    <text x={middle} y={end} dy={isLoss ? '1.1em' : '-1.6em'} fontWeight="600">
                      {value}
                    </text>
                    <text className="axis" x={middle} y={end} dy={isLoss ? '2.2em' : '-0.4em'}>
                      {note}
                    </text>
                  </>
                )}
                <text className="axis" x={middle} y={height} dy={low < 0 ? '3.6em' : '1.4em'}>
                  {label}
                </text>
              </g>
            );
          })}
        </svg>
      </div>
    </section>
  );
}
