import { globSync } from 'node:fs';

/** Every route of the app, with its parameters in brackets: "/movie/[id]". */
export const ROUTES = globSync('**/*.tsx', { cwd: 'src/app' })
  .filter((file) => !/^[_+]/.test(file))
  .map((file) => `/${file.replace(/\/?(index)?\.tsx$/, '')}`)
  .sort();
