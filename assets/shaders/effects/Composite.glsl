// Combines the scene with all effects of light, then corrects its colours.
// _Contrast: 1
// _Saturation: 1
// _Brightness: 1
// _Exposure: 1
// full screen
precision highp sampler2D; // depth needs full precision
uniform sampler2D _MainTex;
uniform sampler2D _Bloom, _LensFlare, _GodRaysOutput, _LensBlur, _LensDirt, _DOFTexture, _LUTexture, _AdaptLuminance, _CameraDepthTexture;
uniform vec4 _LensFlareColor, _DOFParameter;
uniform vec4 _Shares; // strength of bloom, lens flares, sun rays and lens dirt
uniform vec4 _Extras; // above 0 if used: depth of field, colour grading, adaptation to brightness
uniform float _Contrast, _Saturation, _Brightness, _Exposure, _AberrationAmt, _MotionBlurAmt;
vec3 Seen(vec2 at) {
    if (_MotionBlurAmt == 0.0) return texture(_MainTex, at).rgb;
    vec3 sum = vec3(0);
    for (int i = -3; i <= 3; ++i) sum += texture(_MainTex, at + vec2(_MotionBlurAmt * float(i) / 3.0, 0)).rgb;
    return sum / 7.0;
}
vec3 Graded(vec3 colour) { // the lookup texture has sixteen squares side by side, one for each level of blue
    float blue = colour.b * 15.0, square = min(floor(blue), 14.0);
    vec2 at = vec2((colour.r * 15.0 + 0.5 + square * 16.0) / 256.0, (colour.g * 15.0 + 0.5) / 16.0);
    return mix(textureLod(_LUTexture, at, 0.0).rgb, textureLod(_LUTexture, at + vec2(0.0625, 0), 0.0).rgb, blue - square);
}
void main() {
    vec2 apart = (At - 0.5) * _AberrationAmt;
    vec3 colour = Seen(At);
    if (_AberrationAmt != 0.0) colour.rb = vec2(Seen(At + apart).r, Seen(At - apart).b);
    if (_Extras.x > 0.0) colour = mix(colour, texture(_DOFTexture, At).rgb, OutOfFocus(texture(_CameraDepthTexture, At).r, _DOFParameter));
    vec3 light = texture(_Bloom, At).rgb * _Shares.x + texture(_LensFlare, At).rgb * _LensFlareColor.rgb * _Shares.y +
                 texture(_GodRaysOutput, At).rgb * _Shares.z + texture(_LensBlur, At).rgb * texture(_LensDirt, At).rgb * _Shares.w;
    float exposure = _Exposure * _Brightness;
    if (_Extras.z > 0.0) {
        vec2 used = texture(_AdaptLuminance, vec2(0.5)).rg;
        exposure *= clamp(pow(0.42 / max(used.x + used.y / 255.0, 0.05), 0.3), 0.9, 1.06);
    }
    colour = 1.0 - (1.0 - min(colour * exposure, vec3(1))) * (1.0 - min(light, vec3(1))); // blended so that the sum never exceeds white
    if (_Extras.y > 0.0) colour = mix(colour, Graded(colour), _Extras.y);
    colour = mix(vec3(dot(colour, vec3(0.3, 0.6, 0.1))), colour, _Saturation);
    Pixel = vec4(clamp((colour - 0.5) * _Contrast + 0.5, 0.0, 1.0), 1);
}
