export { ComingPage } from './pages/ComingPage';
export { NotFound } from './pages/NotFound';
export { RootLayout } from './RootLayout';
