/** The request manager's bookkeeping; it travels on every request action under `fenroManager`. */
export interface FenroManagerConfig {
  traceId?: string;
  firstRequest?: string;
  lastRequest?: string;
  failedRequests?: number;
  useCache: boolean;
  errorStatus?: number;
  error?: HttpErrorRecord | string;
}

/** Plain copy of an HTTP failure: the original is frozen by the store's checks and then breaks when read. */
export interface HttpErrorRecord {
  status?: number;
  statusText?: string;
  url?: string | null;
  message: string;
  error?: unknown;
}
