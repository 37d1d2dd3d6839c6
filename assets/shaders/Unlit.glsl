// Signs, lines and everything else whose colour does not depend on the light.
// blend: alpha
// cull: off
#ifdef VERTEX
out vec2 At;
out vec4 Tint;
uniform vec4 _MainTex_ST;
void main() {
    vec3 world, facing;
    Place(world, facing);
    At = PicturePoint() + _MainTex_ST.zw;
    Tint = CornerColour;
    gl_Position = ViewProjection * vec4(world, 1);
}
#else
in vec2 At;
in vec4 Tint;
uniform sampler2D _MainTex;
uniform vec4 _Color, _TintColor;
void main() {
    Pixel = Tint * _Color * _TintColor;
#ifdef TEXTURED
    Pixel *= texture(_MainTex, At);
#endif
}
#endif
