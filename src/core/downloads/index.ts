export type {
  DownloadAdapters,
  DownloadFiles,
  DownloadTransport,
  FileSink,
  FileWriter,
  NetworkKind,
  NetworkMonitor,
  TransportFailure,
  TransportRequest,
  TransportResult,
} from './download-adapters';
export { createStreamingTransport, type StreamingFetch } from './streaming-transport';
