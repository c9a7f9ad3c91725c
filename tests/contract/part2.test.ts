/*
 * Calls holdTables with 1; vitest can run each such file apart.
 */
import { holdTables } from "./contract";

holdTables(1);
