/** Outside texts are never markup, but some services break their lines as if they were. */
export const lines = (text: string): string => text.replace(/<br\s*\/?>/gi, "\n").trim();
