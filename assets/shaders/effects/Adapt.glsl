// The brightness that the eye has got used to, _fDT seconds later. It takes two bytes: with one it would stop half way.
// full screen
uniform sampler2D _MainTex;
uniform sampler2D _LastLuminance;
uniform float _fDT;
void main() {
    vec2 last = texture(_LastLuminance, vec2(0.5)).rg;
    float now = mix(last.x + last.y / 255.0, texture(_MainTex, vec2(0.5)).r, 1.0 - exp(-1.5 * _fDT)) * 255.0;
    Pixel = vec4(floor(now) / 255.0, fract(now), 0, 1);
}
