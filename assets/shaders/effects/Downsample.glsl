// Shows a picture on a smaller one, without losing what lies between its pixels.
// full screen
uniform sampler2D _MainTex;
void main() {
    vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
    Pixel = 0.25 * (texture(_MainTex, At + pixel) + texture(_MainTex, At - pixel) + texture(_MainTex, At + vec2(pixel.x, -pixel.y)) +
                    texture(_MainTex, At + vec2(-pixel.x, pixel.y)));
}
