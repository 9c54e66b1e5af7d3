/*
 * Spreads the requested kills over days, lives them in parallel and reports for each promise
 * whether it held throughout. The workers share one queue of days and one map of results.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { liveDay } from './day';

const killsOfDay = 5;
const phones = 4;
const folder = 'test-results/chaos';

const [seed = Math.floor(Math.random() * 1e6), kills = 20] = process.argv.slice(2).map(Number);
console.log(`Seed ${seed}, ${kills} kills`);
mkdirSync(folder, { recursive: true });
/**
 * 12 kills make days of 5, 5 and 2 with consecutive seeds; a day's own seed and kills therefore
 * repeat it as a single day.
 */
const days = Array.from({ length: Math.ceil(kills / killsOfDay) }, (_, day) => ({
  seed: seed + day,
  kills: Math.min(killsOfDay, kills - day * killsOfDay),
}));
const promises = new Map<string, 'kept' | 'broken'>();

async function live(): Promise<void> {
  // Nothing is awaited between the check and the removal, so no two workers take the same day.
  for (let day = days.shift(); day; day = days.shift()) {
    const ledger = await liveDay(day.seed, day.kills);
    const story = `${folder}/${day.seed}.txt`;
    writeFileSync(story, ledger.story());
    console.log(`Day ${day.seed}: ${ledger.deeds.length} commands`);
    for (const [promise, [breach, ...others]] of Object.entries(ledger.judge())) {
      if (!breach) {
        // A day that keeps the promise must not erase an earlier 'broken'.
        promises.set(promise, promises.get(promise) ?? 'kept');
        continue;
      }
      promises.set(promise, 'broken');
      console.log(`  Broken: ${promise}. ${breach}${others.length ? ` (and ${others.length} more)` : ''}`);
      console.log(`  Its story: ${story}. Once more: npm run chaos ${day.seed} ${day.kills}`);
    }
  }
}
await Promise.all(Array.from({ length: phones }, live));
console.table(Object.fromEntries(promises));
const outcomes = [...promises.values()];
const count = (outcome: string) => outcomes.filter((one) => one === outcome).length;
writeFileSync('test-results/chaos.json', JSON.stringify({ kept: count('kept'), broken: count('broken') }));
process.exit(count('broken') ? 1 : 0);
