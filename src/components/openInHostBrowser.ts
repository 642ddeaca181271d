export { openUrlInHost as openInHostBrowser } from '@/framework/utils/host';
