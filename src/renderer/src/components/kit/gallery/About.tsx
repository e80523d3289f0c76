/*
 * Shows two samples for the gallery: the About page opening over another page, and private text
 * that is masked while streamer mode is on. The first keeps what is open in local state. The
 * second reads and writes the mode in the app's store, so its switch reaches beyond the sample.
 */
import { useState } from 'react';
import { useTovrin } from '../../../store/index';
import { AboutView } from '../../about/AboutView';
import { SocialLinks } from '../../about/SocialLinks';
import { PageOver } from '../../panel/PageOver';
import { Button } from '../Button';
import { ModalShell } from '../ModalShell';
import { useMask } from '../mask';
import { Private, PrivateLine, usePrivateInput } from '../Private';
import { Switch } from '../Switch';
import { Tip } from '../Tip';
import { Frame } from './Pages';
import { Part, say } from './parts';

/**
 * One address stands in for each profile, as the links only need something to point to.
 */
const SOMEWHERE = 'https://tovrin.example';
const PROFILES = { youtube: SOMEWHERE, instagram: SOMEWHERE, tiktok: SOMEWHERE, x: SOMEWHERE, threads: SOMEWHERE };

export function About() {
  // Both buttons open the same view; 'feedback' also makes it scroll to that part. With null
  // nothing is laid over the page.
  const [open, setOpen] = useState<'top' | 'feedback' | null>(null);
  const close = () => setOpen(null);
  return (
    <Part title="About" about="A page can open over another, which is as it was when the user comes back.">
      <Frame className="h-180 max-w-155">
        <PageOver over={open && <AboutView onClose={close} scrollToFeedback={open === 'feedback'} />} onClose={close}>
          <ModalShell>
            <div className="stack justify-items-start">
              <Button onClick={() => setOpen('top')}>{say('About Tovrin')}</Button>
              <Button onClick={() => setOpen('feedback')}>{say('Share feedback')}</Button>
              <SocialLinks profiles={PROFILES} />
            </div>
          </ModalShell>
        </PageOver>
      </Frame>
    </Part>
  );
}

export function Masks() {
  // Read from the store and not kept here: the switch sets `streamerMode` there, and this
  // component is drawn again with the new value.
  const on = useTovrin((state) => state.streamerMode);
  // For text that goes into a prop, such as that of a tooltip, where the `Private` component can't
  // be used.
  const mask = useMask();
  // The two belong together: the props go on the input and the eye beside it. They are spread
  // last, so they win over what the input sets itself.
  const { inputProps, eye } = usePrivateInput();
  return (
    <Part
      title="On air"
      about="What is private is hidden from those who watch, also in tooltips, until the user looks."
    >
      <div className="stack">
        <div className="line">
          <Switch
            ariaLabel={say('Streamer mode')}
            checked={on}
            onChange={(streamerMode) => useTovrin.setState({ streamerMode })}
          />
          {say('Streamer mode')}
        </div>
        <Tip text={mask('Al')}>
          <Private value="Al" className="font-medium" />
        </Tip>
        <Private value="ada.winter.with.a.very.long.address@tovrin.example" className="max-w-50" />
        <PrivateLine render={(p) => say(`${p('Ben Okafor')} invited you to ${p('Readers')}.`)} />
        <label className="field max-w-80">
          <input defaultValue="sk-12345" aria-label={say('Key')} {...inputProps} />
          {eye}
        </label>
      </div>
    </Part>
  );
}
