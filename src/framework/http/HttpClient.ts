import { authProvider } from './authProvider';

export interface RequestOptions extends Omit<RequestInit, 'headers' | 'body'> {
  /** Query parameters, as a record or as text. */
  params?: object | string;
  search?: object | string;
  headers?: Record<string, string> | Headers;
  /** The request may go out without a user's token, and carries none. */
  allowAnonymous?: boolean;
  body?: unknown;
}

export class HttpClient {
  readonly authProvider = authProvider;

  async request(_method: string, _url: string, _options: RequestOptions = {}): Promise<any> {}

  get(url: string, options?: RequestOptions): Promise<any> {
    return this.request('GET', url, options);
  }

  post(url: string, body?: unknown, options?: RequestOptions): Promise<any> {
    return this.request('POST', url, { ...options, body });
  }

  put(url: string, body?: unknown, options?: RequestOptions): Promise<any> {
    return this.request('PUT', url, { ...options, body });
  }

  patch(url: string, body?: unknown, options?: RequestOptions): Promise<any> {
    return this.request('PATCH', url, { ...options, body });
  }

  delete(url: string, options?: RequestOptions): Promise<any> {
    return this.request('DELETE', url, options);
  }

  head(url: string, options?: RequestOptions): Promise<any> {
    return this.request('HEAD', url, options);
  }

  options(url: string, options?: RequestOptions): Promise<any> {
    return this.request('OPTIONS', url, options);
  }

  transformUrl(url = ''): string {
    return url;
  }
}
