// Everything solid that has no look of its own.
#ifdef VERTEX
out vec3 World, Facing;
out vec2 At;
out vec4 Tint;
void main() {
    World = WorldPoint(Point);
    Facing = WorldNormal(Normal);
    At = TexturePoint;
    Tint = CornerColour;
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World, Facing;
in vec2 At;
in vec4 Tint;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST; // set by SetOffset: z and w move the picture
uniform vec4 _Color;
uniform float _Gloss, _Cutoff, _Emission;
void main() {
    vec4 surface = texture(_MainTex, At + _MainTex_ST.zw) * Tint * _Color;
    if (surface.a < _Cutoff) discard;
    vec3 colour = ToLinear(surface.rgb);
    Pixel = vec4(ToScreen(Fogged(mix(Lit(colour, World, normalize(Facing), _Gloss), colour * 1.6, _Emission), World)), 1);
}
#endif
