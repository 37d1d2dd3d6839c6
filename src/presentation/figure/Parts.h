// What people wear and are made of, each part on its own: its surface and how it is painted.
#pragma once
#include "presentation/figure/PartBuilder.h"

enum class Bone;

const std::vector<Bone>& ClothBones(); // what lies under cloth bends like it, so that it never shows through

// Painting: 0 to 1 between two places, and a darker or lighter tone.
inline float Soft(float from, float to, float value) { // as SmoothStep, a million times a picture
    const float share = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
    return share * share * (3 - 2 * share);
}
inline Colour Shade(const Colour& colour, float by) { return {colour.R * by, colour.G * by, colour.B * by, colour.A}; }

struct Kit { // the clothes of a side
    std::string Name;
    Colour Shirt, Trim, Trousers;
    int Pattern = 0; // 0 plain with side panels, 1 shoulders, 2 hoops, 3 sash, 4 jacket and tie, 5 sweater
};
struct Face {
    std::string Name;
    Colour Skin, Hair;
    float Width = 1, Nose = 1, Jaw = 1;
    int HairCut = 0; // 0 short, 1 cropped, 2 full, 3 bald, 4 turban
    int Beard = 0;   // 0 none, 1 stubble, 2 moustache, 3 full
    Colour Turban;
};
enum class HandWear { Bare, Batting, Keeping };

struct FigurePart {
    PartBuilder Surface;
    int PictureSize = 256;
    Distance Around; // what darkens it where it lies close
    using Painting = SlicedWork<std::vector<uint8_t>>;
    std::function<Painting()> Paint; // where the surface itself has no colours
    Painting Picture() const { return Paint ? Paint() : Surface.Picture(PictureSize, Around); }
};
FigurePart MakeClothes(const Kit& kit, bool hasLongSleeves);
bool AreClothesSewn();                                              // until then MakeClothes waits for it
FigurePart MakeHead(const Face& face, bool hasArms, bool hasHands); // what sleeves, gloves and what goes with them do not cover
FigurePart MakeGloves(HandWear kind, const Colour& main, const Colour& trim);
FigurePart MakeShoes(const Colour& main, const Colour& trim);
FigurePart MakePads(const Colour& main, const Colour& trim, bool isKeeper);
FigurePart MakeHelmet(const Colour& main);
FigurePart MakeCap(const Colour& main, const Colour& trim);
FigurePart MakeHat(const Colour& main, const Colour& band);
FigurePart MakeGoggles(const Colour& frame, const Colour& glass);
FigurePart MakeNumber(int number, const Colour& digits, const Colour& edge);
FigurePart MakeArmband(const Colour& main);
FigurePart MakeBat(const Colour& grip, const Colour& sticker); // its own space: held at the origin, blade towards -y, face to +z
