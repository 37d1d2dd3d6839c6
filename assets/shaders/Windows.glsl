// Houses and glass fronts. Texture coordinates are metres along the wall and up; a negative height means a roof. By day the
// windows mirror the sky; _Lights, 0 to 1, is the share of windows that are lit.
// _Storey: 3.4
// _Column: 2.6
// _GlassWide: 0.6
// _GlassTall: 0.6
// _GlassColor: 0.2 0.27 0.34 1
// _LightColor: 1 0.83 0.56 1
#ifdef VERTEX
out vec3 World, Light;
out vec2 At;
out vec4 Tint;
void main() {
    vec3 facing;
    Place(World, facing);
    At = TexturePoint;
    Tint = CornerColour;
    Light = Shine(World, facing, max(dot(facing, SunDirection.xyz), 0.0));
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World, Light;
in vec2 At;
in vec4 Tint;
uniform vec4 _Color, _GlassColor, _LightColor;
uniform float _Storey, _Column, _GlassWide, _GlassTall, _Lights;
void main() {
    vec3 wall = ToLinear(Tint.rgb * _Color.rgb) * Light;
    vec2 cell = At / vec2(_Column, _Storey), pane = abs(fract(cell) - 0.5) * 2.0;
    vec2 grain = fwidth(cell) * 2.0; // distant walls have a single colour, because their windows would flicker
    vec2 share = vec2(_GlassWide, _GlassTall), open = smoothstep(share + grain, share - grain, pane);
    float glass = At.y < -5.0 ? 0.0 : mix(open.x * open.y, share.x * share.y, clamp(max(grain.x, grain.y) - 0.5, 0.0, 1.0));
    vec3 inside = ToLinear(_GlassColor.rgb) * (Light * 0.5 + 0.4 * SkyAmbient.rgb);
    float chance = Hash(floor(cell) + 3.0);
    inside = mix(inside, ToLinear(_LightColor.rgb) * (0.35 + 0.9 * fract(chance * 13.0)), step(chance, _Lights));
    Pixel = vec4(ToScreen(Fogged(mix(wall, inside, glass), World)), 1);
}
#endif
