/*
 * Mounts the customer list with faked services and checks the tabs that its head builds from the
 * tag counts.
 */
import { expect, test, vi } from 'vitest';
import { companyService } from '@/api/customers/services';
import { tagService } from '@/api/shared/services';
import { mount } from '../../../../tests/mount';
import { Page as CustomerListPage } from './CustomerListPage';

test('customers without a mark are counted, but have no tab of their own', async () => {
  const counts = [{ Count: 12 }, { TagName: '规上企业', TagValue: '2', Count: 5 }];
  vi.spyOn(tagService, 'httpGet').mockResolvedValue({});
  vi.spyOn(companyService, 'httpGet').mockImplementation(
    async (action): Promise<any> => (action === 'GetCompanyTagsStatistics' ? counts : undefined),
  );
  const { find } = await mount(<CustomerListPage />);
  // The row of 12 has no TagName and gives no tab. The other gives its count, 5, and its name
  // without 企业.
  await expect.poll(() => find('.stages')?.textContent).toBe('5规上');
});
