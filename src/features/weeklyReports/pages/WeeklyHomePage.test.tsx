/*
 * Mounts the month page for a user who is no manager, with undefined as the answer to HTTP reads,
 * and polls for the text, because the page fills in asynchronously.
 */
import { expect, test, vi } from 'vitest';
import { rentalProjectService } from '@/api/projects/services';
import { weeklyReportService } from '@/api/projects/weeklyServices';
import { mount } from '../../../../tests/mount';
import { Page } from './WeeklyHomePage';

test('a month without reports says so', async () => {
  vi.spyOn(rentalProjectService, 'isMerchantsManager').mockResolvedValue(false);
  vi.spyOn(rentalProjectService, 'getRentalProjectConfig').mockResolvedValue({ weeklyType: '1' });
  vi.spyOn(weeklyReportService, 'httpGet').mockResolvedValue(undefined);
  const { host } = await mount(<Page />);
  await expect.poll(() => host.textContent).toContain('暂无数据');
});
