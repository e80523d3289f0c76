import type { ComponentProps } from 'react';
import { own } from '../../../../shared/read';
import { type IconName, PATHS } from './icons';

interface IconProps extends Omit<ComponentProps<'svg'>, 'name'> {
  name: IconName;
  size?: number;
  /** Says what the icon means where no text beside it does. */
  title?: string;
}

/** A line drawing in the colour of the text around it. */
export function Icon({ name, size = 20, strokeWidth = 1.8, title, className = '', ...rest }: IconProps) {
  return (
    <svg
      className={`icon ${className}`}
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      role={title || rest['aria-label'] ? 'img' : undefined}
      aria-label={title}
      aria-hidden={title || rest['aria-label'] ? undefined : true}
      {...rest}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings are our own constants.
      dangerouslySetInnerHTML={{ __html: own(PATHS, name) ?? '' }}
    />
  );
}
