// A soft dark spot below a character, where no real shadows are drawn. By floodlight it has four faint arms, which point away
// from the masts around the ground.
// blend: alpha
// for want of a shadow
// _Color: 0 0 0 0.45
// _Height: 1.7
#ifdef VERTEX
out vec2 At, Away;
uniform float _Height;
void main() {
    vec3 world, facing;
    Place(world, facing);
#ifdef SKINNED
    vec2 middle = world.xz;
#else
    vec2 middle = Model[3].xz;
#endif
    float size = FogRange.z > 0.0 ? _Height * 2.4 : 1.0;
    At = (TexturePoint * 2.0 - 1.0) * size;
    Away = (world.xz - middle) * size;
    gl_Position = ViewProjection * vec4(middle.x + Away.x, world.y + 0.012, middle.y + Away.y, 1);
}
#else
in vec2 At, Away;
uniform vec4 _Color;
uniform float _Height;
void main() {
    float dark = smoothstep(1.0, 0.15, length(At));
    if (FogRange.z > 0.0) {
        vec2 arms = abs(vec2(Away.x + Away.y, Away.x - Away.y)) * 0.7071;
        float along = max(arms.x, arms.y) / _Height, across = min(arms.x, arms.y) / _Height;
        float wide = 0.07 + 0.07 * smoothstep(0.1, 0.6, along) - 0.06 * smoothstep(0.72, 0.85, along); // the shadow's width at the legs, the trunk and the head
        dark = max(dark * 0.8, 0.42 * smoothstep(wide, wide * 0.35, across) * smoothstep(1.0, 0.3, along));
    }
    Pixel = vec4(_Color.rgb, _Color.a * dark);
}
#endif
