// Somebody's shadow, pressed onto level ground. It takes from the ground what the sun gives it, so that it is as dark as the
// shadow of a building, and nothing where such a one lies already.
#ifdef VERTEX
uniform float Ground;
out vec3 World;
void main() {
    vec3 world, facing;
    Place(world, facing);
    World = vec3(world.x, Ground, world.z);
    World.xz -= SunDirection.xz * (max(world.y - Ground, 0.0) / SunDirection.y);
    gl_Position = ViewProjection * vec4(World, 1);
    vec4 above = ViewProjection * vec4(World + vec3(0, 0.022, 0), 1); // what is painted on the grass lies below it
    if (min(gl_Position.w, above.w) > 0.1) gl_Position.z = above.z / above.w * gl_Position.w;
}
#else
in vec3 World;
void main() {
    const vec3 up = vec3(0, 1, 0), grass = vec3(0.12, 0.18, 0.05);
    vec3 shade = grass * Shine(World, up, 0.0), light = shade + grass * SunColour.rgb * SunOn(World, up);
    Pixel = vec4(ToScreen(Fogged(shade, World)) / ToScreen(Fogged(light, World)), 1);
}
#endif
