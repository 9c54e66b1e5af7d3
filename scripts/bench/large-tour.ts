/*
 * Makes a tour of any size out of a small sample. The first record of each table serves as a
 * pattern that is copied for every customer, and one weighed container that isn't loaded yet is
 * copied for every number. All ids derive from the customer's number, which is what keeps the
 * tables joined.
 */
import type { ContainerZyklusScan, ContainerZyklusScanDataSet } from '../../src/contract/records';

const perCustomer = 8;

/** The containers of a tour of any size, all weighed and none loaded yet. */
export const numbers = (containers: number) =>
  Array.from({ length: containers }, (_, index) => `${400000 + index}`);

/** The same tour with as many containers as wanted, eight for each customer. */
export function enlarged(sample: ContainerZyklusScanDataSet, containers: number): ContainerZyklusScanDataSet {
  const open = (zyklus: ContainerZyklusScan) => zyklus.gewogen && !zyklus.eingeladen;
  const zyklus = sample.zyklen.find(open)!;
  // Rounded up, so the last customer may have fewer: 20 containers make customers 1000, 1001 and
  // 1002, the last with 4.
  const customers = Array.from(
    { length: Math.ceil(containers / perCustomer) },
    (_, index) => `${1000 + index}`,
  );
  const many = <T extends object>([record]: T[], fields: (id: string) => Partial<T>) =>
    customers.map((id) => ({ ...record, ...fields(id) }));
  return {
    kunden: many(sample.kunden, (id) => ({ kunde_id: id, kunde_bezeichnung: `Hotel ${id}` })),
    abholungen: many(sample.abholungen, (id) => ({ abholung_id: `A${id}`, abholung_kunde_id: id })),
    lieferungen: many(sample.lieferungen, (id) => ({ lieferung_id: `L${id}`, lieferung_kunde_id: id })),
    lieferadressen: many(sample.lieferadressen, (id) => ({ lieferadresse_id: `D${id}`, kunde_id: id })),
    lieferauftraege: many(sample.lieferauftraege, (id) => ({
      lieferauftrag_id: `O${id}`,
      kunde_id: id,
      lieferung_id: `L${id}`,
    })),
    zyklen: numbers(containers).map((container_nummer, index) => {
      // Containers 0 to 7 go to customer 1000, container 8 is the first of 1001.
      const id = customers[Math.floor(index / perCustomer)];
      // The six digits of the number fill the id's last group up to the twelve that a UUID needs.
      return {
        ...zyklus,
        id: `zyklus-${container_nummer}`,
        container_nummer,
        container_zyklus_id: `00000000-0000-4000-8000-000000${container_nummer}`,
        kunde_id: id,
        lieferung_id: `L${id}`,
        abholung_id: `A${id}`,
        lieferadresse_id: `D${id}`,
      };
    }),
  };
}
