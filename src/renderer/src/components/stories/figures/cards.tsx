/*
 * Two still cards built from the same parts: one for signing up, one for what a stream shows.
 * Address, code, clock and plan are fixed samples and no state is kept, so nothing here runs or
 * can be filled in. Labels go through `t`, and the user's own pet stands in both.
 */
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { Blob } from '../../pet/Blob';
import { OtherPet } from './OtherPet';

/**
 * The digits serve as React keys too, so no digit may come twice.
 */
const CODE = ['4', '0', '7', '2', '9', '5'];

/** An address, a code, and the pet is glad. */
export function SignUpCard() {
  const t = useT();
  return (
    <div className="figure-card is-raised">
      <div className="figure-field figure-email">
        <Icon name="email" size={18} className="flex-none text-[#a5b4fc]" />
        <span className="cut">robin@example.com</span>
      </div>
      <div className="figure-code num">
        {CODE.map((digit) => (
          <span key={digit} className="figure-field">
            {digit}
          </span>
        ))}
      </div>
      <div>
        <span className="figure-joined">
          <Blob mood="idle" expression="delighted" size={68} />
          <i className="figure-tick">
            <Icon name="check" size={12} strokeWidth={3} />
          </i>
        </span>
        <span className="figure-invite">
          <Icon name="gift" size={14} />
          {t('signup.invite.link')}
        </span>
      </div>
    </div>
  );
}

/**
 * One small pet for each colour, which is also its key, so the colours must differ. Together with
 * the user's own pet they make three, the `n: 3` that the card's last line is given; a change here
 * needs a change there.
 */
const VIEWERS = ['amber', 'mint'];

/** The picture that the viewers of a stream see. */
export function StreamCard() {
  const t = useT();
  return (
    <div className="figure-card is-raised">
      <div className="figure-air">
        <b className="figure-live">
          <i className="figure-dot" />
          {t('streamer.onAir')}
        </b>
        <span className="num cut">
          {t('timer.focus')} · {t('overlay.plan', { n: 1, total: 4, focus: 50, brk: 10 })}
        </span>
      </div>
      <div>
        <Blob mood="focused" expression="focus" size={72} />
        <span className="figure-time num">38:24</span>
      </div>
      <div>
        {VIEWERS.map((color) => (
          <OtherPet key={color} color={color} mood="focused" expression="focus" size={34} />
        ))}
        <span className="text-[rgb(255_255_255/0.7)]">{t('overlay.focusing', { n: 3 })}</span>
      </div>
    </div>
  );
}
