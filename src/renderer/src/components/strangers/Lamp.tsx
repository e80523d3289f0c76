/** Lit as long as there is a seat beside it: people focus here now. */
export const Lamp = () => (
  <svg className="stranger-lamp" viewBox="0 0 44 140" aria-hidden="true">
    <path d="M22 134V46" stroke="var(--wood)" strokeWidth="7" strokeLinecap="round" />
    <rect x="6" y="12" width="32" height="38" rx="9" fill="var(--wood)" />
    <rect x="12" y="17" width="20" height="27" rx="6" fill="var(--light)" />
    <ellipse cx="18.5" cy="26" rx="3.5" ry="6" fill="#fff" opacity="0.7" />
    <path d="M1 13L22 0L43 13Q22 7 1 13z" fill="var(--wood)" />
  </svg>
);
