import type { ProviderDeps } from '@/core/sources/snapshot';
import { discardBody } from './byte-stream';
import type { HttpOptions, HttpResponse } from './http-client';
import { classifyTransportError, type RequestContext, statusToError } from './transport-errors';

/** A GET to one of the user's sources. Returns a successful response, or throws an `IvroError`. */
export async function requestSource(
  { http, connectivity }: ProviderDeps,
  url: string,
  context: RequestContext,
  options: HttpOptions,
): Promise<HttpResponse> {
  let response: HttpResponse;
  try {
    response = await http.get(url, options);
  } catch (error) {
    throw await classifyTransportError(error, connectivity);
  }
  if (response.ok) return response;
  discardBody(response);
  throw statusToError(response.status, context);
}
