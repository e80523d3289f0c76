import type { DeskView } from './deskView';

new EventSource('desk/events').onmessage = ({ data }) => {
  const view = JSON.parse(data) as DeskView;
  document.body.textContent = JSON.stringify(view, null, 2);
};
