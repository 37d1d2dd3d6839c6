// Draws light out, away from the sun. _GodRaysParams: exposure, nothing, weight, density.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;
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
#endif
