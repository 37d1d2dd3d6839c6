// How bright it is, without colour.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;
uniform sampler2D _MainTex;
void main() { Pixel = vec4(vec3(dot(texture(_MainTex, At).rgb, vec3(0.3, 0.6, 0.1))), 1); }
#endif
