import { startStandIn } from '../../test/service/service';
import { settleIn, visitAll } from '../screens/tour';
import { withPanel } from './program';
import { memoryOf } from './scenes';

/** The memory of the panel in MB, after all of its pages were opened and closed once, and after four more times. */
export async function measurePages(): Promise<{ first: number; last: number }> {
  const service = await startStandIn();
  try {
    return await withPanel(async (panel) => {
      const group = await settleIn(panel, service);
      await visitAll(panel, group);
      const memory = await memoryOf(panel);
      const first = await memory();
      for (let nth = 0; nth < 4; nth++) await visitAll(panel, group);
      return { first, last: await memory() };
    }, service.address);
  } finally {
    await service.close();
  }
}
