// Signs, lines and whatever shines by itself.
// blend: alpha
// cull: off
#ifdef VERTEX
out vec2 At;
out vec4 Tint;
out vec3 World;
void main() {
    World = WorldPoint(Point);
    At = TexturePoint;
    Tint = CornerColour;
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec2 At;
in vec4 Tint;
in vec3 World;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
void main() { Pixel = texture(_MainTex, At + _MainTex_ST.zw) * Tint * _Color; }
#endif
