// How far each point has moved on the screen since the last frame because the camera moved. 127 of 255 stands for no movement.
// full screen
precision highp sampler2D; // depth needs full precision
uniform sampler2D _MainTex;
uniform sampler2D _CameraDepthTexture;
uniform mat4 _ToPrevViewProjCombined;
void main() {
    vec4 before = _ToPrevViewProjCombined * vec4(vec3(At, texture(_CameraDepthTexture, At).r) * 2.0 - 1.0, 1);
    vec2 way = At - (before.xy / before.w * 0.5 + 0.5);
    Pixel = vec4((clamp(way * 8.0, -1.0, 1.0) + 1.0) * 127.0 / 255.0, 0, 1);
}
