/*
 * Keeps one optional flag in a model without effects of its own.
 */
import { defineModel } from '@/framework/defineModel';
import { AccountNamespace } from '../namespaces';

export interface GestureState {
  checked?: boolean;
}

export const gestures = defineModel<GestureState>(AccountNamespace.gestures)({});
