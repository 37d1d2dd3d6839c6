// People on a stand, a whole row on one long upright strip. The texture's point counts the seats (x, never the same number twice
// on a ground) and goes from the seat's foot to above their heads (y, 0 to 1 for 1.35 m). The corner's colour is what most of them
// wear there, its alpha how many seats are taken. They stir, and jump when _Excitement rises.
// cull: off
// _ShirtA: 0.16 0.32 0.68 1
// _ShirtB: 0.93 0.75 0.18 1
// _Excitement: 0.1
#ifdef VERTEX
out vec3 World, Light;
out vec2 At;
out vec4 Tint;
void main() {
    vec3 facing;
    Place(World, facing);
    At = TexturePoint;
    Tint = CornerColour;
    Light = Shine(normalize(facing + vec3(0, 0.6, 0)), max(dot(facing, SunDirection.xyz), 0.0) * 0.6 + 0.25);
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World, Light;
in vec2 At;
in vec4 Tint;
uniform vec4 _ShirtA, _ShirtB;
uniform float _Excitement, _Flash;
void main() {
    float seat = floor(At.x), one = Hash(vec2(seat, 3.0)), two = Hash(vec2(seat, 11.0)), three = Hash(vec2(seat, 29.0));
    if (one > Tint.a) discard;
    float beat = CameraPlace.w * (1.3 + 2.2 * two) + one * 40.0;
    float joy = step(three, _Excitement);
    float hop = joy * abs(sin(beat * 2.0)) * 0.16 + 0.012 * sin(beat);
    vec2 at = vec2(At.x - seat - 0.5 - 0.05 * sin(beat * 0.6) - (two - 0.5) * 0.16, At.y - hop - (three - 0.5) * 0.07);
    float grain = fwidth(At.y) * 0.7 + 0.01;

    float head = length(at * vec2(0.42, 1.0) - vec2(0, 0.66)) - 0.088;                // a seat is half as wide as the strip is high
    float body = max(abs(at.x) - 0.36 + 0.5 * max(at.y - 0.42, 0.0), at.y - 0.57) * 0.8;
    float arms = 1.0;
    if (joy > 0.0) arms = max(abs(abs(at.x) - 0.3 - 0.08 * sin(beat * 3.0) * (at.y - 0.5)) - 0.05, max(0.45 - at.y, at.y - 0.92));
    float shape = min(min(head, body), arms);
    if (shape > 0.0) discard;

    vec3 shirt = three < 0.42 ? Tint.rgb : three < 0.58 ? _ShirtA.rgb : three < 0.7 ? _ShirtB.rgb : three < 0.82 ? vec3(0.9) : vec3(one, two, fract(one * 7.0)) * 0.75 + 0.08;
    vec3 skin = mix(vec3(0.36, 0.22, 0.15), vec3(0.87, 0.68, 0.55), two);
    vec3 hair = one * 9.0 - floor(one * 9.0) < 0.25 ? shirt : vec3(0.12, 0.09, 0.07) + 0.25 * step(0.8, two);
    float isHead = 1.0 - smoothstep(-grain, grain, head - max(body, -0.02) * 0.0);
    vec3 colour = mix(shirt * (0.72 + 0.28 * smoothstep(0.0, 0.5, at.y)), mix(skin, hair, smoothstep(0.68, 0.68 + grain, at.y + 0.1 * abs(at.x))), isHead);
    if (arms < min(head, body)) colour = at.y > 0.8 ? skin : shirt;
    colour *= 1.0 - 0.35 * smoothstep(0.1, 0.42, abs(at.x)); // round
    vec3 light = ToLinear(colour) * Light;
#if TIER >= 2
    if (_Flash > 0.0) light += 6.0 * step(1.0 - _Flash * 0.004, Hash(vec2(seat, floor(CameraPlace.w * 12.0)))) * step(abs(at.y - 0.62), 0.1);
#endif
    Pixel = vec4(ToScreen(Fogged(light, World)), 1);
}
#endif
