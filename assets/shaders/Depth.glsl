// What the sun sees.
#ifdef VERTEX
uniform mat4 Shadow;
void main() { gl_Position = Shadow * vec4(WorldPoint(Point), 1); }
#else
void main() {}
#endif
