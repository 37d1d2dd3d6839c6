// Draws the interface: flat shapes in pixels, with y up. Later calls are drawn over earlier ones.
#pragma once

struct Texture;

// The corners of an area, which may be rotated: bottom left, top left, top right, bottom right.
using Corners2D = std::array<Vec2, 4>;
Corners2D CornersOf(Rect area);

struct BoxLook {
    Colour Top, Bottom, Border{0, 0, 0, 0};
    float Radius = 0, BorderWidth = 0;
    float SoftEdgeWidth = 0; // width of the blurred edge in pixels, for shadows and glows
};

struct PictureClipping {
    float Radius = 0; // radius of the rounded corners, in pixels
    float RadialFillShare =
        1; // shows only this share of the picture, clockwise from the top, such as for a countdown; 1: all of it
};

struct DrawList; // everything that the interface draws in one frame

struct Canvas2D {
    static void SetClip(std::optional<Rect> area); // later calls draw only inside this area; none: everywhere
    // `part`: the region of the texture that is shown, from 0 to 1
    static void Picture(const Corners2D& corners, const std::shared_ptr<const Texture>& texture, Rect part, Colour tint,
                        PictureClipping look = {});
    static void Box(const Corners2D& corners, const BoxLook& look);
    // A sector of a circle, clockwise from the top. `part`: 1 for the whole circle. `ring`: draws only a ring of this width.
    static void Pie(const Corners2D& corners, float part, float ring, Colour tint);
    // takes the letter's shape from the alpha of the atlas, and its colour from `tint`
    static void Glyph(const Corners2D& corners, const std::shared_ptr<const Texture>& atlas, Rect part, Colour tint);
    static void Triangles(std::span<const Vec2> points, std::span<const Colour> colours);
    // the interface as the window shows it now; a page that fades in draws it once more behind itself
    static std::shared_ptr<const DrawList> LastFrame();
    static void ReplaceDrawing(const DrawList& drawing, float alpha); // first drops all that this frame has drawn so far
    static void DrawOnTop(const DrawList& drawing, float alpha);
    static void Clear(); // begins a new frame; the finished one stays available as `LastFrame`
};
