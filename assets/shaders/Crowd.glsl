// Spectators on a stand. One long upright strip shows a whole row. Texture coordinates: x counts the seats (0.55 m each, no
// number twice on a ground); y goes up from the feet (0 to 1 for 1.6 m), plus 4 for each step deeper under a roof, up to 7 steps.
// The vertex colour is what most spectators wear there, its alpha the share of taken seats. _Excitement, 0 to 1: how many jump up
// with their arms in the air. _Flash: how often cameras flash.
// cull: off
// _ShirtA: 0.16 0.32 0.68 1
// _ShirtB: 0.88 0.7 0.2 1
// _Excitement: 0.08
#ifdef VERTEX
out vec3 World, Ambient, Sun;
out vec2 At;
out vec4 Tint;
void main() {
    vec3 facing;
    Place(World, facing);
    float roof = floor(TexturePoint.y / 4.0);
    At = vec2(TexturePoint.x, TexturePoint.y - roof * 4.0);
    Tint = CornerColour;
    Ambient = Shine(World, normalize(facing + vec3(0, 0.6, 0)), 0.0) * (1.0 - 0.07 * roof);
    Sun = SunColour.rgb * (max(dot(facing, SunDirection.xyz), 0.0) * 0.6 + 0.25) * (1.0 - 0.12 * roof); // heads and shoulders catch sunlight from every direction
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World, Ambient, Sun;
in vec2 At;
in vec4 Tint;
uniform vec4 _ShirtA, _ShirtB;
uniform float _Excitement, _Flash;

const vec3 Clothes[8] = vec3[8](vec3(0.92, 0.91, 0.88), vec3(0.22, 0.24, 0.3), vec3(0.36, 0.46, 0.6), vec3(0.72, 0.66, 0.55),
                                vec3(0.5, 0.2, 0.2), vec3(0.3, 0.42, 0.32), vec3(0.83, 0.83, 0.86), vec3(0.45, 0.38, 0.52));
void main() {
    float seat = floor(At.x), one = Hash(vec2(seat, 3.0)), two = Hash(vec2(seat, 11.0)), three = Hash(vec2(seat, 29.0));
    if (one > Tint.a) discard;
    float beat = CameraPosition.w * (1.3 + 2.2 * two) + one * 40.0;
    bool isUp = three < _Excitement;
    float stir = sin(beat * 0.6), lift = (isUp ? 0.2 + 0.09 * abs(sin(beat * 2.2)) : 0.008 * sin(beat)) - 0.1 * fract(three * 7.0);
    // The position in metres from the middle of the seat, for somebody who sits.
    vec2 at = vec2((At.x - seat - 0.5) * 0.55 - 0.025 * stir - (two - 0.5) * 0.07, At.y * 1.6 - lift);

    float head = length((at - vec2(0.012 * stir, 1.13)) * vec2(1.3, 1.0)) - 0.118;
    float above = max(at.y - 0.86, 0.0) / 0.125, wide = (0.17 + 0.045 * smoothstep(0.5, 0.8, at.y)) * sqrt(max(1.0 - above * above, 0.0));
    float body = max(abs(at.x) - max(wide, 0.055), at.y - 1.05); // the body, with the neck
    float arms = 1.0;
    if (isUp) {
        vec2 hand = vec2(0.2 + 0.05 * sin(beat * 3.0), 1.36), from = vec2(abs(at.x), at.y) - vec2(0.19, 0.88), along = hand - vec2(0.19, 0.88);
        arms = length(from - along * clamp(dot(from, along) / dot(along, along), 0.0, 1.0)) - 0.042;
    }
    if (min(min(head, body), arms) > 0.0) discard;

    vec3 shirt = three < 0.45 ? Tint.rgb : three < 0.57 ? _ShirtA.rgb : three < 0.65 ? _ShirtB.rgb : Clothes[int(one * 97.0) & 7];
    vec3 skin = mix(vec3(0.4, 0.26, 0.18), vec3(0.85, 0.67, 0.55), two * two);
    vec3 colour = shirt * (0.8 + 0.2 * one);
    if (at.y < 0.52) colour = mix(vec3(0.16, 0.17, 0.21), vec3(0.42, 0.4, 0.38), step(0.6, fract(two * 5.0))) * (0.6 + 0.8 * at.y);
    else if (!isUp && abs(at.y - 0.56) < 0.04 && abs(at.x) < 0.11) colour = skin; // hands in the lap
    if (at.y > 0.965) colour = skin * 0.8;
    if (arms < min(head, body)) colour = at.y > 1.0 ? skin : shirt;
    if (head < 0.0) {
        float cap = fract(one * 13.0);
        colour = at.y + 0.25 * abs(at.x) > 1.17 ? (cap < 0.3 ? shirt : cap < 0.38 ? vec3(0.9) : vec3(0.11, 0.085, 0.07) * (1.0 + 2.0 * step(0.85, two))) : skin;
    }
    colour *= 1.0 - 0.45 * smoothstep(0.06, 0.24, abs(at.x + 0.03)); // darker towards the sides, so that the body looks round
    vec3 light = Ambient;
#if TIER >= 3
    light += Sun * SunReaches(World, vec3(0, 1, 0));
#else
    light += Sun;
#endif
    light *= ToLinear(colour);
#if TIER >= 1
    if (_Flash > 0.0 && Hash(vec2(seat, floor(CameraPosition.w * 12.0))) < _Flash * 0.004) light += 8.0 * smoothstep(0.12, 0.0, length(at - vec2(0.0, 1.05)));
#endif
    Pixel = vec4(ToScreen(Fogged(light, World)), 1);
}
#endif
