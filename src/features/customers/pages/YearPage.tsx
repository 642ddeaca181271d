/*
 * Gives pages with yearly figures a row of year buttons and the loading that goes with it.
 * Mounting loads the current choice, a button stores another year and loads that, and subclasses
 * say in load what to request.
 */
import type { ReactNode } from 'react';
import type { YearState } from '../models/indicators';
import { CustomerPage } from './CustomerPage';
import './YearPage.css';

/**
 * In 2025 the buttons run from 2025 down to 2016.
 */
const count = 10;

/** Figures about a customer, year by year. */
export abstract class YearPage<S extends YearState> extends CustomerPage<S> {
  /** The year can be changed while one is loading. */
  override showloading = false;
  private readonly thisYear = new Date().getFullYear();

  /** Asks for the figures of one year. */
  abstract load(year: number): void;

  override componentDidMount(): void {
    this.load(this.year);
  }

  /**
   * Until a year is chosen, yearMonth is unset and the present year counts.
   */
  private get year(): number {
    return this.getState('yearMonth') ?? this.thisYear;
  }

  private choose(yearMonth: number): void {
    // Marks the button at once; load gets the year as an argument and need not wait for the state.
    this.inputAt({ yearMonth });
    this.load(yearMonth);
  }

  override renderHeadBody(): ReactNode {
    return (
      <nav className="years">
        <span>年份:</span>
        {Array.from({ length: count }, (_, back) => this.thisYear - back).map(year => (
          <button
            key={year}
            type="button"
            className={year === this.year ? 'active' : undefined}
            aria-pressed={year === this.year}
            onClick={() => this.choose(year)}
          >
            {year}
          </button>
        ))}
      </nav>
    );
  }
}
