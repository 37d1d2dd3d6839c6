// Copies a texture to the whole render target.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _Color;
void main() { Pixel = texture(_MainTex, At) * _Color; }
