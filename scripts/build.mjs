/*
 * Installs the packages before building; a failed build exits with 1.
 */
import { build, installPackages } from './set-up.mjs';

installPackages();
process.exit(build() ? 0 : 1);
