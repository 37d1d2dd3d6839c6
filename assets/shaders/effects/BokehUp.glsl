// The first of three ways along which a lens spreads light. _DOFParameter: a step across and up.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;
uniform sampler2D _MainTex;
uniform vec4 _DOFParameter;
vec4 Along(sampler2D picture, vec2 way) { // what is sharp keeps to itself
    float own = texture(picture, At).a;
    vec4 sum = vec4(texture(picture, At).rgb, 1);
    for (int i = 1; i < 7; ++i) {
        vec4 next = texture(picture, At + way * (float(i) * own));
        sum += vec4(next.rgb, 1) * (next.a + 0.01);
    }
    return vec4(sum.rgb / sum.a, own);
}
void main() { Pixel = Along(_MainTex, vec2(0, _DOFParameter.y)); }
#endif
