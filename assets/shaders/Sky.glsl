// depth: last
// cull: off
#ifdef VERTEX
uniform mat4 FromScreen;
out vec3 Way;
void main() {
    gl_Position = vec4(Point.xy, 1, 1);
    vec4 far = FromScreen * vec4(Point.xy, 1, 1);
    Way = far.xyz / far.w - CameraPlace.xyz;
}
#else
in vec3 Way;
uniform vec4 _TopColor, _HorizonColor, _SunColor, _CloudColor;
uniform float _Clouds, _Stars;
void main() {
    vec3 way = normalize(Way);
    float up = max(way.y, 0.0);
    vec3 colour = mix(_HorizonColor.rgb, _TopColor.rgb, 1.0 - pow(1.0 - up, 2.6));
    float sun = max(dot(way, SunDirection.xyz), 0.0);
    colour += _SunColor.rgb * (pow(sun, 900.0) * 2.0 + pow(sun, 12.0) * 0.16);
#if TIER >= 1
    if (_Clouds > 0.0 && way.y > 0.02) {
        vec2 at = way.xz / (way.y + 0.12) * 1.3 + CameraPlace.w * 0.004;
        float cloud = Noise(at) * 0.55 + Noise(at * 2.3 + 7.0) * 0.3 + Noise(at * 5.1) * 0.15;
        cloud = smoothstep(1.0 - _Clouds, 1.25 - _Clouds * 0.6, cloud) * smoothstep(0.02, 0.2, way.y);
        colour = mix(colour, _CloudColor.rgb, cloud * 0.85);
    }
    if (_Stars > 0.0 && way.y > 0.0) {
        vec2 at = way.xz / (way.y + 0.4) * 160.0;
        colour += _Stars * step(0.9965, Hash(floor(at))) * (1.0 - smoothstep(0.0, 0.4, length(fract(at) - 0.5)));
    }
#endif
    Pixel = vec4(colour, 1);
}
#endif
