import { Component } from 'react';
import { View } from 'react-native';
import type { WebViewProps } from 'react-native-webview';

/** The views that are mounted, oldest first. */
export const webViews: WebView[] = [];

/** Android's web view without its pages: tests say what loads, what is tapped and what breaks. */
export class WebView extends Component<WebViewProps> {
  reloads = 0;
  /** The scripts that the app ran in the page. */
  readonly ran: string[] = [];
  private history: string[] = [];
  private position = -1;

  /** The page that is shown; undefined until the first one has loaded. */
  get url(): string | undefined {
    return this.history[this.position];
  }

  override componentDidMount(): void {
    webViews.push(this);
  }

  override componentWillUnmount(): void {
    webViews.splice(webViews.indexOf(this), 1);
  }

  /** Loads the first address, which the app isn't asked about, or where it redirects to. */
  load(redirect?: string): void {
    const { source } = this.props;
    if (redirect) this.follow(redirect);
    else if (typeof source === 'object' && 'uri' in source) this.visit(source.uri);
  }

  follow(url: string): void {
    if (this.emit('onShouldStartLoadWithRequest', { url })) this.visit(url);
  }

  /** A redirect by the server. Refused, it still reports the end of a load, under the refused address. */
  redirect(url: string): void {
    if (this.emit('onShouldStartLoadWithRequest', { url })) this.visit(url);
    else this.finish({ ...this.navigation(), url });
  }

  /** A load that ends on the error page. */
  fail(url: string): void {
    this.history = [...this.history.slice(0, ++this.position), url];
    this.report();
    this.emit('onError', { nativeEvent: this.navigation(), preventDefault() {} });
  }

  post(data: string): void {
    this.emit('onMessage', { nativeEvent: { data } });
  }

  crash(): void {
    this.emit('onRenderProcessGone', { nativeEvent: { didCrash: true } });
  }

  injectJavaScript(script: string): void {
    this.ran.push(script);
  }

  goBack(): void {
    this.position = Math.max(0, this.position - 1);
    this.report();
  }

  goForward(): void {
    this.position = Math.min(this.history.length - 1, this.position + 1);
    this.report();
  }

  reload(): void {
    this.reloads += 1;
    this.report();
  }

  override render() {
    return <View accessibilityLabel={this.props.accessibilityLabel} />;
  }

  private visit(url: string): void {
    this.history = [...this.history.slice(0, ++this.position), url];
    this.report();
  }

  private report(): void {
    this.emit('onNavigationStateChange', { ...this.navigation(), loading: true });
    this.finish(this.navigation());
  }

  private finish(navigation: object): void {
    this.emit('onLoadEnd', { nativeEvent: navigation });
    this.emit('onNavigationStateChange', navigation);
  }

  private navigation() {
    const canGoForward = this.position < this.history.length - 1;
    return { url: this.url, loading: false, canGoBack: this.position > 0, canGoForward };
  }

  private emit(name: keyof WebViewProps, event: object): unknown {
    const handler: unknown = this.props[name];
    return typeof handler === 'function' ? handler(event) : undefined;
  }
}
