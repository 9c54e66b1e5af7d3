import { startSimulator } from './simulator';

const simulator = await startSimulator({ port: Number(process.env['PORT'] ?? 4200) });
console.log(`The app: ${simulator.appUrl}`);
