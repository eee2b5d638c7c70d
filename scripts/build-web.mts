/*
 * Runs the browser build and prints where it went; a failure ends the process with an error.
 */
import { buildWeb } from '@host/build';

console.log(`The browser build is in ${await buildWeb()}`);
