// The far side of a shape only: around a smaller one in the same place it is its outline.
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
