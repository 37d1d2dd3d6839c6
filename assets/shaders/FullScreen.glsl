// Shows one picture on all of another: where effects begin.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;
uniform sampler2D _MainTex;
uniform vec4 _Color;
void main() { Pixel = texture(_MainTex, At) * _Color; }
#endif
