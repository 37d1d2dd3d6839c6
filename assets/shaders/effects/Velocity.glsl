// How far each point of the picture has come since the last one, as far as the camera's own way goes. No way at all is 127 of 255.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
precision highp sampler2D; // of depth, every bit counts
in vec2 At;
uniform sampler2D _MainTex;
uniform sampler2D _CameraDepthTexture;
uniform mat4 _ToPrevViewProjCombined;
void main() {
    vec4 before = _ToPrevViewProjCombined * vec4(vec3(At, texture(_CameraDepthTexture, At).r) * 2.0 - 1.0, 1);
    vec2 way = At - (before.xy / before.w * 0.5 + 0.5);
    Pixel = vec4((clamp(way * 8.0, -1.0, 1.0) + 1.0) * 127.0 / 255.0, 0, 1);
}
#endif
