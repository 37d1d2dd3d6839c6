// Adds only bloom, and a little of a blurred copy, which makes the picture softer.
// full screen
uniform sampler2D _MainTex;
uniform sampler2D _Bloom, _RTFullBlur;
uniform vec4 _Shares;
void main() {
    vec3 colour = mix(texture(_MainTex, At).rgb, texture(_RTFullBlur, At).rgb, 0.12);
    Pixel = vec4(1.0 - (1.0 - colour) * (1.0 - min(texture(_Bloom, At).rgb * _Shares.x, vec3(1))), 1);
}
