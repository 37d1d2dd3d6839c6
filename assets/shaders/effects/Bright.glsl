// Keeps only what shines. _BloomParams: strength, from which brightness on.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;
uniform sampler2D _MainTex;
uniform vec4 _BloomParams;
void main() {
    vec3 colour = texture(_MainTex, At).rgb;
    float peak = max(colour.r, max(colour.g, colour.b));
    Pixel = vec4(colour * smoothstep(_BloomParams.y, min(_BloomParams.y + 0.15, 1.001), peak) * _BloomParams.x, 1);
}
#endif
