// Comes before every shader of the scene. A shader's file holds both its stages: #ifdef VERTEX ... #else ... #endif
precision highp float;
precision highp int;
precision highp sampler2DShadow;

layout(std140) uniform Frame {
    mat4 ViewProjection;
    mat4 ShadowPlaces[2];
    vec4 CameraPlace;   // w: seconds of game time
    vec4 SunDirection;  // towards the sun; w: how many shadow maps there are
    vec4 SunColour;
    vec4 SkyAmbient;
    vec4 GroundAmbient;
    vec4 FogColour;     // w: 1 with fog
    vec4 FogRange;      // from, to, first and second shadow distance
    vec4 HelperDirections[3];
    vec4 HelperColours[3];
    vec4 Screen;        // width, height, tier
};

#ifdef VERTEX
layout(location = 0) in vec3 Point;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec2 TexturePoint;
layout(location = 3) in vec4 CornerColour;
layout(location = 4) in uvec4 JointNumbers;
layout(location = 5) in vec4 JointShares;
uniform mat4 Model;
#ifdef SKINNED
uniform vec4 Joints[3 * 64];
mat4x3 JointPlace() { // moves a corner from the figure as it was built into the world
    vec4 a = vec4(0), b = vec4(0), c = vec4(0);
    for (int i = 0; i < 4; ++i) {
        int joint = int(JointNumbers[i]) * 3;
        a += Joints[joint] * JointShares[i];
        b += Joints[joint + 1] * JointShares[i];
        c += Joints[joint + 2] * JointShares[i];
    }
    return transpose(mat3x4(a, b, c));
}
vec3 WorldPoint(vec3 point) { return JointPlace() * vec4(point, 1); }
vec3 WorldNormal(vec3 normal) { return normalize(mat3(JointPlace()) * normal); }
#else
vec3 WorldPoint(vec3 point) { return (Model * vec4(point, 1)).xyz; }
vec3 WorldNormal(vec3 normal) { return normalize(mat3(Model) * normal); }
#endif
#else
uniform sampler2DShadow ShadowMaps;
out vec4 Pixel;

vec3 ToLinear(vec3 colour) { return colour * colour; }

// A soft shoulder keeps bright grass and white shirts from burning out.
vec3 ToScreen(vec3 light) {
    light = light * (light * 1.4 + 0.06) / (light * (light * 1.3 + 0.72) + 0.12);
    return sqrt(clamp(light, 0.0, 1.0));
}

float SunReaches(vec3 world, vec3 normal) {
    int maps = int(SunDirection.w);
    if (maps == 0) return 1.0;
    float way = distance(world, CameraPlace.xyz);
    if (way > FogRange.w) return 1.0;
    int map = way < FogRange.z || maps == 1 ? 0 : 1;
    float bias = map == 0 ? 0.02 : 0.08;
    vec4 place = ShadowPlaces[map] * vec4(world + normal * bias, 1);
    vec3 at = place.xyz * 0.5 + 0.5;
    if (any(lessThan(at, vec3(0))) || any(greaterThan(at, vec3(1)))) return 1.0;
    vec2 corner = vec2((at.x + float(map)) / float(maps), at.y);
    float lit;
#if TIER >= 4
    vec2 step = 0.8 / vec2(textureSize(ShadowMaps, 0));
    lit = 0.25 * (texture(ShadowMaps, vec3(corner + step * vec2(-1, -0.4), at.z)) + texture(ShadowMaps, vec3(corner + step * vec2(0.4, -1), at.z)) +
                  texture(ShadowMaps, vec3(corner + step * vec2(1, 0.4), at.z)) + texture(ShadowMaps, vec3(corner + step * vec2(-0.4, 1), at.z)));
#else
    lit = texture(ShadowMaps, vec3(corner, at.z));
#endif
    return mix(lit, 1.0, smoothstep(0.8, 1.0, way / FogRange.w));
}

vec3 Lit(vec3 surface, vec3 world, vec3 normal, float gloss) {
    float sun = max(dot(normal, SunDirection.xyz), 0.0);
    if (sun > 0.0) sun *= SunReaches(world, normal);
    vec3 light = mix(GroundAmbient.rgb, SkyAmbient.rgb, normal.y * 0.5 + 0.5) + SunColour.rgb * sun;
    for (int i = 0; i < 3; ++i) light += HelperColours[i].rgb * max(dot(normal, HelperDirections[i].xyz), 0.0);
    vec3 colour = surface * light;
#if TIER >= 2
    if (gloss > 0.0) {
        vec3 view = normalize(CameraPlace.xyz - world);
        float shine = pow(max(dot(normal, normalize(view + SunDirection.xyz)), 0.0), 8.0 + 60.0 * gloss);
        colour += SunColour.rgb * sun * shine * gloss * 0.5;
    }
#endif
    return colour;
}

vec3 Fogged(vec3 light, vec3 world) {
    float way = distance(world, CameraPlace.xyz);
    return mix(light, ToLinear(FogColour.rgb), FogColour.w * clamp((way - FogRange.x) / (FogRange.y - FogRange.x), 0.0, 1.0));
}
#endif

// Cheap noise that looks the same everywhere.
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
