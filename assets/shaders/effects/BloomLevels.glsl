// Combines the four sizes of bloom.
// full screen
uniform sampler2D _MainTex;
uniform sampler2D _BloomHQ2, _BloomHQ3, _BloomHQ4;
uniform vec4 _BloomHQInt;
void main() {
    Pixel = (texture(_MainTex, At) * _BloomHQInt.x + texture(_BloomHQ2, At) * _BloomHQInt.y + texture(_BloomHQ3, At) * _BloomHQInt.z +
             texture(_BloomHQ4, At) * _BloomHQInt.w) * 0.25;
}
