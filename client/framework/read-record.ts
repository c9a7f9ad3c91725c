/** The fields of a record that came as JSON text from somebody else; none when the text holds anything but a record. */
export function readRecord(text: unknown): Readonly<Record<string, unknown>> {
  try {
    const found: unknown = typeof text === "string" ? JSON.parse(text) : null;
    return typeof found === "object" && !Array.isArray(found) ? { ...found } : {};
  } catch {
    return {};
  }
}
