// Images that are painted on the grass.
// blend: alpha
// _Strength: 0.6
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
uniform sampler2D _MainTex;
uniform vec4 _Color;
uniform float _Strength;
void main() {
    vec4 paint = texture(_MainTex, At);
    vec3 light = Lit(ToLinear(paint.rgb * _Color.rgb), World, vec3(0, 1, 0), 0.0);
    Pixel = vec4(ToScreen(Fogged(light, World)), paint.a * _Strength * (0.8 + 0.4 * Noise(World.xz * 3.0)));
}
#endif
