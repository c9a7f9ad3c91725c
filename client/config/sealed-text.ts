/** Gives the key that seals texts on this device. It can be used, but nobody can read it out. */
export type KeyKeeper = () => Promise<CryptoKey>;

const CIPHER = "AES-GCM";
const START_BYTES = 12;

export const createKey = (): Promise<CryptoKey> =>
  crypto.subtle.generateKey({ name: CIPHER, length: 256 }, false, ["encrypt", "decrypt"]);

/** The text as only the same key can read it. */
export async function seal(key: CryptoKey, text: string): Promise<string> {
  const start = crypto.getRandomValues(new Uint8Array(START_BYTES));
  const sealed = await crypto.subtle.encrypt(
    { name: CIPHER, iv: start },
    key,
    new TextEncoder().encode(text),
  );
  return btoa(String.fromCharCode(...start, ...new Uint8Array(sealed)));
}

/** Fails when the text was changed or sealed with another key. */
export async function unseal(key: CryptoKey, sealed: string): Promise<string> {
  const bytes = Uint8Array.from(atob(sealed), (char) => char.charCodeAt(0));
  const algorithm = { name: CIPHER, iv: bytes.subarray(0, START_BYTES) };
  return new TextDecoder().decode(await crypto.subtle.decrypt(algorithm, key, bytes.subarray(START_BYTES)));
}

const KEYS = "keys";
const LOGIN_KEY = "login";

/** Keeps the key in the browser's database, the one place that stores keys without showing them. */
export const browserKeyKeeper: KeyKeeper = async () => {
  // Created first: a transaction ends when something else is waited for.
  const fresh = await createKey();
  const opening = indexedDB.open("client", 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(KEYS);
  const database = await answer(opening);
  try {
    const keys = database.transaction(KEYS, "readwrite").objectStore(KEYS);
    const known: CryptoKey | undefined = await answer(keys.get(LOGIN_KEY));
    if (!known) await answer(keys.put(fresh, LOGIN_KEY));
    return known ?? fresh;
  } finally {
    database.close();
  }
};

const answer = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
