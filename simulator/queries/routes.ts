/*
 * Finds the contract operation that a request's method and path call, by trying patterns built
 * once from the operations, those with the most fixed text first.
 */
import { type Operation, operations, packages } from '../../src/contract/operations';

interface Route {
  operation: Operation;
  pattern: RegExp;
}

/**
 * Braces stay unescaped, so that the {name} placeholders can still become groups afterwards.
 */
const literal = (text: string) => text.replace(/[.*+?^$()|[\]\\]/g, '\\$&');

// A single cycle lies right below the package's root, as "fahrzeuge" does: fixed names come before parameters.
const routes: Route[] = operations
  .map((operation) => ({
    operation,
    pattern: new RegExp(
      `^/vexo/api/${literal(packages[operation.package].root + operation.path).replace(/\{\w+\}/g, '([^/]+)')}$`,
    ),
  }))
  .sort((a, b) => fixed(b.operation) - fixed(a.operation));

function fixed({ path }: Operation): number {
  return path.replace(/\{\w+\}/g, '').length;
}

export function findOperation(method: string, path: string): { operation: Operation; ids: string[] } | null {
  for (const { operation, pattern } of routes) {
    if ((operation.record ? 'POST' : 'GET') !== method) continue;
    // Without placeholders ids is an empty array, which still counts as a match.
    const ids = pattern.exec(path)?.slice(1).map(decodeURIComponent);
    if (ids) return { operation, ids };
  }
  return null;
}
