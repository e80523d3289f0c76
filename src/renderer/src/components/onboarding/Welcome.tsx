/*
 * Runs the onboarding as a full-size modal dialog that shows one step at a time between a common
 * header and footer. useWay says which step it is and moves between steps, while the hooks for
 * name, topics, keepsake, first task and plan keep their state here, because a step's component is
 * unmounted when the user moves on. One main button serves the steps, with its label, action and
 * lock worked out from the present step. Every way out goes through finish, which hands the
 * choices to finishWelcome, except a sign-in after which the store ends the welcome. The account
 * sheet lies beside the steps as a second page, and only one of the two takes input at a time.
 */
import './welcome.css';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { hasTexts } from '../../../../i18n/load';
import { LANG_OPTIONS } from '../../../../i18n/options';
import { useTovrin } from '../../store/index';
import { knownFrom } from '../../store/onboarding';
import { useT } from '../../useT';
import type { SignedIn } from '../account/enter';
import { Button } from '../kit/Button';
import { BackScope } from '../kit/backHandler';
import { tryFocus } from '../kit/dialogFocus';
import { useKeptFocus } from '../kit/useKeptFocus';
import { useModalGuard } from '../kit/useModalGuard';
import { useOpenDialog } from '../kit/useOpenDialog';
import { useMaximized } from '../panel/useMaximized';
import { WindowControls } from '../panel/WindowControls';
import { AccountSheet } from './AccountSheet';
import { ColorStep } from './ColorStep';
import { FirstTask } from './FirstTask';
import { finishWelcome } from './finish';
import { useFirstTask } from './firstTask';
import { Hello } from './Hello';
import { Home } from './Home';
import { type IntroControl, IntroPoints } from './IntroPoints';
import { LangDropdown } from './LangDropdown';
import { NudgesStep } from './NudgesStep';
import { PlanBackPage } from './PlanBackPage';
import { PlanCopyPage } from './PlanCopyPage';
import { canImportPlan } from './steps';
import { ThemeToggle } from './ThemeToggle';
import { TokenReveal } from './TokenReveal';
import { TopicsStep } from './TopicsStep';
import { useArrival } from './useArrival';
import { useKeepsake } from './useKeepsake';
import { useOnboardPlan } from './useOnboardPlan';
import { usePetName } from './usePetName';
import { useTopics } from './useTopics';
import { useWay } from './useWay';

/**
 * Only languages whose texts are there can be chosen; worked out once, when the module loads.
 */
const LANGUAGES = LANG_OPTIONS.filter(({ code }) => hasTexts(code));
/** The pet is happy about the first task. */
const CELEBRATES_MS = 1700;
/** Over the panel's own pages, and under all that may come over them. */
const Z = 46;

/**
 * The user's first minutes: one place with a sky, a pet and a ground, and only what lies on the ground changes. All that must
 * outlast a step is held here; a program that ends in the middle begins anew.
 */
export function Welcome() {
  const t = useT();
  const layer = useRef<HTMLDivElement>(null);
  const dialog = useOpenDialog({ layer, panel: layer, z: Z, controls: false, onBack: undefined });
  useModalGuard();
  const maximized = useMaximized();
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  // Until it is known who is here, nobody is asked for an account.
  const isGuest = useTovrin(({ account }) => account !== null && !account.signedIn);
  const lang = useTovrin((state) => state.lang);

  const { topics, hadTopics, toggle } = useTopics();
  const way = useWay(hadTopics);
  // The position at counts from 0 within steps, and the sign of dir picks the class for the way
  // that the step comes in.
  const { step, steps, at, dir } = way;
  const { arrival, hasCome } = useArrival(step === 'welcome');
  const petName = usePetName();
  const keepsake = useKeepsake(at > 0);
  const task = useFirstTask();
  const plan = useOnboardPlan();
  // Lives here so that IntroPoints can find it again when the user comes back to the intro.
  const introPlayed = useRef(false);
  // IntroPoints is handed this control to fill in. Until it has, the intro counts as not done and
  // finishing it does nothing.
  const intro = useRef<IntroControl>({ done: false, finish: () => {} });
  // While the keepsake is being given, the skip, back and main buttons and the dots are all taken
  // away, so the scene cannot be left by them.
  const locked = step === 'token' && !keepsake.isDone;

  // An unopened sheet is not drawn at all, while a closed one stays in the page but is inert. Its
  // key changes with each opening and closing, so it begins afresh.
  const [account, setAccount] = useState<'unopened' | 'open' | 'closed'>('unopened');
  // A ref and not the state, because a sign-in may answer through a callback of an older render,
  // which would still see the sheet as open.
  const wasOpen = useRef(false);
  useEffect(() => {
    void useTovrin.getState().loadNudges();
  }, []);
  useEffect(() => {
    // Runs for a user who is signed in from the start, and again when a sign-in happens on the
    // way.
    if (signedIn) void useTovrin.getState().pullAccountNudges();
  }, [signedIn]);

  const [celebrates, setCelebrates] = useState(false);
  useEffect(() => {
    // Each arrival at the task step sets the mood anew, and leaving it ends the mood at once. The
    // cleanup stops the old timer, which could otherwise cut short a later celebration.
    setCelebrates(step === 'task');
    const timer = setTimeout(setCelebrates, CELEBRATES_MS, false);
    return () => clearTimeout(timer);
  }, [step]);

  // Takes a flag as its first argument, so buttons must call it through an arrow function; given
  // directly as onClick, it would take the click event for dropSteps and lose the steps.
  const finish = (dropSteps = false) => finishWelcome({ name: petName.chosen, task, dropSteps });
  // With 6 steps, at 4 goes on to 5, and at 5 is the last and finishes.
  const next = () => (at < steps.length - 1 ? way.goTo(at + 1) : finish());
  const afterSignIn = (who: SignedIn) => {
    // The store ends the welcome as soon as it has their documents.
    if (knownFrom(who)) return;
    // A user who did not wait for the answer has gone on by themselves.
    if (!wasOpen.current) return;
    // The closing and the move to another step are set together, so the focus effect below finds
    // the new step.
    setAccount('closed');
    // An account that has been through the welcome goes straight to the nudges, past the steps
    // before them; a new one takes the next step.
    if (who.onboarded) {
      petName.forget();
      way.goTo(steps.indexOf('nudges'));
    } else next();
  };

  // Once the plan is in, the main button no longer imports but goes on, and the ways to go back or
  // to skip the import disappear.
  const imported = plan.view.kind === 'done';
  // Stays true once it is set. Its change gives the main button a new key, and so a new element,
  // although the step is still the intro.
  const [introCut, setIntroCut] = useState(false);
  // A button for each thing that it does, so that the second half of a double click does not go on.
  const doing = `${step} ${introCut}`;
  // Unlocking counts as well, as the main button only appears then.
  const kept = useKeptFocus(`${doing} ${locked}`);
  const cutIntro = () => {
    // Ends the playing intro at its last state; the user needs a second press to leave the step.
    intro.current.finish();
    setIntroCut(true);
  };
  // Later entries override earlier ones, and a condition that is false spreads nothing. A step
  // without an entry keeps the plain button that goes on.
  const main = {
    label: t('onboard.next'),
    onClick: next,
    disabled: false,
    ...(step === 'intro' && { onClick: () => (intro.current.done ? next() : cutIntro()) }),
    ...(step === 'task' && { label: t('onboard.start'), disabled: task.aiState === 'loading' }),
    ...(step === 'planCopy' && { disabled: !plan.copied }),
    ...(step === 'planBack' &&
      (imported
        ? { label: t('onboard.start') }
        : {
            label: t(plan.busy ? 'onboard.plan.back.importing' : 'onboard.plan.back.import'),
            // Does not move on by itself: when the view becomes 'done', this same button turns
            // into the one that starts.
            onClick: () => void plan.importPasted(),
            disabled: !canImportPlan(plan.pasted, plan.busy),
          })),
  };

  // A user who goes on by a key in a step that is gone then, goes on by the next key too.
  useLayoutEffect(() => {
    // The body has the focus when the focused element was removed with its step. Focus that is
    // anywhere else is left alone.
    if (document.activeElement !== document.body) return;
    // The matches come in document order, not in that of the selectors, so a button within the
    // step is tried before the main button in the footer.
    const ways = layer.current?.querySelectorAll('.welcome-foot [data-next], .welcome-step .btn') ?? [];
    // Stops at the first button that takes the focus. The test of step holds in every case; it
    // makes the effect use its dependency.
    [...ways].some((way) => step && way.ariaDisabled !== 'true' && tryFocus(way));
  }, [step]);

  const accountOpen = account === 'open';
  // The keyboard comes along to the account. Back from there it goes on where it was, or with the step that follows.
  useEffect(() => {
    // On the welcome step the first footer button is the one that opened the account, if it is
    // still there. On a later step the first one may be the back button, so the main one is asked
    // for by its mark.
    const back = step === 'welcome' ? 'button' : '[data-next]';
    // By the time an effect runs, the page has its new inert attributes; before that, the input
    // could not take the focus.
    if (accountOpen) tryFocus(layer.current?.querySelector('.account-page input'));
    else if (wasOpen.current) tryFocus(layer.current?.querySelector(`.welcome-foot ${back}`));
    // Set last, since the lines above need the value from before. It starts as false, so the first
    // run moves no focus.
    wasOpen.current = accountOpen;
  }, [accountOpen, step]);
  // On macOS the header draws no window controls of its own and gets a class for that platform.
  const mac = window.api.window.platform === 'darwin';
  // Until this moment of the arrival, the footer and the controls at the end of the header are
  // inert and the pet says no name.
  const opened = hasCome('opens');
  return (
    <BackScope value={dialog.seq}>
      <div
        ref={layer}
        className={`welcome is-${step} pet-${arrival} ${opened ? 'is-open' : ''}`}
        style={{ zIndex: Z }}
        role="dialog"
        aria-modal="true"
        aria-label={t('onboard.welcomeGreeting')}
        tabIndex={-1}
      >
        <header className={`welcome-bar drag ${mac ? 'is-mac' : ''}`}>
          {signedIn && at >= 1 && !locked && (
            <Button look="bare" size="sm" className="no-drag" onClick={() => finish()}>
              {t('onboard.skip')}
            </Button>
          )}
          <span className="flex-1" />
          <span className="no-drag late flex" inert={!opened}>
            {step === 'welcome' && (
              <LangDropdown
                value={lang}
                options={LANGUAGES}
                label={t('onboard.langTitle')}
                onChange={(code) => void useTovrin.getState().setLanguage(code)}
              />
            )}
            <ThemeToggle />
          </span>
          {!mac && <WindowControls maximized={maximized} label={t} />}
        </header>

        <div className="welcome-page" inert={accountOpen}>
          <Home
            word={opened ? petName.shown.trim() : ''}
            mood={celebrates ? 'celebrating' : 'idle'}
            touchable={hasCome('there')}
            empty={step === 'token'}
            covered={accountOpen}
          />
          <section key={step} className={`welcome-step ${dir > 0 ? 'comes-next' : dir < 0 ? 'comes-back' : ''}`}>
            {step === 'welcome' && (
              <Hello
                greets={hasCome('greets')}
                opens={opened}
                name={petName.shown}
                onName={petName.change}
                onNext={next}
              />
            )}
            {step === 'color' && <ColorStep />}
            {step === 'intro' && (
              <>
                <h1>{t('onboard.introTitle')}</h1>
                <IntroPoints playedRef={introPlayed} skipRef={intro} />
              </>
            )}
            {step === 'nudges' && <NudgesStep />}
            {step === 'topics' && <TopicsStep topics={topics} onToggle={toggle} />}
            {step === 'token' && <TokenReveal topics={topics} {...keepsake.reveal} />}
            {step === 'task' && <FirstTask flow={task} onFinish={() => finish()} />}
            {step === 'planCopy' && (
              <PlanCopyPage
                flow={plan}
                onAlreadyCopied={() => {
                  // Marked before going on, so that the main button is enabled when the user comes
                  // back to this step.
                  plan.markCopied();
                  next();
                }}
              />
            )}
            {step === 'planBack' && <PlanBackPage flow={plan} />}
          </section>

          {step === 'task' && (
            <div className="ways">
              {task.hasSteps && (
                <Button look="bare" onClick={() => finish(true)}>
                  {t('onboard.ai.planLater')}
                </Button>
              )}
              <Button look="bare" onClick={way.openChatbot}>
                {t('onboard.task.planWithChatbot')}
              </Button>
            </div>
          )}
          {step === 'planBack' && !imported && (
            <div className="ways">
              <Button look="bare" disabled={plan.busy} onClick={() => finish()}>
                {t('onboard.plan.back.skip')}
              </Button>
            </div>
          )}

          <footer className="welcome-foot late" inert={!opened} {...kept}>
            <span>
              {step === 'welcome'
                ? isGuest && (
                    <Button look="bare" onClick={() => setAccount('open')}>
                      {t('onboard.haveAccount')}
                    </Button>
                  )
                : !locked &&
                  !(step === 'planBack' && imported) && (
                    <Button look="bare" disabled={plan.busy} onClick={way.back}>
                      {t('onboard.back')}
                    </Button>
                  )}
            </span>
            <span className="dots" aria-hidden="true">
              {at >= 1 && !locked && steps.map((one) => <i key={one} className={one === step ? 'is-here' : ''} />)}
            </span>
            <span>
              {!locked && (
                <Button key={doing} look="main" disabled={main.disabled} onClick={main.onClick} data-next>
                  {main.label}
                </Button>
              )}
            </span>
          </footer>
        </div>

        {account !== 'unopened' && (
          <div className={`welcome-page account-page ${accountOpen ? 'is-here' : ''}`} inert={!accountOpen}>
            <AccountSheet key={String(accountOpen)} onSignedIn={afterSignIn} onClose={() => setAccount('closed')} />
          </div>
        )}
      </div>
    </BackScope>
  );
}
