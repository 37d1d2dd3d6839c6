// What the interface draws with: flat shapes in pixels, y up, in the order of the calls.
#pragma once

struct Texture;

// The corners of an area: bottom left, top left, top right, bottom right. It may be turned.
using Corners2D = std::array<Vec2, 4>;
Corners2D CornersOf(Rect area);

struct BoxLook {
    Colour Top, Bottom, Border{0, 0, 0, 0};
    float Radius = 0, BorderWidth = 0;
    float Softness = 0; // of the edge, in pixels: shadows and glows
};

struct PictureLook {
    float Radius = 0; // of the corners, in pixels
    float Turn = 1;   // clockwise from the top, 1 for the whole
};

struct Sheet; // the draw list of the interface in one frame

struct Canvas2D {
    static void SetClip(std::optional<Rect> area); // pixels outside it stay as they are
    static void Picture(const Corners2D& corners, const std::shared_ptr<const Texture>& texture, Rect part, Colour tint,
                        PictureLook look = {}); // part: 0 to 1
    static void Box(const Corners2D& corners, const BoxLook& look);
    // Clockwise from the top, 0 to 1 of the whole turn; with a ring's width only that is filled.
    static void Pie(const Corners2D& corners, float part, float ring, Colour tint);
    static void Glyph(const Corners2D& corners, const std::shared_ptr<const Texture>& atlas, Rect part,
                      Colour tint); // the atlas's alpha
    static void Triangles(std::span<const Vec2> points, std::span<const Colour> colours);
    static std::shared_ptr<const Sheet> Last();         // of the frame that is shown now
    static void Begin(const Sheet& sheet, float alpha); // replaces all that was drawn in this frame
    static void Lay(const Sheet& sheet, float alpha);   // draws it on top
    static void Clear();                                // after the frame was shown
};
