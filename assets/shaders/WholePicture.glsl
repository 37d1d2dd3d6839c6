// Comes before every shader that says "// full screen". Its file only tells the colour of the point At.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;

// Focus: where it is sharp, as a part of the camera's reach; how fast that is lost; where the reach begins and ends.
float OutOfFocus(float depth, vec4 focus) {
    float way = 2.0 * focus.z * focus.w / (focus.w + focus.z - (depth * 2.0 - 1.0) * (focus.w - focus.z));
    return clamp(abs(way / focus.w - focus.x) * focus.y, 0.0, 1.0);
}

// The light that a lens spreads one way. What is sharp keeps to itself.
vec4 Along(sampler2D picture, vec2 way) {
    float own = texture(picture, At).a;
    vec4 sum = vec4(texture(picture, At).rgb, 1);
    for (int i = 1; i < 7; ++i) {
        vec4 next = texture(picture, At + way * (float(i) * own));
        sum += vec4(next.rgb, 1) * (next.a + 0.01);
    }
    return vec4(sum.rgb / sum.a, own);
}
#endif
