// The outfield, mown up and down: every other stripe leans away from the camera and looks lighter. Vertex colours show how dry
// the grass is; their alpha is how much of it is left.
// _StripeWidth: 4
// _StripeKind: 0
#ifdef VERTEX
out vec3 World;
out vec4 Tint;
void main() {
    vec3 facing;
    Place(World, facing);
    Tint = CornerColour;
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World;
in vec4 Tint;
uniform sampler2D _Turf;
uniform vec4 _Color, _StripeColor;
uniform float _StripeWidth, _StripeKind; // the mowing pattern: 0 stripes, 1 squares, 2 rings
void main() {
    vec3 view = CameraPosition.xyz - World;
    float way = length(view);
    vec2 at = World.xz;
    float soft = 0.05 + way * 0.004; // distant edges are softer, because they would flicker otherwise
    float stripe = smoothstep(-soft, soft, sin((_StripeKind == 2.0 ? length(at) : at.x) * 3.14159 / _StripeWidth));
    if (_StripeKind == 1.0) stripe = abs(stripe - smoothstep(-soft, soft, sin(at.y * 3.14159 / _StripeWidth)));
    float lean = 0.45 + 0.55 * abs(view.z) / way; // stripes differ most when seen along the mower's direction
    vec3 colour = mix(_Color.rgb, _StripeColor.rgb, 0.5 + (stripe - 0.5) * lean);
    vec2 turf = texture(_Turf, at * 0.55).rg;
    float blades = turf.r, patches = 0.5 + (turf.g - 0.5) * 0.35; // weak, because the repetition of the texture would be visible otherwise
#if TIER >= 2
    patches = texture(_Turf, at * 0.021).g * 0.7 + patches * 0.3;
#endif
    colour *= (0.88 + 0.24 * patches) * (0.62 + 0.76 * blades);
    colour.r *= 1.0 + 0.16 * (patches - 0.5);
    if (FogRange.z > 0.0) colour *= mix(vec3(0.78, 0.86, 0.95), vec3(0.56, 0.7, 0.87), smoothstep(10.0, 78.0, length(at))); // grass looks bluer by floodlight
    float left = clamp(Tint.a + (blades + patches - 1.0) * 3.0 * Tint.a * (1.0 - Tint.a), 0.0, 1.0); // grass thins out in tufts, not evenly
    colour = mix(vec3(0.66, 0.6, 0.42) * (0.9 + 0.2 * patches), colour, left);
    Pixel = vec4(ToScreen(Fogged(Lit(ToLinear(colour * Tint.rgb), World, vec3(0, 1, 0), 0.0), World)), 1);
}
#endif
