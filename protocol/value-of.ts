/** The values of a table of constants, as a type: with it a table's name also serves as the type of its members. */
export type ValueOf<T> = T[keyof T];
