/** For the rules that players read, of games whose gold rooms let them raise the stakes (`server/betting.ts`). */
export const RAISING = `【加倍】
金币场从中级场起，开打前可以选加倍，高级场起还有超级加倍（4 倍）。谁选得最高，全桌都按谁的算。`;
