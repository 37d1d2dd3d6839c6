// The brightness of each point, without its colour.
// full screen
uniform sampler2D _MainTex;
void main() { Pixel = vec4(vec3(dot(texture(_MainTex, At).rgb, vec3(0.3, 0.6, 0.1))), 1); }
