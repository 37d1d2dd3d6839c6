// Draws shadow casters into a shadow map, as the sun sees them.
#ifdef VERTEX
uniform mat4 Shadow;
out vec2 At;
void main() {
    vec3 world, facing;
    Place(world, facing);
    At = PicturePoint();
    gl_Position = Shadow * vec4(world, 1);
}
#else
in vec2 At;
#ifdef ALPHA_TESTED
uniform sampler2D _MainTex;
uniform float _Cutoff;
#endif
void main() {
#ifdef ALPHA_TESTED
    if (texture(_MainTex, At).a < _Cutoff) discard;
#endif
    Pixel = vec4(1);
}
#endif
