export { NotFound } from './pages/NotFound';
export { RootLayout } from './RootLayout';
