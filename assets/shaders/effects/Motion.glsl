// Motion blur along the velocity of each point. _VelocityScale grows with the frame rate, so that the blur always covers the same
// time.
// full screen
uniform sampler2D _MainTex;
uniform sampler2D _VelocityBuffer;
uniform float _VelocityScale;
void main() {
    vec2 way = (texture(_VelocityBuffer, At).rg * 255.0 / 127.0 - 1.0) / 8.0 * _VelocityScale * 0.125;
    if (dot(way, way) < 1e-7) {
        Pixel = texture(_MainTex, At);
        return;
    }
    vec4 sum = vec4(0);
    for (int i = -4; i <= 4; ++i) sum += texture(_MainTex, At + way * (float(i) / 4.0));
    Pixel = sum / 9.0;
}
