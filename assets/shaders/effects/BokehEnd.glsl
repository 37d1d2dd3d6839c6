// The last blur direction, which completes the hexagonal shape of blurred lights.
// full screen
uniform sampler2D _MainTex;
uniform sampler2D _VertBlurRT;
uniform vec4 _DOFParameter;
void main() {
    Pixel = mix(Along(_MainTex, _DOFParameter.xy * vec2(0.87, -0.5)), Along(_VertBlurRT, _DOFParameter.xy * vec2(-0.87, -0.5)), 0.333);
}
