const ID = 'medal-lights';

/** The soft light from the upper left, the gold and the night sky. */
const LIGHTS = `<defs>
<radialGradient id="medal-light" cx=".32" cy=".22" r=".8"><stop stop-color="#fff" stop-opacity=".42"/><stop offset=".75" stop-color="#fff" stop-opacity="0"/></radialGradient>
<linearGradient id="medal-gold" x1=".15" y1=".05" x2=".85" y2=".95"><stop stop-color="#fff3c8"/><stop offset=".45" stop-color="#f8d06b"/><stop offset="1" stop-color="#dc9b36"/></linearGradient>
<radialGradient id="medal-night" cx=".36" cy=".25" r=".9"><stop stop-color="#4a4f9c"/><stop offset=".55" stop-color="#262a5e"/><stop offset="1" stop-color="#12142f"/></radialGradient>
</defs>`;

/** All medals of the page share their lights: a wall of them would else hold some hundred gradients. */
export function shareLights(): void {
  if (document.getElementById(ID)) return;
  const lights = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  lights.id = ID;
  lights.setAttribute('aria-hidden', 'true');
  lights.setAttribute('style', 'position:absolute;width:0;height:0');
  lights.innerHTML = LIGHTS;
  document.body.append(lights);
}
