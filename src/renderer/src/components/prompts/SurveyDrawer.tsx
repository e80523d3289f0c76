import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useHolds } from '../celebrations/useRise';
import { announce } from '../kit/announce';
import { CloseButton } from '../kit/CloseButton';
import { SuccessLottie } from '../kit/Lottie';
import { Sheet } from '../kit/Sheet';
import { useSheetTurn } from '../kit/useSheetTurn';
import { Blob } from '../pet/Blob';

/** How long the thanks stay after the tick. */
const THANKS_MS = 1600;

interface SurveyDrawerProps {
  /** The question waits for its answer. While the user focuses, it does so out of sight. */
  open: boolean;
  title: string;
  /** Before the title; otherwise it is the pet who asks. */
  titleIcon?: ReactNode;
  /** The user has asked for it: nothing has to be waited for, nor sends it away. */
  asked?: boolean;
  /** The user does not answer. */
  onDismiss: () => void;
  /** The thanks have been read. */
  onDone: () => void;
  /** The question. `finish` puts thanks into its place. */
  children: (finish: (thanks: string) => void) => ReactNode;
}

/** Every short question that the program asks by itself, and what it has to tell. */
export function SurveyDrawer({
  open,
  title,
  titleIcon,
  asked = false,
  onDismiss,
  onDone,
  children,
}: SurveyDrawerProps) {
  const holds = useHolds('question');
  const leaves = holds.leaves && !asked;
  const risen = useSheetTurn(open && !leaves && !asked, !holds.waits);
  const shown = asked ? open : risen;
  const [thanks, setThanks] = useState<string>();
  const [ticked, setTicked] = useState(false);
  const thanked = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!thanks) return;
    announce(thanks);
    // The button that had the keyboard is gone.
    if (document.activeElement === document.body) thanked.current?.focus();
  }, [thanks]);

  const latest = useRef(onDone);
  latest.current = onDone;
  useEffect(() => {
    if (!shown || !ticked) return;
    const timer = setTimeout(() => latest.current(), THANKS_MS);
    return () => clearTimeout(timer);
  }, [shown, ticked]);
  // A user who begins to focus now has answered; the question must not come back.
  useEffect(() => {
    if (leaves && thanks !== undefined) latest.current();
  }, [leaves, thanks]);
  // They are still read while the sheet goes.
  const [wasOpen, setWasOpen] = useState(open);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open) {
      setThanks(undefined);
      setTicked(false);
    }
  }

  const isShown = useRef(shown);
  isShown.current = shown;
  const finish = (text: string) => (isShown.current ? setThanks(text) : latest.current());
  const close = thanks === undefined ? onDismiss : onDone;
  return (
    <Sheet open={shown} label={title} onClose={close}>
      {thanks === undefined ? (
        <>
          <header className="asks">
            <span>{titleIcon ?? <Blob mood="idle" size={44} still />}</span>
            <h2>{title}</h2>
            <CloseButton onClick={close} />
          </header>
          {children(finish)}
        </>
      ) : (
        <div ref={thanked} className="thanked" tabIndex={-1}>
          <SuccessLottie size={132} onComplete={() => setTicked(true)} />
          <p>{thanks}</p>
        </div>
      )}
    </Sheet>
  );
}
