// The source of sun rays: the brightest parts around the sun, which is at _ScreenLightPos.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _ScreenLightPos;
void main() {
    vec3 colour = texture(_MainTex, At).rgb;
    float light = smoothstep(0.72, 1.0, dot(colour, vec3(0.3, 0.6, 0.1)));
    Pixel = vec4(colour * light * smoothstep(0.7, 0.05, distance(At, _ScreenLightPos.xy)), 1);
}
