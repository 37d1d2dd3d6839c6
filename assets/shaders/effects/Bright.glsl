// Keeps only the bright parts, for bloom. _BloomParams: strength, and the brightness at which it begins.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _BloomParams;
void main() {
    vec3 colour = texture(_MainTex, At).rgb;
    float peak = max(colour.r, max(colour.g, colour.b));
    Pixel = vec4(colour * smoothstep(_BloomParams.y, min(_BloomParams.y + 0.15, 1.001), peak) * _BloomParams.x, 1);
}
