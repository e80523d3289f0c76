import { type ReactNode, useState } from 'react';

interface TabSwitchProps<Key extends string> {
  activeKey: Key;
  /** All tabs as they stand in the row. */
  order: readonly Key[];
  className?: string;
  children: ReactNode;
}

/** The active tab's content, which comes in from the side that the tab lies on. */
export function TabSwitch<Key extends string>({ activeKey, order, className = '', children }: TabSwitchProps<Key>) {
  const [shown, setShown] = useState({ key: activeKey, forward: true });
  if (shown.key !== activeKey) {
    setShown({ key: activeKey, forward: order.indexOf(activeKey) >= order.indexOf(shown.key) });
  }
  return (
    <div key={activeKey} className={`${shown.forward ? 'tab-forward' : 'tab-backward'} ${className}`}>
      {children}
    </div>
  );
}
