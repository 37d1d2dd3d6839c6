// The shadow of a character, projected onto level ground. It takes away exactly what the sun adds to the ground, so it is as dark
// as the shadow of a building, and invisible inside one.
#ifdef VERTEX
uniform float Ground;
out vec3 World;
void main() {
    vec3 world, facing;
    Place(world, facing);
    World = vec3(world.x, Ground, world.z);
    World.xz -= SunDirection.xz * (max(world.y - Ground, 0.0) / SunDirection.y);
    // Moved towards the camera, just far enough to lie above the lines that are painted on the grass.
    vec3 shown = mix(World, CameraPosition.xyz, min(0.022 / max(CameraPosition.y - Ground, 0.05), 0.4));
    gl_Position = ViewProjection * vec4(shown, 1);
}
#else
in vec3 World;
void main() {
    const vec3 up = vec3(0, 1, 0), ground = vec3(0.3, 0.32, 0.16);
    vec3 shade = ground * Shine(World, up, 0.0), light = shade + ground * SunColour.rgb * SunOn(World, up);
    Pixel = vec4(ToScreen(Fogged(shade, World)) / ToScreen(Fogged(light, World)), 1);
}
#endif
