import { type CatalogDTO, type Order, OrderSource } from '@/api/workorder/records';

/** Who receives the request of somebody without an account. */
export const defaultApprovers = [{ ID: 1, Name: 'System' }];

/** What every new order says, whatever it is about. The customer is the user's company, unless the page names another. */
export const newOrder = ({ ID, CatalogName }: CatalogDTO['Catalog']): Partial<Order> => ({
  CatalogueID: ID,
  CatalogueName: CatalogName,
  CustomerID: localStorage.getItem('CompanyID') ?? undefined,
  CustomerName: localStorage.getItem('CompanyName') ?? undefined,
  Sources: 'App',
  SourcesValue: OrderSource.App,
  ParkID: sessionStorage.getItem('parkID'),
  ParkName: sessionStorage.getItem('parkName'),
});
