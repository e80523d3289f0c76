/** The checks that the page makes before it asks the service. */

/** Exactly one @, and a dot somewhere inside what follows it. */
export const looksLikeEmail = (email: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email.trim());

export const canCreateAccount = (firstName: string, accepted: boolean): boolean => firstName.trim() !== '' && accepted;

export const MIN_PASSWORD = 12;

/** The service counts only these letters and digits too. */
export const passwordChecks = (password: string) => ({
  length: password.length >= MIN_PASSWORD,
  mixed: /[a-z]/.test(password) && /[A-Z]/.test(password),
  number: /[0-9]/.test(password),
});

export const passwordValid = (password: string): boolean => Object.values(passwordChecks(password)).every(Boolean);
