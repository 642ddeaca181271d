// No page uses this.
import { userUnitService } from '@/api/account/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';

/** The units that the person who is signed in belongs to. */
export const mycompany = defineModel<{ units?: unknown[] }>('mycompany')({
  getUserUnits: load('units', userUnitService.getUserUnits),
});
