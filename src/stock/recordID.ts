import type { Id } from '@/framework/http/HttpService';

/** Some controllers answer the ID of what was saved, others the whole record. */
export const recordID = (answer: Id | { ID: Id }): Id => (typeof answer === 'object' ? answer.ID : answer);
