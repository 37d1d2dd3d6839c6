// flat
// Images, letters and boxes with rounded corners.
precision highp float;
#ifdef VERTEX
layout(location = 0) in vec2 Place;
layout(location = 1) in vec2 TexturePoint;
layout(location = 2) in vec4 CornerColour;
layout(location = 3) in vec4 BorderColour;
layout(location = 4) in vec4 Shape; // half of the size, corner radius, border width
layout(location = 5) in vec2 Kind;  // x: 0 image, 1 letter, 2 box, 3 plain triangle, 4 sector of a circle; y: softness of the edge
uniform vec2 Screen;
out vec2 At;
out vec4 Colour, Border, Box;
out vec2 How;
void main() {
    At = TexturePoint;
    Colour = CornerColour;
    Border = BorderColour;
    Box = Shape;
    How = Kind;
    gl_Position = vec4(Place / Screen * 2.0 - 1.0, 0, 1);
}
#else
in vec2 At;
in vec4 Colour, Border, Box;
in vec2 How;
uniform sampler2D Picture;
out vec4 Pixel;
float WayToEdge(vec2 at) { // distance to the edge of the box in pixels, below 0 inside
    vec2 beyond = abs(at) - Box.xy + Box.z;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - Box.z;
}
float InTurn(vec2 at, float part) { // whether this point lies in a sector that begins at the top and goes clockwise
    float turn = atan(-at.x, -at.y) + 3.14159265;
    return part >= 1.0 ? 1.0 : clamp(min(turn, part * 6.2831853 - turn) * length(at) + 0.5, 0.0, 1.0);
}
void main() {
    if (How.x < 0.5) {
        Pixel = texture(Picture, At) * Colour;
        vec2 at = (Border.xy * 2.0 - 1.0) * Box.xy;
        if (Box.z > 0.0) Pixel.a *= 1.0 - smoothstep(-0.5, 0.5, WayToEdge(at) + 0.5);
        Pixel.a *= InTurn(at, Border.z);
    }
    else if (How.x < 1.5) Pixel = vec4(Colour.rgb, Colour.a * texture(Picture, At).a);
    else if (How.x > 3.5) {
        float edge = min(Box.x, Box.y) * (1.0 - length(At / Box.xy));
        if (Box.w > 0.0) edge = min(edge, Box.w - edge);
        Pixel = vec4(Colour.rgb, Colour.a * InTurn(At, Box.z) * clamp(edge + 0.5, 0.0, 1.0));
    }
    else if (How.x > 2.5) Pixel = Colour;
    else {
        float way = WayToEdge(At);
        float soft = max(How.y, 0.5);
        vec4 colour = Colour;
        colour.rgb += (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5) / 255.0; // dithering, against visible bands in long gradients
        if (Box.w > 0.0) colour = mix(colour, vec4(Border.rgb, max(Border.a, colour.a * (1.0 - Border.a))), smoothstep(-0.5, 0.5, way + Box.w) * Border.a);
        Pixel = vec4(colour.rgb, colour.a * (1.0 - smoothstep(-soft, soft, way)));
    }
    if (Pixel.a <= 0.0) discard;
}
#endif
