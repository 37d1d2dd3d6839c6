// The parts of a character model: body, clothes and gear. Each function makes the surface of one part and says how it is painted.
#pragma once
#include "presentation/figure/FigurePartBuilder.h"

enum class Bone;

// bones that move clothes; the skin below them uses the same bones, so that it never shows through
const std::vector<Bone>& ClothBones();

// Like `SmoothStep`, but inline, because painting a texture calls it a million times.
inline float SoftStep(float from, float to, float value) {
    const float share = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
    return share * share * (3 - 2 * share);
}
inline Colour Shade(const Colour& colour, float by) { return {colour.R * by, colour.G * by, colour.B * by, colour.A}; }

struct Kit { // colours of a team's clothes, read from resources/figures.xml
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
    FigurePartBuilder Surface;
    int TextureSize = 256;
    DistanceFunction Surroundings; // nearby surfaces, which darken the part where it is close to them
    using TexturePainting = SlicedWork<std::vector<uint8_t>>;
    std::function<TexturePainting()> Paint; // only set if the surface has no colours of its own
    TexturePainting PaintTexture() const { return Paint ? Paint() : Surface.PaintTexture(TextureSize, Surroundings); }
};
FigurePart MakeClothes(const Kit& kit, bool hasLongSleeves);
bool AreClothesReady(bool hasLongSleeves); // whether `MakeClothes` can make them at once, without waiting for their mesh
// also makes the arms and hands, unless sleeves or gloves cover them
FigurePart MakeHeadAndArms(const Face& face, bool hasArms, bool hasHands);
FigurePart MakeGloves(HandWear kind, const Colour& main, const Colour& trim);
FigurePart MakeShoes(const Colour& main, const Colour& trim);
FigurePart MakePads(const Colour& main, const Colour& trim, bool isKeeper);
FigurePart MakeHelmet(const Colour& main);
FigurePart MakeCap(const Colour& main, const Colour& trim);
FigurePart MakeHat(const Colour& main, const Colour& band);
FigurePart MakeGoggles(const Colour& frame, const Colour& glass);
FigurePart MakeShirtNumber(int number, const Colour& digits, const Colour& edge);
FigurePart MakeArmband(const Colour& main);
// The bat is held at the origin. Its blade points towards -y and faces +z.
FigurePart MakeBat(const Colour& grip, const Colour& sticker);
