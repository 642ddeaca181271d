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

const width = 334;
const height = 196;
const left = 46;
const top = 44;
const bottom = 170;
const barWidth = 52;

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

/** Upright bars; a loss hangs below the line. Values and notes are texts, which can be read out. */
export function BarChart({ title, unit, bars }: BarChartProps) {
  const lines = scaleOf(bars.flatMap(({ value }) => value ?? []));
  const [low, high] = [lines[0], lines[lines.length - 1]];
  const hasLoss = low < 0;
  const floor = hasLoss ? bottom - 26 : bottom;
  const yOf = (value: number) => floor - ((value - low) / (high - low)) * (floor - top);
  const place = (width - left) / (bars.length || 1);
  return (
    <section className="card chart">
      <h2 className="title">
        {title} <span className="soft">{unit}</span>
      </h2>
      <svg viewBox={`0 0 ${width} ${height}`}>
        <g aria-hidden>
          {lines.map(line => (
            <g key={line}>
              <line x1={left} x2={width} y1={yOf(line)} y2={yOf(line)} />
              <text className="axis" x={left - 8} y={yOf(line) + 5} textAnchor="end">
                {line}
              </text>
            </g>
          ))}
        </g>
        {bars.map(({ label, value, note }, index) => {
          const middle = left + place * (index + 0.5);
          const end = yOf(value ?? 0);
          const textAt = value !== undefined && value < 0 ? end + 16 : end - 22;
          return (
            <g key={label} textAnchor="middle">
              {value !== undefined && (
                <>
                  <rect
                    x={middle - barWidth / 2}
                    y={Math.min(end, yOf(0))}
                    width={barWidth}
                    height={Math.abs(end - yOf(0))}
                  />
                  <text x={middle} y={textAt} fontWeight="600">
                    {value}
                  </text>
                  <text className="axis" x={middle} y={textAt + 16}>
                    {note}
                  </text>
                </>
              )}
              <text className="axis" x={middle} y={height - 6}>
                {label}
              </text>
            </g>
          );
        })}
      </svg>
    </section>
  );
}
