import type { KeyboardEvent, ReactNode } from 'react';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { MASK, useStreamerMode, useUnmask } from './mask';

/** Other people's names, addresses, codes and keys: on air they are hidden until the user wants to see them. */

interface EyeButtonProps {
  revealed: boolean;
  onToggle: () => void;
}

const isPress = ({ key }: KeyboardEvent) => key === 'Enter' || key === ' ';

export function EyeButton({ revealed, onToggle }: EyeButtonProps) {
  const t = useT();
  return (
    <IconButton
      label={t(revealed ? 'streamer.hide' : 'streamer.show')}
      className="eye"
      pressed={revealed}
      data-private-eye
      // The row or card that it stands in has a press of its own.
      onKeyDown={(event) => isPress(event) && event.stopPropagation()}
      onClick={(event) => {
        event.stopPropagation();
        onToggle();
      }}
    >
      <Icon name={revealed ? 'eye_off' : 'eye'} size={14} />
    </IconButton>
  );
}

interface PrivateProps {
  value: string | null | undefined;
  className?: string;
}

export function Private({ value, className = '' }: PrivateProps) {
  const t = useT();
  const on = useStreamerMode();
  const { revealed, toggle } = useUnmask(on);
  if (!on || !value) return <span className={className}>{value}</span>;
  return (
    <span className={`private ${className}`} data-private>
      {revealed ? (
        <span className="cut">{value}</span>
      ) : (
        <span className="cut" role="img" aria-label={t('streamer.hidden')}>
          {MASK}
        </span>
      )}
      <EyeButton revealed={revealed} onToggle={toggle} />
    </span>
  );
}

interface PrivateLineProps {
  /** Puts each private value of the line through `p`. */
  render: (p: (value: string | null | undefined) => string) => ReactNode;
  /** How the one person in it wants to be called on air: then nothing is hidden. */
  streamName?: string;
  className?: string;
}

/** A sentence with private values in it, and one button for all of them. */
export function PrivateLine({ render, streamName, className = '' }: PrivateLineProps) {
  const on = useStreamerMode();
  const { revealed, toggle } = useUnmask(on);
  const onAir = streamName?.trim();
  if (on && onAir) return <span className={className}>{render(() => onAir)}</span>;
  const line = render((value) => (value && on && !revealed ? MASK : (value ?? '')));
  if (!on) return <span className={className}>{line}</span>;
  return (
    <span className={className} data-private>
      {line} <EyeButton revealed={revealed} onToggle={toggle} />
    </span>
  );
}

/** For the field of a private value: its text can be edited, but not read. The button goes beside it. */
export function usePrivateInput() {
  const on = useStreamerMode();
  const { revealed, toggle } = useUnmask(on);
  if (!on) return { inputProps: {}, eye: null };
  return {
    inputProps: { 'data-private': revealed ? 'shown' : 'hidden' },
    eye: <EyeButton revealed={revealed} onToggle={toggle} />,
  };
}
