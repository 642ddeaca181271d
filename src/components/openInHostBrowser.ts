// No page uses this; addresses open with `openWindow`.
export { openUrlInHost as openInHostBrowser } from '@/framework/utils/host';
