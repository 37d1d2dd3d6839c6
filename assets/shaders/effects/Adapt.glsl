// The brightness that the eye has adapted to, _fDT seconds after the last frame. It takes two bytes: with one, the small steps
// would be rounded away.
// full screen
uniform sampler2D _MainTex;
uniform sampler2D _LastLuminance;
uniform float _fDT;
void main() {
    vec2 last = texture(_LastLuminance, vec2(0.5)).rg;
    float now = mix(last.x + last.y / 255.0, texture(_MainTex, vec2(0.5)).r, 1.0 - exp(-1.5 * _fDT)) * 255.0;
    Pixel = vec4(floor(now) / 255.0, fract(now), 0, 1);
}
