// Included before every shader of the scene. A shader file holds both stages: #ifdef VERTEX ... #else ... #endif. TEXTURED: the
// material has a _MainTex. ALPHA_TESTED: it has a _Cutoff. TIER: the quality level, 0 to 5. Place() returns a vertex's position
// and normal in the world, Shine() the light on a surface.
precision highp float;
precision highp int;
precision highp sampler2DShadow;

layout(std140) uniform Frame {
    mat4 ViewProjection;
    mat4 WorldToShadowMaps[6];
    vec4 ShadowAreas[6]; // left, bottom and side in pixels of the depth texture; the metres that one pixel covers
    vec4 CameraPosition;   // w: seconds of game time
    vec4 SunDirection;  // towards the sun; w: the number of shadow maps
    vec4 SunColour;
    vec4 SkyAmbient;
    vec4 GroundAmbient;
    vec4 FogColour;     // w: 1 with fog
    vec4 FogRange;      // x and y: distances at which fog begins and ends; z: how far floodlights reach from the ground's middle, 0 by day; w: their height
    vec4 FillLightDirections[3];
    vec4 FillLightColours[3];
    vec4 Screen;        // width, height, quality level, number of fill lights
    vec4 StaticShadowMap; // x: the shadow map of buildings, which is combined with one of the others; -1: there is none
};

vec3 ToLinear(vec3 colour) { return colour * colour; }

// The diffuse light on a surface with this normal: from the sky above, the grass below, the sun and the fill lights.
vec3 Shine(vec3 world, vec3 normal, float sun) {
    vec3 light = SunColour.rgb * sun;
    for (int i = 0; i < int(Screen.w); ++i) light += FillLightColours[i].rgb * max(dot(normal, FillLightDirections[i].xyz), 0.0);
    if (FogRange.z > 0.0) light *= 1.0 - 0.94 * max(smoothstep(FogRange.z, FogRange.z * 1.35, length(world.xz)), smoothstep(FogRange.w * 0.85, FogRange.w, world.y));
    return light + mix(GroundAmbient.rgb, SkyAmbient.rgb, normal.y * 0.5 + 0.5);
}

#ifdef VERTEX
layout(location = 0) in vec3 Point;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec2 TexturePoint;
layout(location = 3) in vec4 CornerColour;
#if defined(SKINNED)
layout(location = 4) in uvec4 JointNumbers;
layout(location = 5) in vec4 JointShares;
layout(std140) uniform Skin { vec4 Joints[192]; }; // three rows for the matrix of each joint
void Place(out vec3 point, out vec3 normal) {
    vec4 a = vec4(0), b = vec4(0), c = vec4(0);
    for (int i = 0; i < 4; ++i) {
        int joint = int(JointNumbers[i]) * 3;
        float share = JointShares[i];
        a += Joints[joint] * share;
        b += Joints[joint + 1] * share;
        c += Joints[joint + 2] * share;
    }
    vec4 from = vec4(Point, 1);
    point = vec3(dot(a, from), dot(b, from), dot(c, from));
    normal = normalize(vec3(dot(a.xyz, Normal), dot(b.xyz, Normal), dot(c.xyz, Normal)));
}
vec2 PicturePoint() { return TexturePoint; }
#elif defined(INSTANCED)
layout(location = 6) in vec4 CopyX;
layout(location = 7) in vec4 CopyY;
layout(location = 8) in vec4 CopyZ;
layout(location = 9) in vec4 CopyPart;
uniform mat4 Model;
void Place(out vec3 point, out vec3 normal) {
    vec4 from = vec4(Point, 1);
    point = (Model * vec4(dot(CopyX, from), dot(CopyY, from), dot(CopyZ, from), 1)).xyz;
    normal = normalize(mat3(Model) * vec3(dot(CopyX.xyz, Normal), dot(CopyY.xyz, Normal), dot(CopyZ.xyz, Normal)));
}
vec2 PicturePoint() { return CopyPart.xy + TexturePoint * CopyPart.zw; }
#else
uniform mat4 Model;
void Place(out vec3 point, out vec3 normal) {
    point = (Model * vec4(Point, 1)).xyz;
    normal = normalize(mat3(Model) * Normal);
}
vec2 PicturePoint() { return TexturePoint; }
#endif

#else
uniform sampler2DShadow ShadowMaps;
out vec4 Pixel;

// Tone mapping: bright colours fade softly towards white instead of being cut off, dark ones keep their contrast.
vec3 ToScreen(vec3 light) {
    float peak = max(light.r, max(light.g, light.b));
    light = mix(light, vec3(dot(light, vec3(0.3, 0.6, 0.1))), 0.35 * smoothstep(0.5, 3.0, peak));
    light = light * (light * 1.06 + 0.035) / (light * (light * 0.95 + 0.62) + 0.115);
    return sqrt(min(light, vec3(1)));
}

float SunReaches(vec3 world, vec3 normal) {
    float light = 1.0;
#if TIER >= 2
    int still = int(StaticShadowMap.x);
    for (int map = 0; map < int(SunDirection.w); ++map) {
        vec4 area = ShadowAreas[map];
        if (area.z == 0.0) continue;
        vec3 at = (WorldToShadowMaps[map] * vec4(world + normal * (area.w * 1.5 + 0.01), 1)).xyz;
        if (max(abs(at.x), abs(at.y)) > 0.996) continue;
        vec2 pixel = 1.0 / vec2(textureSize(ShadowMaps, 0));
        at = vec3((area.xy + (at.xy * 0.5 + 0.5) * area.z) * pixel, min(at.z * 0.5 + 0.5, 1.0)); // what lies beyond the map's depth is lit: not every graphics chip clamps this value to 1
#if TIER >= 4
        pixel *= 0.9;
        light = min(light, 0.25 * (texture(ShadowMaps, at + vec3(pixel * vec2(-1, -0.4), 0)) + texture(ShadowMaps, at + vec3(pixel * vec2(0.4, -1), 0)) +
                                   texture(ShadowMaps, at + vec3(pixel * vec2(1, 0.4), 0)) + texture(ShadowMaps, at + vec3(pixel * vec2(-0.4, 1), 0))));
#else
        light = min(light, texture(ShadowMaps, at));
#endif
        if (map >= still) break;
        map = still - 1;
    }
#endif
    return light;
}

float SunOn(vec3 world, vec3 normal) {
    float sun = dot(normal, SunDirection.xyz);
    return sun > 0.0 ? sun * SunReaches(world, normal) : 0.0;
}

vec3 Lit(vec3 surface, vec3 world, vec3 normal, float gloss) {
    float sun = SunOn(world, normal);
    vec3 colour = surface * Shine(world, normal, sun);
#if TIER >= 2
    vec3 view = normalize(CameraPosition.xyz - world);
    float edge = 1.0 - max(dot(view, normal), 0.0);
    colour += SkyAmbient.rgb * (edge * edge * edge * (0.04 + 0.25 * gloss)) * (normal.y * 0.4 + 0.6); // the sky is reflected along the outline
    if (gloss > 0.0 && sun > 0.0)
        colour += SunColour.rgb * (sun * gloss * 0.5 * pow(max(dot(normal, normalize(view + SunDirection.xyz)), 0.0), 8.0 + 60.0 * gloss));
#endif
    return colour;
}

vec3 Fogged(vec3 light, vec3 world) {
    if (FogColour.w == 0.0) return light;
    float way = distance(world, CameraPosition.xyz);
    return mix(light, ToLinear(FogColour.rgb), clamp((way - FogRange.x) / (FogRange.y - FogRange.x), 0.0, 1.0));
}
#endif

// Cheap noise that looks the same on all devices.
float Hash(vec2 p) {
    p = fract(p * vec2(0.1031, 0.1030));
    p += dot(p, p.yx + 33.33);
    return fract((p.x + p.y) * p.x);
}
float Noise(vec2 p) {
    vec2 cell = floor(p), in_ = p - cell;
    in_ = in_ * in_ * (3.0 - 2.0 * in_);
    return mix(mix(Hash(cell), Hash(cell + vec2(1, 0)), in_.x), mix(Hash(cell + vec2(0, 1)), Hash(cell + vec2(1, 1)), in_.x), in_.y);
}
