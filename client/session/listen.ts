import { guarded } from "#engine";

/** Any bus: which events tell which records, the owner of the fields knows. */
interface Bus {
  emit(event: never, record: never): unknown;
}

/**
 * Announces a record, and from then on the whole record again whenever one of the fields that it has now gets another
 * value. This is how widgets follow what the player owns. Of an empty record there is nothing to tell.
 */
function listen(bus: Bus, event: string, record: unknown): void {
  if (record === null) return;
  const announce = () =>
    void guarded(`A listener of ${event} failed`, () => bus.emit(event as never, record as never));
  if (typeof record === "object" && !Array.isArray(record))
    for (const field of Object.keys(record as object))
      observe(record, field, (differs) => {
        if (differs) announce();
      });
  announce();
}

/** Announces these fields of a record, each under its own event, whenever they are assigned. */
export function announceFields<Owner extends object>(
  owner: Owner,
  bus: Bus,
  events: { readonly [field in keyof Owner]?: string },
): void {
  for (const [field, event] of Object.entries<string | undefined>(events))
    observe(owner, field, () => listen(bus, event!, owner[field as keyof Owner]));
}

function observe(record: object, field: string, assigned: (differs: boolean) => void): void {
  let value: unknown = Reflect.get(record, field);
  Object.defineProperty(record, field, {
    configurable: true,
    enumerable: true,
    get: () => value,
    set(next) {
      const differs = !Object.is(next, value);
      value = next;
      assigned(differs);
    },
  });
}
