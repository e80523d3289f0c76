/*
 * Shows constellation art and the pieces around it: cards, title rows, captions, badges and the
 * eye buttons. Two sample days, made once on import, feed the drawings, and the rest gets fixed
 * props. The handlers are empty, so a pin or an eye keeps the state it was given, and both states
 * of the eye are placed side by side.
 */
import { aSky } from '../../../testing/skies';
import { ConstellationArt } from '../../sky/art/ConstellationArt';
import { ArtSky, DarkSky, SkyBox, SkyCard } from '../../sky/art/frames';
import { ArtBadge, ArtCaption, ArtTitleRow, ContributorsBox, ProfileEye } from '../../sky/art/heading';
import { Button } from '../Button';
import { Part, say } from './parts';

/**
 * Drawn with a label and with its last dot named as the newest. For a day without dots,
 * `at(-1)?.id` would give undefined and no dot would be named.
 */
const GROWING = aSky('2026-03-07', 9);
/**
 * The same day goes into a square and a 4:3 frame, which shows how one drawing fits different
 * shapes.
 */
const FOUND = aSky('2026-03-08', 20);

export const Skies = () => (
  <Part
    title="Skies"
    about="The night is the same behind all of them, and dark in every theme. Each star lights the air around it."
  >
    <div className="flex flex-col gap-4">
      <SkyBox>
        <ConstellationArt day={GROWING} label="still a secret" newest={GROWING.dots.at(-1)?.id} />
      </SkyBox>
      <div className="grid grid-cols-3 gap-3">
        <ArtSky className="aspect-square">
          <ConstellationArt day={FOUND} />
        </ArtSky>
        <ArtSky className="aspect-4/3">
          <ConstellationArt day={FOUND} />
        </ArtSky>
        <ArtSky className="aspect-square">
          <DarkSky>{say('the sky is still dark')}</DarkSky>
        </ArtSky>
      </div>
      <SkyCard
        title={say('An expedition with Noa')}
        subtitle={say('11 stars so far')}
        action={<Button size="sm">{say('Step away')}</Button>}
        chevron
        ariaLabel={say('An expedition with Noa')}
        onClick={() => {}}
      />
      <ArtTitleRow
        title={say('Before the exam')}
        badge={{ kind: 'duo', name: say('Noa') }}
        pin={{ on: true, onToggle: () => {} }}
      />
      <ArtCaption label={say('Before the exam')} date={say('Saturday, March 7, 2026')} />
      <div className="line">
        <ArtBadge kind="solo" />
        <ArtBadge kind="group" name={say('Biology')} />
        <ProfileEye surface="art" on onToggle={() => {}} />
        <ProfileEye surface="art" on={false} onToggle={() => {}} />
        <ProfileEye surface="page" on={false} onToggle={() => {}} />
      </div>
      <ContributorsBox names={['Noa', 'Emre']} hidden={3} />
    </div>
  </Part>
);
