// Objects whose light was calculated in advance. _LightMap holds it at half of its brightness.
#ifdef VERTEX
out vec3 World;
out vec2 At, LightAt;
out vec4 Tint;
uniform vec4 _LightMap_ST; // scale, then offset
void main() {
    vec3 facing;
    Place(World, facing);
    At = PicturePoint();
    LightAt = TexturePoint * _LightMap_ST.xy + _LightMap_ST.zw;
    Tint = CornerColour;
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World;
in vec2 At, LightAt;
in vec4 Tint;
uniform sampler2D _MainTex, _LightMap;
uniform vec4 _Color, _TintColor;
uniform float _LightMapIndex;
void main() {
    vec4 surface = Tint * _Color * _TintColor;
#ifdef TEXTURED
    surface *= texture(_MainTex, At);
#endif
    Pixel = vec4(ToScreen(Fogged(ToLinear(surface.rgb) * texture(_LightMap, LightAt).rgb * 2.0, World)), 1);
}
#endif
