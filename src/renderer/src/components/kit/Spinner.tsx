/** Something works. It has the size and the colour of the element around it. */
export const Spinner = ({ className = 'size-4' }: { className?: string }) => (
  <svg className={`spin ${className}`} viewBox="0 0 24 24" fill="none" aria-hidden="true">
    <circle cx="12" cy="12" r="10" stroke="currentColor" strokeWidth="3" opacity="0.25" />
    <path d="M12 2a10 10 0 0 1 10 10h-3a7 7 0 0 0-7-7z" fill="currentColor" opacity="0.9" />
  </svg>
);
