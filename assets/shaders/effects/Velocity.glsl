// How far each point of the picture has come since the last one, as far as the camera's own way goes. No way at all is 127 of 255.
// full screen
precision highp sampler2D; // of depth, every bit counts
uniform sampler2D _MainTex;
uniform sampler2D _CameraDepthTexture;
uniform mat4 _ToPrevViewProjCombined;
void main() {
    vec4 before = _ToPrevViewProjCombined * vec4(vec3(At, texture(_CameraDepthTexture, At).r) * 2.0 - 1.0, 1);
    vec2 way = At - (before.xy / before.w * 0.5 + 0.5);
    Pixel = vec4((clamp(way * 8.0, -1.0, 1.0) + 1.0) * 127.0 / 255.0, 0, 1);
}
