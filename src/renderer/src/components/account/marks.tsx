/** The signs of those whose sign-in the service takes, for beside their names. */

export const GoogleMark = () => (
  <svg width="16" height="16" viewBox="0 0 24 24" aria-hidden="true">
    <path d="M18.3 5.9a8.7 8.7 0 1 0 2.3 6.7H12.3" fill="none" stroke="#EA4335" strokeWidth="3.8" />
  </svg>
);

export const AppleMark = () => (
  <svg width="16" height="16" viewBox="0 0 24 24" aria-hidden="true">
    <path
      d="M12 8.2c-1-.6-2.4-1.3-3.9-1.1C5.4 7.5 4 9.9 4 12.7c0 4 2.5 8.5 5 8.5 1.1 0 1.8-.7 3-.7s1.9.7 3 .7c2.1 0 3.9-2.9 4.6-5.1a4.3 4.3 0 0 1-.6-7.6c-.9-1-2.3-1.5-3.5-1.5-1.4 0-2.5.7-3.5 1.2zM11.9 6.6c-.1-2.2 1.5-4.2 3.8-4.5.2 2.3-1.5 4.3-3.8 4.5z"
      fill="currentColor"
    />
  </svg>
);
