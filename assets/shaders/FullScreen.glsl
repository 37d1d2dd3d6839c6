// Shows one picture on all of another: where effects begin.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _Color;
void main() { Pixel = texture(_MainTex, At) * _Color; }
