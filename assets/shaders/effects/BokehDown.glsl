// The second of three blur directions, mixed with the result of the first.
// full screen
uniform sampler2D _MainTex;
uniform sampler2D _VertBlurRT;
uniform vec4 _DOFParameter;
void main() { Pixel = mix(Along(_MainTex, _DOFParameter.xy * vec2(-0.87, -0.5)), texture(_VertBlurRT, At), 0.5); }
