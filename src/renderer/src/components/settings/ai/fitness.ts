/** The fault of a text that is meant for others or an AI; empty when it is fit for them. */
export async function fitness(text: string): Promise<string> {
  if (!text.trim()) return '';
  // The core looks once more when it is kept.
  const hit = await window.api.ai.moderate(text).catch(() => null);
  return hit?.category ?? '';
}
