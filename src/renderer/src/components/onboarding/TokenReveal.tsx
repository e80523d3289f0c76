/*
 * Plays the scene in which the pet gives the user a keepsake, and reports the gift and the end of
 * the scene to its owner. What is given, where the scene begins and what is said are decided once,
 * at the first render. From there timers set at mount move the phase on, and the phase alone picks
 * what is drawn. Movements start when their element is mounted, so the change of phase is also
 * what starts each of them.
 */
import './keepsake.css';
import { type CSSProperties, type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { colorScheme } from '../../../../shared/pet/colors';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { announce } from '../kit/announce';
import { reducedMotion } from '../kit/motion';
import { Blob } from '../pet/Blob';
import { HeldObject } from '../pet/held/HeldObject';
import { IdlePetMotion } from '../pet/held/IdlePetMotion';
import { type HeldObjectMotion, motionStyle } from '../pet/held/motion';
import { pickToken, type Token, tokenByKey, tokenUrl } from '../pet/held/tokens';
import { loadMotions } from '../pet/play/loads';
import { TypedLine } from '../pet/play/TypedLine';
import { BackBlob } from './BackBlob';
import { FIRST_FACE } from './Home';
import { comeBack, DUST, SEARCH_MS, search, THROWS, WALK_MS, walkThere } from './keepsakeMotions';
import { Pile } from './Pile';

/**
 * Milliseconds for each letter. The timers reckon with it and TypedLine types with it, so both
 * must use the same value.
 */
const PER_CHAR = 40;
/**
 * The pause between the end of the typed caption and the pet's turning round.
 */
const AFTER_CAPTION_MS = 500;
/**
 * How long a keepsake from the account is held up before the message.
 */
const RETURNING_MS = 1300;

/**
 * A new keepsake:      intro (says that it has something, then walks to its pile) ─▶ search ─▶ come ─▶ message
 * The account has one: present ─▶ message
 * Seen before:         message
 */
type RevealPhase = 'intro' | 'search' | 'come' | 'present' | 'message';

interface TokenRevealProps {
  /** The user's interests. */
  topics: readonly string[];
  /** The keepsake that their account has. */
  existingKey?: string | null;
  /** The one that they were given a moment ago. */
  pinnedKey?: string | null;
  /** Told of a new keepsake, once. */
  onShown?: (key: string) => void;
  /** All is said. */
  onDone?: () => void;
}

/**
 * What is settled at the first render and stays so until the component is gone.
 */
interface Scene {
  gift: Token;
  /**
   * True only for a gift picked here, and so the condition for onShown.
   */
  isNew: boolean;
  /**
   * The first phase; 'message' means that nothing is played.
   */
  begins: RevealPhase;
  says: 'onboard.tokenCallback' | 'onboard.tokenMessage';
}

/**
 * The account's keepsake goes before the pinned one, and only without either is a new one picked
 * from the topics. Reduced motion changes where the scene begins, not what is given: a new gift
 * then begins at 'message' and is still reported as new.
 */
function decide({ topics, existingKey, pinnedKey }: TokenRevealProps): Scene {
  const still = reducedMotion();
  if (existingKey) {
    return {
      gift: tokenByKey(existingKey),
      isNew: false,
      begins: still ? 'message' : 'present',
      says: 'onboard.tokenCallback',
    };
  }
  // An empty or null key counts as none, here as in the choice of the gift below.
  const isNew = !pinnedKey;
  return {
    gift: pinnedKey ? tokenByKey(pinnedKey) : pickToken(topics),
    isNew,
    begins: still || !isNew ? 'message' : 'intro',
    says: 'onboard.tokenMessage',
  };
}

/** The pet gives the user something of its own. */
export function TokenReveal(props: TokenRevealProps) {
  const t = useT();
  // Once and for all: the report of what was given changes what comes in.
  const [{ gift, isNew, begins, says }] = useState(() => decide(props));
  // Moves forwards only, by the timers below.
  const [phase, setPhase] = useState(begins);
  /** It has turned round, and walks to its pile. */
  const [going, setGoing] = useState(false);
  // Holds the props of the latest render, so that effects and timers which were set up earlier
  // still call the owner's present callbacks.
  const reports = useRef(props);
  reports.current = props;

  // Reports at mount and not at the end, so a scene that is left halfway has already named its
  // gift. Neither dependency changes later, as both come from the fixed scene.
  useEffect(() => {
    if (isNew) reports.current.onShown?.(gift.key);
  }, [isNew, gift]);
  const caption = t('onboard.tokenSearching');
  const message = t(says);
  // Taken from the beginning and not from the phase, which reaches 'message' in the played scenes
  // too. The words are then shown whole instead of typed.
  const isWhole = begins === 'message';
  // biome-ignore lint/correctness/useExhaustiveDependencies: said once.
  useEffect(() => {
    // A played scene stops here, because its TypedLine calls onDone when the message is typed. The
    // whole message has no typing to wait for, so it is announced and reported as done at once.
    if (!isWhole) return;
    announce(message);
    reports.current.onDone?.();
  }, [isWhole]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the scene runs from beginning to end.
  useEffect(() => {
    if (begins === 'message') return;
    // A caption of 20 letters takes 20 * 40 + 500 = 1300 ms, and then the pet turns round.
    const turns = caption.length * PER_CHAR + AFTER_CAPTION_MS;
    // All times count from the mount, not from one another: the walk there, the search and the
    // walk back are added up. The durations are those that the movements below use, so a phase
    // ends as its movement does.
    const timers =
      begins === 'present'
        ? [setTimeout(setPhase, RETURNING_MS, 'message')]
        : [
            setTimeout(setGoing, turns, true),
            setTimeout(setPhase, turns + WALK_MS, 'search'),
            setTimeout(setPhase, turns + WALK_MS + SEARCH_MS, 'come'),
            setTimeout(setPhase, turns + WALK_MS + SEARCH_MS + WALK_MS, 'message'),
          ];
    // Without this, the remaining timers would go on after the scene has been taken away.
    return () => timers.forEach(clearTimeout);
  }, []);

  const { top, bottom } = colorScheme(useTovrin((state) => state.blobColor));
  // The pile is drawn in two layers with the digger between them, and goes when the message comes.
  const hasPile = phase === 'intro' || phase === 'search' || phase === 'come';
  // One unbroken stretch up to the end: the same element stays from 'come' or 'present' to
  // 'message', so the walk back is not played again and only landed changes. Scenes that do not
  // begin with the intro get no frames and stand still.
  const holds = phase === 'come' || phase === 'present' || phase === 'message';
  return (
    <>
      <div className={`keepsake is-${phase}`}>
        {hasPile && <Pile layer="back" />}
        {phase === 'search' && (
          <>
            {DUST.map(({ place, ...dust }) => (
              <Moved key={place.left} className="dust" style={place} {...dust} />
            ))}
            <Moved className="digger" frames={search} timing={{ duration: SEARCH_MS }}>
              <BackBlob {...{ top, bottom }} size={82} />
            </Moved>
          </>
        )}
        {hasPile && <Pile layer="front" />}
        {phase === 'search' &&
          THROWS.map(({ key, place, ...flight }) => (
            <Moved key={key} className="thrown" style={place} {...flight}>
              <img src={tokenUrl(key)} alt="" />
            </Moved>
          ))}
        {phase === 'intro' && !going && (
          <span className="front">
            <Blob mood="idle" size={148} skinOverride="free" cosmetics={FIRST_FACE} />
          </span>
        )}
        {phase === 'intro' && going && (
          <Moved className="front" frames={walkThere} timing={{ duration: WALK_MS, fill: 'forwards' }}>
            <BackBlob {...{ top, bottom }} size={148} />
          </Moved>
        )}
        {holds && (
          <Moved className="front" frames={begins === 'intro' ? comeBack : []} timing={{ duration: WALK_MS }}>
            <Giver gift={gift} landed={phase === 'message'} />
          </Moved>
        )}
      </div>
      <p className={`keepsake-words ${phase === 'message' ? '' : 'muted'}`}>
        {phase === 'intro' && <TypedLine line={caption} letterMs={PER_CHAR} />}
        {phase === 'search' && caption}
        {phase === 'message' &&
          (isWhole ? (
            message
          ) : (
            <TypedLine line={message} letterMs={PER_CHAR} onDone={() => reports.current.onDone?.()} />
          ))}
      </p>
    </>
  );
}

/** The pet with the keepsake in its hand, which does there what it always does. */
function Giver({ gift, landed }: { gift: Token; landed: boolean }) {
  // Null until the motions are loaded, and also for a gift that has none; the pet is drawn without
  // a motion then.
  const [motion, setMotion] = useState<HeldObjectMotion | null>(null);
  useEffect(() => {
    // Cleared when the gift changes or the pet goes, so that an answer which comes late is
    // dropped.
    let current = true;
    void loadMotions().then((motions) => current && setMotion(motions?.[gift.key] ?? null));
    return () => {
      current = false;
    };
  }, [gift]);
  return (
    <IdlePetMotion motion={motion && motionStyle(gift.key, motion)}>
      <Blob
        mood="idle"
        size={148}
        skinOverride="free"
        cosmetics={FIRST_FACE}
        expression="delighted"
        held={<HeldObject src={gift.url} motion={motion} landed={landed} leaving={false} />}
      />
    </IdlePetMotion>
  );
}

interface MovedProps {
  className: string;
  style?: CSSProperties;
  /**
   * An empty list stands for no movement.
   */
  frames: Keyframe[];
  timing: KeyframeAnimationOptions;
  children?: ReactNode;
}

/** Something that moves from when it is first drawn. */
function Moved({ frames, timing, ...rest }: MovedProps) {
  const box = useRef<HTMLSpanElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once.
  useLayoutEffect(() => {
    // A layout effect runs before the browser paints, so the element is not seen at rest before
    // its first frame. It runs at mount only: new frames on a mounted element do nothing, and to
    // play again it must be mounted anew.
    if (frames.length > 0 && !reducedMotion()) box.current?.animate(frames, timing);
  }, []);
  return <span ref={box} {...rest} />;
}
