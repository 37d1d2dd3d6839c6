// The outfield: mown in stripes and a little uneven. Corners are coloured by how dry it is there.
#ifdef VERTEX
out vec3 World;
out vec4 Tint;
void main() {
    World = WorldPoint(Point);
    Tint = CornerColour;
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World;
in vec4 Tint;
uniform vec4 _Color, _StripeColor;
uniform float _StripeWidth;
void main() {
    float way = distance(World, CameraPlace.xyz);
    vec2 at = World.xz;
    float stripe = smoothstep(-0.12, 0.12, sin(at.x * 3.14159 / _StripeWidth));
    vec3 colour = mix(_Color.rgb, _StripeColor.rgb, stripe);
    colour *= 0.9 + 0.2 * Noise(at * 0.35);
#if TIER >= 2
    colour *= mix(0.82 + 0.36 * Noise(at * 9.0) * (0.6 + 0.8 * Noise(at * 31.0)), 1.0, smoothstep(8.0, 60.0, way));
#endif
    colour = ToLinear(colour * Tint.rgb);
    Pixel = vec4(ToScreen(Fogged(Lit(colour, World, vec3(0, 1, 0), 0.0), World)), 1);
}
#endif
