/** The name of somebody in a room, on a screen that others may be watching. */
interface Member {
  name: string;
  petName?: string | null;
  /** The name that they want to have there. */
  streamName?: string | null;
}

/** Null while there is nothing to call them by: on air, nobody's own name is shown. */
export function onStreamName({ name, streamName }: Member, streaming: boolean, isMe = false): string | null {
  if (!streaming) return name;
  return (!isMe && streamName?.trim()) || null;
}

export function memberLabel(member: Member, streaming: boolean, isMe = false): string | null {
  const name = onStreamName(member, streaming, isMe);
  return member.petName && !streaming ? `${member.petName} (${name})` : name;
}
