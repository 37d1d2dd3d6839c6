// The finished picture with all that glows over it, and its tones.
// _Contrast: 1
// _Saturation: 1
// _Brightness: 1
// _Exposure: 1
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;
uniform sampler2D _MainTex;
uniform sampler2D _Bloom, _LensFlare, _GodRaysOutput;
uniform vec4 _LensFlareColor, _Shares; // of glow, flares and rays
uniform float _Contrast, _Saturation, _Brightness, _Exposure, _AberrationAmt;
void main() {
    vec2 apart = (At - 0.5) * _AberrationAmt;
    vec3 colour = vec3(texture(_MainTex, At + apart).r, texture(_MainTex, At).g, texture(_MainTex, At - apart).b);
    vec3 light = texture(_Bloom, At).rgb * _Shares.x + texture(_LensFlare, At).rgb * _LensFlareColor.rgb * _Shares.y +
                 texture(_GodRaysOutput, At).rgb * _Shares.z;
    colour = 1.0 - (1.0 - min(colour * _Exposure * _Brightness, vec3(1))) * (1.0 - min(light, vec3(1))); // never burns out
    colour = mix(vec3(dot(colour, vec3(0.3, 0.6, 0.1))), colour, _Saturation);
    Pixel = vec4(clamp((colour - 0.5) * _Contrast + 0.5, 0.0, 1.0), 1);
}
#endif
