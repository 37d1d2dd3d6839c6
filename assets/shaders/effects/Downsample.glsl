// Shows a picture on a smaller one, without losing what lies between its pixels.
#ifdef VERTEX
out vec2 At;
void main() {
    At = Point.xy * 0.5 + 0.5;
    gl_Position = vec4(Point.xy, 0, 1);
}
#else
in vec2 At;
uniform sampler2D _MainTex;
void main() {
    vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
    Pixel = 0.25 * (texture(_MainTex, At + pixel) + texture(_MainTex, At - pixel) + texture(_MainTex, At + vec2(pixel.x, -pixel.y)) +
                    texture(_MainTex, At + vec2(-pixel.x, pixel.y)));
}
#endif
