// Tells in the alpha how far out of focus each point is.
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
uniform vec4 _DOFParameter;
void main() { Pixel = vec4(texture(_MainTex, At).rgb, OutOfFocus(texture(_CameraDepthTexture, At).r, _DOFParameter)); }
#endif
