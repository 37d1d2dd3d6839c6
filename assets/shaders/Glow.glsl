// The glare of lamps. All four vertices of a lamp lie in its centre (MeshBuilder::Glow) and are moved apart here. A lamp that
// points at the camera is brightest.
// blend: add
// cull: off
// _Size: 3
#ifdef VERTEX
uniform float _Size; // metres
out vec2 At;
out vec4 Tint;
void main() {
    vec3 world, facing;
    Place(world, facing);
    vec3 view = CameraPosition.xyz - world;
    float way = length(view);
    At = TexturePoint * 2.0 - 1.0;
    Tint = CornerColour * (0.15 + 0.85 * pow(max(dot(facing, view / way), 0.0), 2.0));
    gl_Position = ViewProjection * vec4(world + view * min(0.5, _Size / way), 1);
    vec2 lens = vec2(length(vec3(ViewProjection[0].x, ViewProjection[1].x, ViewProjection[2].x)),
                     length(vec3(ViewProjection[0].y, ViewProjection[1].y, ViewProjection[2].y)));
    gl_Position.xy += At * lens * _Size;
}
#else
in vec2 At;
in vec4 Tint;
uniform vec4 _Color;
void main() {
    float out_ = length(At), glow = max(1.0 - out_, 0.0);
    float streak = max(1.0 - abs(At.x), 0.0) * smoothstep(0.05, 0.0, abs(At.y)) * 0.25;
    Pixel = vec4(_Color.rgb * Tint.rgb, Tint.a * (glow * glow * 0.45 + smoothstep(0.22, 0.08, out_) + streak * glow));
}
#endif
