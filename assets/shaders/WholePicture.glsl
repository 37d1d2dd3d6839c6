// Included before every shader that says "// full screen". Such a file only holds the fragment shader, which colours the point
// At.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;

// How blurred a point is, from 0 to 1. focus: x: the sharpest distance, as a share of the camera's range; y: how fast sharpness
// is lost around it; z and w: where the camera's range begins and ends.
float OutOfFocus(float depth, vec4 focus) {
    float way = 2.0 * focus.z * focus.w / (focus.w + focus.z - (depth * 2.0 - 1.0) * (focus.w - focus.z));
    return clamp(abs(way / focus.w - focus.x) * focus.y, 0.0, 1.0);
}

// Spreads light in one direction, as a lens does. Points in focus (alpha 0) do not spread theirs.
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
