// Sun rays: spreads light away from the sun. _GodRaysParams: exposure, unused, weight, density.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _ScreenLightPos, _GodRaysParams;
void main() {
    vec2 way = (_ScreenLightPos.xy - At) * _GodRaysParams.w / 12.0;
    vec3 sum = vec3(0);
    float share = 1.0;
    for (int i = 0; i < 12; ++i) {
        sum += texture(_MainTex, At + way * float(i)).rgb * share;
        share *= 0.9;
    }
    Pixel = vec4(sum * _GodRaysParams.x * _GodRaysParams.z / 4.3, 1);
}
