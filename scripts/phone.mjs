// Builds the app and opens its project for the given platform, from where it gets onto a phone.
import { build, cap, installPackages } from './set-up.mjs';

const [platform] = process.argv.slice(2);
installPackages();
process.exit(build() && cap(['sync', platform]) && cap(['open', platform]) ? 0 : 1);
