// Writes into the alpha how far out of focus each point is.
// full screen
precision highp sampler2D; // depth needs full precision
uniform sampler2D _MainTex;
uniform sampler2D _CameraDepthTexture;
uniform vec4 _DOFParameter;
void main() { Pixel = vec4(texture(_MainTex, At).rgb, OutOfFocus(texture(_CameraDepthTexture, At).r, _DOFParameter)); }
