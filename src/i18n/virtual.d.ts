/** Made by the build: for each language that the program speaks the texts of the first frame, and all others. */
declare module 'virtual:texts' {
  type Load = () => Promise<{ catalog: Readonly<Record<string, string>> }>;
  export const texts: Readonly<Record<string, { frame: Load; rest: Load }>>;
}
