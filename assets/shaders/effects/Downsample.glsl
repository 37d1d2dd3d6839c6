// Scales a texture down. It averages four samples, so that no pixel between them is lost.
// full screen
uniform sampler2D _MainTex;
void main() {
    vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
    Pixel = 0.25 * (texture(_MainTex, At + pixel) + texture(_MainTex, At - pixel) + texture(_MainTex, At + vec2(pixel.x, -pixel.y)) +
                    texture(_MainTex, At + vec2(-pixel.x, pixel.y)));
}
