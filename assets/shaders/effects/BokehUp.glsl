// The first of three directions in which a lens blurs light. _DOFParameter: the distance between samples, across and up.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _DOFParameter;
void main() { Pixel = Along(_MainTex, vec2(0, _DOFParameter.y)); }
