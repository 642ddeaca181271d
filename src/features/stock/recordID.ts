import type { Saved } from '@/api/stock/services';
import type { Id } from '@/framework/http/HttpService';

/** What files are bound to. */
export const recordID = (saved: Saved): Id => (typeof saved === 'object' ? saved.ID : saved);
