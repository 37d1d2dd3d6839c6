// The pitch. Texture coordinates are metres from its middle, across and along. It shows rolled earth with some grass, worn where
// balls bounce and bowlers' feet land, cracked when it is dry, and the white creases on top.
// _Color: 0.74 0.66 0.48 1
// _GrassColor: 0.42 0.53 0.27 1
// _Grass: 0.3
// _Cracks: 0.2
// _Wear: 0.4
// _Length: 20.12
#ifdef VERTEX
out vec3 World;
out vec2 At;
void main() {
    vec3 facing;
    Place(World, facing);
    At = TexturePoint;
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World;
in vec2 At;
uniform sampler2D _Turf;
uniform vec4 _Color, _GrassColor;
uniform float _Grass, _Cracks, _Wear, _Length, _Damp;

float Band(float way, float width, float grain) { return 1.0 - smoothstep(width - grain, width + grain, abs(way)); }
void main() {
    vec2 at = vec2(At.x, abs(At.y)); // both ends look the same
    float way = distance(World, CameraPosition.xyz), grain = 0.004 + way * 0.0009;
    float stumps = _Length * 0.5, fromStumps = at.y - stumps;
#if TIER >= 2
    float rough = texture(_Turf, At * vec2(0.23, 0.07)).g, blades = texture(_Turf, At * 0.7).r;
#else
    vec2 turf = texture(_Turf, At * vec2(0.5, 0.3)).rg;
    float blades = turf.r, rough = turf.g;
#endif
    float grass = _Grass * smoothstep(0.15, 0.75, rough + _Grass * 0.5);
    float worn = _Wear * (exp(-pow((fromStumps + 5.5) * 0.5, 2.0)) * 0.6 * exp(-At.x * At.x) +               // worn at a good length, where most balls bounce
                          exp(-pow((fromStumps + 1.4) * 0.9, 2.0) - pow((abs(At.x) - 0.75) * 2.2, 2.0)));     // worn by the bowlers' follow-through
    grass *= 1.0 - clamp(worn * 1.6, 0.0, 1.0);
    vec3 colour = mix(_Color.rgb, _GrassColor.rgb, grass);
    colour *= 0.94 + 0.12 * rough;
    colour = mix(colour, _Color.rgb * vec3(0.86, 0.8, 0.72), clamp(worn * (0.5 + rough), 0.0, 0.8));
    colour *= 0.8 + 0.4 * mix(0.5, blades, 0.35 + 0.65 * grass);
#if TIER >= 2
    if (_Cracks > 0.0) // between plates of dried earth
        colour *= 1.0 - _Cracks * 0.5 * (1.0 - smoothstep(0.0, 0.07 + way * 0.01, texture(_Turf, At * vec2(0.37, 0.3)).b)) * smoothstep(60.0, 5.0, way);
#endif
    // Grass grows in from the sides, and looks as trodden as on the strips beside the pitch.
    float inside = min(1.525 - abs(at.x), 12.5 - at.y) + (blades + rough - 1.0) * 0.25;
    colour = mix(mix(vec3(0.66, 0.6, 0.42), _GrassColor.rgb, 0.55 + 0.4 * _Grass) * (0.7 + 0.6 * blades), colour, smoothstep(0.0, 0.16, inside));
    colour *= 1.0 - 0.28 * _Damp;
    // The creases: one through the stumps, one 1.22 m in front of them, and the two return creases that lead back from there.
    float side = Band(at.x, 1.32 + 0.025, grain);
    float chalk = Band(fromStumps, 0.025, grain) * side;
    chalk = max(chalk, Band(fromStumps + 1.22, 0.025, grain) * Band(at.x, 1.83, grain));
    chalk = max(chalk, Band(abs(at.x) - 1.32, 0.025, grain) * smoothstep(-1.22 - grain, -1.22 + grain, fromStumps) *
                           (1.0 - smoothstep(1.2 - grain, 1.2 + grain, fromStumps)));
    colour = mix(colour, vec3(0.95), chalk * (0.82 + 0.18 * rough - 0.3 * clamp(worn, 0.0, 1.0)));
    Pixel = vec4(ToScreen(Fogged(Lit(ToLinear(colour), World, vec3(0, 1, 0), _Damp * 0.25), World)), 1);
}
#endif
