// Draws only the back faces of a mesh. Around a slightly smaller mesh in the same place they make an outline.
// cull: off
#ifdef VERTEX
void main() {
    vec3 world, facing;
    Place(world, facing);
    gl_Position = ViewProjection * vec4(world, 1);
}
#else
uniform vec4 _Color;
void main() {
    if (gl_FrontFacing) discard;
    Pixel = _Color;
}
#endif
