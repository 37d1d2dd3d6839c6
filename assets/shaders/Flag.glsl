// Cloth in the wind. Texture coordinates: x goes from the pole (0) to the free end (1), y up. Flags whose vertices have less
// alpha are held by spectators, who swing them.
// cull: off
#ifdef VERTEX
out vec3 World, Light;
out vec4 Tint;
void main() {
    vec3 facing;
    Place(World, facing);
    float away = TexturePoint.x, phase = dot(World.xz, vec2(0.37, 0.23)), beat = CameraPosition.w * 5.0 + phase;
    float wave = sin(beat - away * 5.0 + TexturePoint.y * 0.8);
    World += facing * (wave * away * 0.22);
    World.y -= away * away * 0.12;
    if (CornerColour.a < 0.9) World += vec3(facing.z, 0, -facing.x) * sin(CameraPosition.w * 2.6 + phase * 9.0) * 0.35 + vec3(0, 0.12 * sin(CameraPosition.w * 4.1 + phase * 5.0), 0);
    Tint = vec4(CornerColour.rgb * (0.86 + 0.14 * wave * away), 1);
    Light = Shine(World, vec3(0, 1, 0), 0.35);
    gl_Position = ViewProjection * vec4(World, 1);
}
#else
in vec3 World, Light;
in vec4 Tint;
void main() { Pixel = vec4(ToScreen(Fogged(ToLinear(Tint.rgb) * Light, World)), 1); }
#endif
