import type { ComponentProps, CSSProperties, ReactNode } from 'react';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { breath } from './breath';
import { STARS } from './field';

/** The stars that stand behind those of the day. */
export const StarField = () => (
  <span className="night-field" aria-hidden="true">
    {STARS.map(({ x, y, r, op, twinkle, dur, delay }) => (
      <i
        key={`${x} ${y}`}
        className={twinkle ? 'night-twinkle' : undefined}
        style={
          {
            left: `${x}%`,
            top: `${y}%`,
            '--r': r,
            '--rest': op,
            ...(twinkle && {
              animationDuration: `${dur}s`,
              animationDelay: `${delay}s`,
              animationTimingFunction: breath(dur),
            }),
          } as CSSProperties
        }
      />
    ))}
  </span>
);

/** The large frame of today's sky. */
export const SkyBox = ({ children, ...rest }: ComponentProps<'div'>) => (
  <div className="night-sky night-large" {...rest}>
    <StarField />
    {children}
  </div>
);

/** The frame of every other sky. The screen that places it gives it its size. */
export const ArtSky = ({ className = '', ...rest }: ComponentProps<'div'>) => (
  <div className={`night-sky ${className}`} {...rest} />
);

interface SkyCardProps {
  title?: ReactNode;
  subtitle?: ReactNode;
  /** Before the texts. */
  leading?: ReactNode;
  /** At the end; pressing it does not open the card. */
  action?: ReactNode;
  /** Says that the card leads somewhere. */
  chevron?: boolean;
  footnote?: ReactNode;
  onClick?: () => void;
  /** Names the page that opens with a press on the card. */
  ariaLabel?: string;
  children?: ReactNode;
  className?: string;
}

/** A sky with something to say about it. */
export function SkyCard(props: SkyCardProps) {
  const {
    title,
    subtitle,
    leading,
    action,
    chevron = false,
    footnote,
    onClick,
    ariaLabel,
    children,
    className,
  } = props;
  const hasHead = [title, subtitle, leading, action].some(Boolean) || chevron;
  return (
    <ArtSky className={`night-card ${className ?? ''}`}>
      {onClick && <button type="button" className="opens" aria-label={ariaLabel} onClick={onClick} />}
      {hasHead && (
        <header>
          {leading}
          <div>
            {title && <b className="cut">{title}</b>}
            {subtitle && <small>{subtitle}</small>}
          </div>
          {action && <span className="over-opens">{action}</span>}
          {chevron && <Icon name="chevron_right" size={16} />}
        </header>
      )}
      {footnote && <p className="night-foot">{footnote}</p>}
      {children}
    </ArtSky>
  );
}

/** The content of a frame where there is no sky to draw. */
export const DarkSky = ({ children }: { children?: ReactNode }) => (
  <div className="night-dark">
    <Icon name="constellation" size={40} strokeWidth={1.2} />
    {children && <p>{children}</p>}
  </div>
);

export function SkyWithNoDrawing({ finished }: { finished: boolean }) {
  const t = useT();
  return <DarkSky>{t(finished ? 'coop.detail.noDrawing' : 'constellation.sky.empty')}</DarkSky>;
}
