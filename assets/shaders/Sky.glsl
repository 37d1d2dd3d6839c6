// cull: off
// _Clouds: 0.5
#ifdef VERTEX
uniform mat4 FromScreen;
out vec3 Way;
void main() {
    gl_Position = vec4(Point.xy, 1, 1);
    vec4 far = FromScreen * vec4(Point.xy, 1, 1);
    Way = far.xyz / far.w - CameraPosition.xyz;
}
#else
in vec3 Way;
uniform vec4 _TopColor, _HorizonColor, _SunColor, _CloudColor;
uniform float _Clouds, _Stars;

float CloudAt(vec2 at) {
    float cloud = Noise(at) * 0.5 + Noise(at * 2.13 + 7.0) * 0.27;
#if TIER >= 3
    cloud += Noise(at * 4.41 + 3.0) * 0.14 + Noise(at * 9.2) * 0.09;
#else
    cloud += 0.115;
#endif
    return cloud;
}
void main() {
    vec3 way = normalize(Way);
    float up = max(way.y, 0.0), low = 1.0 - up;
    vec3 colour = mix(_TopColor.rgb, _HorizonColor.rgb, low * low * low * (0.35 + 0.65 * low * low));
    float sun = max(dot(way, SunDirection.xyz), 0.0), near = sun * sun;
    near *= near;
    colour += _SunColor.rgb * (smoothstep(0.99965, 0.9999, sun) + near * near * 0.22);
#if TIER >= 1
    if (_Clouds > 0.0 && way.y > 0.015) {
        vec2 at = way.xz / (way.y + 0.09) * 1.1 + CameraPosition.w * 0.003;
        float cloud = CloudAt(at), edge = 0.78 - _Clouds * 0.5;
        float cover = smoothstep(edge, edge + 0.2, cloud) * smoothstep(0.015, 0.16, way.y);
        float thick = smoothstep(edge + 0.05, edge + 0.5, cloud);
#if TIER >= 4
        thick += 0.7 * (CloudAt(at + normalize(SunDirection.xz + 0.001) * 0.16) - cloud); // darker away from the sun
#endif
        vec3 lit = mix(_CloudColor.rgb, mix(_HorizonColor.rgb, _CloudColor.rgb, 0.3) * 0.8, clamp(thick, 0.0, 1.0));
        colour = mix(colour, lit + _SunColor.rgb * near * 0.1, cover * 0.92);
    }
    if (_Stars > 0.0 && way.y > 0.0) {
        vec2 at = way.xz / (way.y + 0.4) * 160.0;
        colour += _Stars * step(0.9965, Hash(floor(at))) * (1.0 - smoothstep(0.0, 0.4, length(fract(at) - 0.5)));
    }
#endif
    colour += (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5) / 255.0; // dithering, against visible bands in the gradient
    Pixel = vec4(colour, 1);
}
#endif
