// Lines, trails and particles, which fade out towards their edges.
// blend: alpha
// cull: off
#ifdef VERTEX
out vec2 At;
out vec4 Tint;
void main() {
    At = TexturePoint;
    Tint = CornerColour;
    gl_Position = ViewProjection * vec4(Point, 1);
}
#else
in vec2 At;
in vec4 Tint;
void main() { Pixel = vec4(Tint.rgb, Tint.a * smoothstep(1.0, 0.55, length(At))); }
#endif
