// All solid objects that have no shader of their own.
#ifdef VERTEX
out vec3 World, Facing;
out vec2 At;
out vec4 Tint;
out vec3 Light;
uniform vec4 _MainTex_ST; // set by Material::SetOffset: z and w move the texture
void main() {
    Place(World, Facing);
    At = PicturePoint() + _MainTex_ST.zw;
    Tint = CornerColour;
#if TIER < 2
    Light = Shine(World, Facing, max(dot(Facing, SunDirection.xyz), 0.0)); // calculated for each vertex, without shadows and gloss, for slow devices
#endif
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World, Facing;
in vec2 At;
in vec4 Tint;
in vec3 Light;
uniform sampler2D _MainTex;
uniform vec4 _Color, _TintColor;
uniform float _Gloss, _Cutoff, _Emission;
void main() {
    vec4 surface = Tint * _Color * _TintColor;
#ifdef TEXTURED
    surface *= texture(_MainTex, At);
#endif
#ifdef ALPHA_TESTED
    if (surface.a < _Cutoff) discard;
#endif
    vec3 colour = ToLinear(surface.rgb);
#if TIER < 2
    vec3 light = colour * Light;
#else
    vec3 light = Lit(colour, World, normalize(Facing), _Gloss);
#endif
    Pixel = vec4(ToScreen(Fogged(mix(light, colour * 1.6, _Emission), World)), 1);
}
#endif
