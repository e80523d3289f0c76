import { isEmotion, type PetCosmetics, readCosmetics } from '../../../../shared/pet/look';
import { Blob } from './Blob';

/** The whole page of the hidden window that the core takes a picture of: the pet as the address describes it. */
export function PetSnapshot() {
  const query = new URLSearchParams(location.search);
  const look = lookIn(query.get('cos'));
  const face = query.get('face');
  return (
    <div className="fixed inset-0 grid place-items-center">
      <div className="size-[448px]">
        <Blob
          mood="idle"
          size="fill"
          skinOverride={look.blobSkin === 'plus' ? 'plus' : 'free'}
          cosmetics={look}
          expression={isEmotion(face) ? face : undefined}
        />
      </div>
    </div>
  );
}

function lookIn(json: string | null): Partial<PetCosmetics> {
  try {
    return readCosmetics(JSON.parse(json ?? ''));
  } catch {
    return {};
  }
}
