import type { ComponentType } from 'react';
import type { StoryFigure as Kind } from '../../../../../shared/stories/document';
import { StreakClimbStage } from '../../celebrations/climb/StreakClimbStage';
import { BadgeGallery } from './BadgeGallery';
import { SignUpCard, StreamCard } from './cards';
import { DuoSky, GroupSky } from './Sky';
import { StrangerScene } from './StrangerScene';
import { TallyBoard } from './TallyBoard';
import './figures.css';

/** Small pictures of what the program can do. The user's own pet is in them as it is now; everything else is made up. */
const FIGURES: Record<Kind, ComponentType<{ active: boolean }>> = {
  duoSky: DuoSky,
  groupSky: GroupSky,
  badgeGallery: BadgeGallery,
  stranger: StrangerScene,
  streakClimb: ({ active }) => <StreakClimbStage play={active} lift />,
  tally: TallyBoard,
  signUp: SignUpCard,
  stream: StreamCard,
};

export function StoryFigure({ kind, active }: { kind: Kind; active: boolean }) {
  const Figure = FIGURES[kind];
  return <Figure active={active} />;
}
