import { request } from './operation';

export const social = {
  /** The next read of these goes to the service. A key that ends with a colon stands for all that begin with it. */
  invalidate: request<(keys: string[]) => void>('social:invalidate'),
};
