import { useT } from '../../useT';
import { Button, type ButtonProps } from './Button';
import { useToast } from './toasts';
import { useForAWhile } from './useForAWhile';

interface CopyButtonProps extends Omit<ButtonProps, 'onClick'> {
  text: string | undefined;
  /** Its label for a moment after the copy. */
  copied: string;
  copiedMs?: number;
}

/** Puts a text into the clipboard. Its own words say what it copies. */
export function CopyButton({ text, copied, copiedMs = 1500, disabled, children, ...rest }: CopyButtonProps) {
  const t = useT();
  const toast = useToast();
  const [done, setDone] = useForAWhile<true>(copiedMs);
  const copy = () =>
    navigator.clipboard.writeText(text ?? '').then(
      () => setDone(true),
      () => toast(t('error.generic'), 'error'),
    );
  return (
    <Button disabled={disabled || !text} onClick={copy} {...rest}>
      <span aria-live="polite">{done ? copied : children}</span>
    </Button>
  );
}
