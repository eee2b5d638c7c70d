/**
 * Reports a phone that is on Wi-Fi and never changes network.
 */
const ON_WIFI = { type: 'WIFI', isConnected: true, isInternetReachable: true };

export const getNetworkStateAsync = async () => ON_WIFI;
export const addNetworkStateListener = () => ({ remove() {} });
