// The first of three ways along which a lens spreads light. _DOFParameter: a step across and up.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _DOFParameter;
void main() { Pixel = Along(_MainTex, vec2(0, _DOFParameter.y)); }
