// Blurs in one direction. _Offsets: the distance between samples in pixels; _Steps: width and height of a pixel.
// full screen
uniform sampler2D _MainTex;
uniform vec4 _Offsets, _Steps;
uniform float _IsSmart; // 0: fewer samples with equal weights, which is faster
void main() {
    vec2 way = _Offsets.xy * _Steps.xy;
    if (_IsSmart == 0.0) {
        Pixel = (texture(_MainTex, At - way * 2.0) + texture(_MainTex, At) + texture(_MainTex, At + way * 2.0)) / 3.0;
        return;
    }
    vec4 sum = texture(_MainTex, At) * 0.227;
    sum += (texture(_MainTex, At + way * 1.385) + texture(_MainTex, At - way * 1.385)) * 0.316;
    sum += (texture(_MainTex, At + way * 3.231) + texture(_MainTex, At - way * 3.231)) * 0.0705;
    Pixel = sum;
}
