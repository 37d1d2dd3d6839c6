// A soft dark spot below the ball.
// blend: alpha
// _Color: 0 0 0 0.45
#ifdef VERTEX
out vec2 At;
void main() {
    vec3 world, facing;
    Place(world, facing);
    At = TexturePoint * 2.0 - 1.0;
    gl_Position = ViewProjection * vec4(world.x, world.y + 0.012, world.z, 1);
}
#else
in vec2 At;
uniform vec4 _Color;
void main() { Pixel = vec4(_Color.rgb, _Color.a * smoothstep(1.0, 0.15, length(At))); }
#endif
