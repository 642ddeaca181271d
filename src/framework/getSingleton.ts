/** Methods that are not bound, as only the service itself calls them. */
const plumbing = new Set(
  (
    'constructor http controllerName httpRequest httpGet httpPost httpPut httpDelete httpPatch httpHead httpOptions httpUpload ' +
    'transformRequestUrl resolveRequestContentType resolveRequestHeaders resolveRequestParams resolveUrl transformUrl getRootUrl'
  ).split(' '),
);

const instances = new Map<new () => object, object>();

/** The one instance of a service class. Its methods are bound, so that effects can hand them to `call`. */
export function getSingleton<T extends object>(Service: new () => T): T {
  const known = instances.get(Service);
  if (known) return known as T;
  const service = new Service() as T & Record<string, unknown>;
  const names = new Set<string>();
  for (let level: object = service; level !== Object.prototype; level = Object.getPrototypeOf(level)) {
    for (const name of Object.getOwnPropertyNames(level)) names.add(name);
  }
  for (const name of names) {
    const member = plumbing.has(name) ? undefined : service[name];
    if (typeof member === 'function') Object.assign(service, { [name]: member.bind(service) });
  }
  instances.set(Service, service);
  return service;
}
