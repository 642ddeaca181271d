/*
 * Draws the card of unit prices of a contract as a column of steps. PriceSteps chooses their
 * source by contract type: a sale takes the units that are handed in separately, and other types
 * walk through the periods of their subjects. A business contract adds a step for each sales rate.
 * Amounts may arrive as texts, so the code reads them as numbers before it decides whether a
 * period is free or a line is shown.
 */
import type { ReactNode } from 'react';
import {
  CalculationMode,
  type ContractDetail,
  type ContractPeriod,
  type ContractSalesRate,
  ContractType,
  calculationModeTag,
  type DayPriceType,
  priceUnitText,
} from '@/api/contracts/records';
import { Term } from '@/components/Fact';
import { formatAmount, readAmount } from '@/shared/money';
import type { SaleContractUnit } from '../models/contractDetail';
import { roomsOfPeriod } from '../roomNames';

interface StepProps {
  tag?: string;
  title: string;
  children?: ReactNode;
}

const Step = ({ tag, title, children }: StepProps) => (
  <div className="step">
    <p>
      {tag && <span className="state-style orderstatus7">{tag}</span>} {title}
    </p>
    {children}
  </div>
);

const amount = (value?: number) => formatAmount(value, false);

interface PriceProps {
  price: number;
  unit?: DayPriceType;
  type: ContractType;
}

/**
 * The unit is compared with undefined, so that a unit whose value is 0 still prints its text.
 */
const Price = ({ price, unit, type }: PriceProps) => (
  <span className="price">
    <b>{amount(price)}</b>
    {unit !== undefined && `  ${priceUnitText(unit, type)}`}
  </span>
);

/** A period without a price is free, unless the rent comes out of the sales. */
function periodPrice({ Period }: ContractPeriod, type: ContractType): ReactNode {
  // Periods calls this only for entries that have a Period, which the assertion relies on.
  const { DayPrice, DayPriceType: unit, SubjectName } = Period!;
  // Read as a number first: '3.20' becomes 3.2 and is shown, '0.00' becomes 0 and falls through to
  // the cases below.
  const price = readAmount(DayPrice);
  if (price) return <Price price={price} unit={unit} type={type} />;
  // Tested after the price, so a 流水租金 period that does have one still shows it.
  if (type === ContractType.BUSINESS && SubjectName === '流水租金') return null;
  return (
    <span className="price">
      <b>免租期</b>
    </span>
  );
}

function Periods({ Contract: { ContractType: type }, Subjects = [], RoomOccupys }: ContractDetail) {
  // The index starts again at 0 in each subject, so the key needs the position of the subject too
  // to stay unique in the flattened list.
  return Subjects.flatMap(({ Subject, Periods = [] }, subject) =>
    Periods.map(
      (period, index) =>
        period.Period && (
          <Step
            key={`${subject} ${index}`}
            tag={Subject?.SubjectName}
            title={period.RoomFullName || roomsOfPeriod(period, RoomOccupys)}
          >
            <div className="fact">
              <Term start={period.Period.StartDate} end={period.Period.EndDate} />
              {periodPrice(period, type)}
            </div>
          </Step>
        ),
    ),
  );
}

/**
 * Only an undefined price is left out. A price of 0 is still drawn as a price and does not turn
 * into 免租期.
 */
const SaleUnit = ({ subject, roomFullName, contractReceivable: price }: SaleContractUnit) => (
  <Step tag={subject?.SubjectName} title={roomFullName}>
    {price?.DayPrice !== undefined && (
      <div className="fact">
        <Price price={price.DayPrice} unit={price.DayPriceType} type={ContractType.SALESCONTRACT} />
      </div>
    )}
  </Step>
);

/**
 * The guaranteed sales and the deposit come from the contract and not from the rate, so the step
 * of each rate repeats them.
 */
function SalesRate({ rate, contract }: { rate: ContractSalesRate; contract: ContractDetail['Contract'] }) {
  const { CalculationMode: mode, SalesAmount, RentDepositAmount } = contract;
  // A contract without a mode shows no range, and neither does one with RoyaltyRent.
  const hasRange = !!mode && mode !== CalculationMode.RoyaltyRent;
  // A rate of 8 for 餐饮 is titled 餐饮（扣率：8%）. Without a product name only the part in brackets
  // remains.
  return (
    <Step
      tag={calculationModeTag(mode)}
      title={`${rate.ProductName ?? ''}（扣率：${rate.DeductionRate ?? ''}%）`}
    >
      {hasRange && (
        <p>
          销售额区间: {amount(rate.MinSalesAmount)} ~ {amount(rate.MaxSalesAmount)} 元
        </p>
      )}
      {!!readAmount(SalesAmount) && <p>保底销售额: {SalesAmount} 元</p>}
      {!!readAmount(RentDepositAmount) && <p>租赁保证金: {RentDepositAmount} 元</p>}
    </Step>
  );
}

interface PriceStepsProps {
  detail: ContractDetail;
  /**
   * Read for sales contracts only.
   */
  units?: readonly SaleContractUnit[];
}

/** What is paid for which rooms, and from when until when. */
export function PriceSteps({ detail, units = [] }: PriceStepsProps) {
  const { Contract: contract, Subjects = [], ContractSalesRates = [] } = detail;
  // This comes before the choice by type, so a sale with units but no subjects shows no card
  // either.
  if (!Subjects.length) return null;
  return (
    <section className="card">
      <h2 className="title">费用项目单价设置</h2>
      {contract.ContractType === ContractType.SALESCONTRACT ? (
        units.map((unit, index) => <SaleUnit key={index} {...unit} />)
      ) : (
        <Periods {...detail} />
      )}
      {contract.ContractType === ContractType.BUSINESS &&
        ContractSalesRates.map((rate, index) => <SalesRate key={index} rate={rate} contract={contract} />)}
    </section>
  );
}
