/*
 * Builds the head, bare arms, hands, turban and gloves of a figure as textured meshes. Distance
 * functions give each solid shape, rings of vertices are lofted onto it, and paint functions
 * colour the surface from the position and normal of a point. Hair coverage feeds both the shape
 * of the head and its paint, so relief and colour end at the same hairline. Arms, hands, ears and
 * gloves are modelled on the left side alone and copied by AddMirrorImage, so the order matters:
 * one-sided surfaces first, then the mirroring, then the head, teeth and turban, which already
 * span both sides. Points are in metres in the rest pose, with y up and z towards the front of the
 * face.
 */
#include "presentation/figure/Parts.h"
#include "presentation/figure/Skeleton.h"

namespace {
// How much of the head is covered by hair at a point: 1 on the crown, 0 in the face.
float HairCoverage(const Face& face, const Vec3& p) {
    // Cut 3 is bald, so neither the paint nor the relief of hair appears.
    if (face.HairCut == 3) return 0;
    // In front the hairline sinks towards the temples: at a side of 0.065 with z at 0.1 it is
    // 1.738 - 0.35 * 0.03 = 1.7275. Behind z = 0.02 it falls from 1.72 to 1.605 at z = -0.04. The
    // two branches nearly meet in the middle of the head at z = 0.02 (1.7205 against 1.72), so
    // there is no visible jump.
    const float side = std::abs(p.x);
    // height of the hairline over the brow, and behind the ears
    const float edge = p.z > 0.02f ? 1.738f - 0.35f * std::max(0.0f, side - 0.035f) + (p.z < 0.055f ? -0.5f * (0.055f - p.z) : 0)
                                   : Lerp(1.72f, 1.605f, (0.02f - p.z) / 0.06f);
    // Lowers the edge by 45 mm in a narrow strip before the ear. The step below then blends over 9
    // mm of height around that edge.
    const float sideburn = side > 0.058f && p.z > 0.0f && p.z < 0.022f ? 0.045f : 0;
    return SoftStep(edge - sideburn - 0.004f, edge - sideburn + 0.005f, p.y);
}

// The cut indexes the table directly, so it must lie between 0 and 4. Cut 4 has no thickness but
// still counts as covered in HairCoverage: its hair is painted on without any relief, which leaves
// room for the turban.
float HairThickness(const Face& face) {
    static constexpr std::array<float, 5> heights{0.009f, 0.004f, 0.014f, 0, 0};
    return heights[static_cast<size_t>(face.HairCut)];
}

// Distance from the middle of an ellipse, scaled so that its outline is at 1. With `wide` 0.0235,
// a point 0.0235 to the side gives 1 and the centre gives 0. Callers pass it to SoftStep with the
// larger limit first, which gives full strength inside and fades outwards.
float Spot(float x, float y, float wide, float high) { return std::sqrt(x * x / (wide * wide) + y * y / (high * high)); }

// `x` and `y` are metres from the middle of the eye.
Colour PaintEye(Colour colour, const Face& face, float darkness, float x, float y) {
    // The box is just larger than all that is painted below: the widest shading ends at 1.7 *
    // 0.0155 = 0.0264 to the side and 1.7 * 0.0062 = 0.0105 downwards. Enlarging the eye means
    // enlarging the box, or the shading gets a hard edge.
    if (std::abs(x) > 0.027f || std::abs(y) > 0.011f) return colour;
    const float open = y > 0 ? 0.0046f : 0.0062f; // the eye opens less far upwards, because the upper lid rests on the iris
    const float lid = Spot(x, y, 0.0155f, open), iris = Spot(x, y + 0.0002f, 0.0064f, 0.0064f);
    // Darkens the skin around the opening first. The eye itself is mixed separately and laid over
    // this, so the order of the layers decides what stays visible.
    colour = Lerp(colour, Shade(face.Skin, 0.62f), 0.7f * SoftStep(1.7f, 1.0f, lid));
    // the white of the eye is darker in the shadow of lid and lashes
    Colour eye = Shade({0.88f, 0.86f, 0.83f}, (1 - 0.3f * SoftStep(-0.001f, 0.005f, y)) * (1 - 0.3f * darkness));
    // The iris has a radius of 6.4 mm and is taller than the opening. It may spill over here,
    // because the mask of the lid further down cuts it off.
    eye = Lerp(eye, {0.2f, 0.12f, 0.07f}, SoftStep(1.08f, 0.9f, iris));
    eye = Lerp(eye, {0.02f, 0.02f, 0.02f}, SoftStep(0.58f, 0.42f, iris));
    // The highlight sits slightly up and outwards. As `x` is measured from the nose outwards on
    // both sides, the two eyes get mirrored highlights.
    eye = Lerp(eye, {1, 1, 1}, SoftStep(1.1f, 0.6f, Spot(x - 0.002f, y - 0.0022f, 0.0014f, 0.0014f)));
    colour = Lerp(colour, eye, SoftStep(1.02f, 0.9f, lid));
    if (y <= 0) return colour;
    // Height above the arc of the upper lid, which is 4.7 mm high in the middle and reaches the
    // corners at 16.5 mm. The maximum keeps the root valid beyond the corners. The fold below
    // reuses this value, 3.6 mm higher, so it runs parallel to the lashes.
    const float lash = y - 0.0047f * std::sqrt(std::max(0.0f, 1 - x * x / (0.0165f * 0.0165f)));
    colour =
        Lerp(colour, {0.06f, 0.04f, 0.03f}, SoftStep(0.0018f, 0.0006f, std::abs(lash)) * SoftStep(0.0168f, 0.015f, std::abs(x)));
    // the fold of the upper lid
    return Lerp(colour, Shade(face.Skin, 0.7f),
                0.6f * SoftStep(0.0012f, 0.0004f, std::abs(lash - 0.0036f)) * SoftStep(0.0168f, 0.012f, std::abs(x)));
}
// `side` is the distance from the middle divided by the width of the face, so that eyes, cheeks,
// nostrils and brows move apart with a wide face. Nose, mouth, chin and the brow highlight use the
// plain p.x.
Colour PaintFeatures(Colour colour, const Face& face, float darkness, const Vec3& p, float side) {
    // Brightens dark skin where it is stretched over bone. Otherwise no features would be visible in the shade.
    const float nose = SoftStep(1.2f, 0.2f, Spot(p.x, p.y - 1.656f, 0.0075f, 0.03f)),
                cheek = SoftStep(1.2f, 0.2f, Spot(side - 0.046f, p.y - 1.655f, 0.018f, 0.01f)),
                brow = SoftStep(1.2f, 0.2f, Spot(p.x, p.y - 1.716f, 0.045f, 0.014f)),
                chin = SoftStep(1.2f, 0.2f, Spot(p.x, p.y - 1.59f, 0.016f, 0.009f));
    // Taking the strongest highlight instead of the sum keeps overlapping areas from being
    // brightened twice. Light skin has a darkness of 0 and is not changed at all.
    colour = Lerp(colour, Shade(face.Skin, 1.45f), darkness * std::max({nose, 0.75f * cheek, 0.6f * brow, 0.6f * chin}));
    if (p.y < 1.64f) { // lips, with the dark line between them, nostrils and the shadow under the nose
        // The lips go first and the dark line over them. The height of that line, 1.6172, and the
        // half width of the lips, 0.0235, match MouthHeight and MouthCornerX, which place the
        // teeth and the smile, so change them together.
        const float mouth = Spot(p.x, p.y - 1.6165f, 0.0235f, 0.0078f);
        colour = Lerp(colour, {face.Skin.R * 0.84f, face.Skin.G * 0.62f, face.Skin.B * 0.6f}, SoftStep(1.15f, 0.7f, mouth));
        colour = Lerp(colour, Shade(face.Skin, 0.3f), SoftStep(1.25f, 0.6f, Spot(p.x, p.y - 1.6172f, 0.022f, 0.0017f)));
        // One ellipse serves both nostrils, because `side` has no sign. The factor with p.z limits
        // them to the part of the nose that sticks out and keeps them off the upper lip.
        colour = Lerp(colour, Shade(face.Skin, 0.4f),
                      0.8f * SoftStep(1.2f, 0.5f, Spot(side - 0.0065f, p.y - 1.6345f, 0.004f, 0.0025f)) *
                          SoftStep(0.08f, 0.086f, p.z));
    }
    colour = PaintEye(colour, face, darkness, side - 0.0325f, p.y - 1.6765f);
    // The eye ends at 1.6875, so a point this far from the brow needs nothing more.
    if (std::abs(p.y - 1.6965f) > 0.011f) return colour;
    // brows: a soft arc, thicker towards the nose
    const float along = (side - 0.0125f) / 0.04f, arc = 1.6935f + 0.0055f * std::sin(std::clamp(along, 0.0f, 1.0f) * 2.2f);
    const float thick = 0.0042f - 0.002f * along;
    return Lerp(colour, Shade(face.Hair, 0.9f),
                0.92f * SoftStep(thick + 0.0012f, thick - 0.0012f, std::abs(p.y - arc)) * SoftStep(-0.06f, 0.04f, along) *
                    SoftStep(1.08f, 0.94f, along));
}
// Beard 0 is none, 1 is stubble, 2 is a moustache alone, and other values are a full beard. `jaw`
// and `moustache` are strengths from 0 to 1, combined at the end according to the kind.
Colour PaintBeard(const Colour& colour, const Face& face, const Vec3& p, bool isFront) {
    if (face.Beard == 0) return colour;
    const bool isStubble = face.Beard == 1; // stubble has no clear edge
    const float side = std::abs(p.x) / face.Width;
    // Three fades multiplied: the upper edge on the cheek, the lower edge on the neck and the rear
    // edge before the ear. In front the upper edge climbs towards the ear: at a side of 0.07 the
    // tested height is 0.25 * 0.04 = 0.01 lower, so the beard reaches 10 mm higher.
    const float jaw = SoftStep(isStubble ? 1.655f : 1.645f, isStubble ? 1.6f : 1.628f,
                               p.y + 0.25f * std::max(0.0f, side - 0.03f) * (p.z > 0.02f ? -1.0f : 0.0f)) *
                      SoftStep(1.565f, 1.58f, p.y) * SoftStep(-0.015f, 0.012f, p.z);
    const float chinHole = SoftStep(0.95f, 1.2f, Spot(p.x, p.y - 1.6165f, 0.0235f, 0.0082f)); // the beard leaves out the lips
    const float moustache = SoftStep(1.15f, 0.85f, Spot(p.x, p.y - 1.6285f, 0.027f, 0.0055f)) * (isFront ? 1.0f : 0.0f);
    // The moustache is joined after the lips are cut out, so it may still hang over the upper edge
    // of the mouth.
    const float full = std::max(jaw * chinHole, moustache);
    // Stubble is a faint darkening of the skin and ignores the colour of the hair.
    if (isStubble) return Lerp(colour, Shade(face.Skin, 0.62f), 0.2f * full);
    return Lerp(colour, Shade(face.Hair, 1.1f), face.Beard == 2 ? 0.95f * moustache : 0.93f * full);
}
Colour HeadColourAt(const Face& face, const Vec3& p) {
    // The layers go from skin to cheeks, features, beard and hair, each covering the one before.
    // Full hair returns early, since it would hide all the rest.
    const float hair = HairCoverage(face, p);
    const auto strands = [&] {
        return Shade(face.Hair, 0.94f + 0.07f * std::sin(p.x * 900 + 60 * std::sin(p.z * 60)) * std::sin(p.y * 260));
    };
    if (hair >= 1) return strands();
    // A skin whose channels add up to 0.9 has a darkness of 0.5. From a sum of 1.8 upwards it is
    // 0.
    const float side = std::abs(p.x) / face.Width,
                darkness = 1 - std::clamp((face.Skin.R + face.Skin.G + face.Skin.B) / 1.8f, 0.0f, 1.0f);
    const bool isFront = p.z > 0.03f;
    Colour colour = face.Skin;
    if (isFront) {
        // A reddish tint, laid before the features so that it does not colour eyes or lips.
        const float cheek = SoftStep(1.3f, 0.1f, Spot(side - 0.043f, p.y - 1.652f, 0.024f, 0.02f));
        colour = Lerp(colour, {face.Skin.R, face.Skin.G * 0.78f, face.Skin.B * 0.72f}, 0.18f * cheek);
        colour = PaintFeatures(colour, face, darkness, p, side);
    }
    colour = PaintBeard(colour, face, p, isFront);
    return hair > 0 ? Lerp(colour, strands(), hair) : colour;
}

// Two flattened capsules, for the wrap and the knot in front, joined smoothly. The sine raises and
// lowers the surface by 2.2 mm in folds about 42 mm apart, which climb to both sides from the
// middle. AddTurban repeats the same sine in its paint, so raised folds are light and hollows
// dark.
float TurbanDistance(const Vec3& p) {
    static const TaperedCapsule wrap{
        {0, 1.752f, -0.018f}, {0, 1.775f, -0.022f}, {0.102f, 0.062f, 0.118f}, {0.09f, 0.06f, 0.108f}};
    static const TaperedCapsule knot{{0, 1.79f, 0.055f}, {0, 1.8f, 0.02f}, {0.04f, 0.035f, 0.04f}, {0.05f, 0.035f, 0.05f}};
    return Union(wrap(p), knot(p), 0.03f) - 0.0022f * std::sin(150 * (p.y - 0.45f * std::abs(p.x)));
}

// directions of the left hand in the rest pose
const Vec3 fingerDirection(-0.7071f, -0.7071f, 0), thumbDirection(0, 0, 1), palmDirection(0.7071f, -0.7071f, 0);
// `Across` is the offset towards the thumb, `Start` the distance from the wrist to the root, and
// `Size` the radius, all in metres.
struct Finger {
    float Across, Start, Length, Size;
    Bone Base, Tip;
};
// The index finger has bones of its own. The other three share one pair, so they can only bend
// together.
constexpr std::array<Finger, 4> fingers{{
    {0.03f, 0.092f, 0.076f, 0.0088f, Bone::LeftIndex, Bone::LeftIndexTip},
    {0.01f, 0.097f, 0.084f, 0.0092f, Bone::LeftFingers, Bone::LeftFingerTips},
    {-0.01f, 0.093f, 0.078f, 0.0088f, Bone::LeftFingers, Bone::LeftFingerTips},
    {-0.028f, 0.083f, 0.062f, 0.0078f, Bone::LeftFingers, Bone::LeftFingerTips},
}};

struct HandSize { // a hand in a glove is thicker and rounder
    // The defaults are the bare hand. `FingerThickness` and `FingerSpacing` are factors, while
    // `PalmRadius` and `ExtraFingerLength` are metres. MakeGloves fills the fields by position, so
    // their order matters.
    float PalmRadius = 0.0135f, FingerThickness = 1, ExtraFingerLength = 0, FingerSpacing = 1;
};

// Turns hand coordinates, measured from the wrist, into a point of the rest pose. Only the
// sideways part is scaled: with a spacing of 1.3, an offset of 0.03 becomes 0.039.
Vec3 InHand(const HandSize& size, float forward, float across, float towardsPalm) {
    return PositionOf(Bone::LeftHand) + fingerDirection * forward + thumbDirection * (across * size.FingerSpacing) +
           palmDirection * towardsPalm;
}

// The hand without its fingers, joined smoothly to the arm.
DistanceFunction PalmDistance(const HandSize& size) {
    // One capsule runs from the wrist to each finger root, closer together at the wrist (55 % of
    // the offset), and one more forms the ball of the thumb. Smooth joins fill the gaps between
    // them.
    const auto ball = [](float radius) { return Vec3(radius, radius, radius); };
    std::vector<TaperedCapsule> bones;
    for (const Finger& finger : fingers)
        bones.push_back({InHand(size, 0, finger.Across * 0.55f, 0), InHand(size, finger.Start, finger.Across, 0.001f),
                         ball(size.PalmRadius), ball(size.PalmRadius * 0.92f)});
    bones.push_back({InHand(size, 0.02f, 0.02f, 0.008f), InHand(size, 0.05f, 0.034f, 0.012f), ball(size.PalmRadius * 1.1f),
                     ball(size.PalmRadius * 0.9f)});
    // The capsules are copied into the function, because it is used after this method has
    // returned.
    return [bones](const Vec3& p) {
        float distance = bones.front()(p);
        for (const TaperedCapsule& bone : bones) distance = Union(distance, bone(p), 0.01f);
        return Union(distance, ArmDistance(p), 0.02f);
    };
}

// Builds the left hand alone: the caller has to mirror it. The palm is one tube, and each finger
// is a separate closed-off tube that starts inside it.
void AddHand(FigurePartBuilder& surface, const HandSize& size, const Paint& palmPaint, const Paint& fingerPaint, Rect palmPicture,
             Rect fingerPicture, bool isInSleeve = false) {
    const auto at = [&](float forward, float across, float towardsPalm) { return InHand(size, forward, across, towardsPalm); };
    const auto ball = [](float radius) { return Vec3(radius, radius, radius); };
    const DistanceFunction palm = PalmDistance(size);
    const auto ring = [&](Vec3 centre, float tilt, float longest) {
        return VertexRing{centre, thumbDirection, palmDirection, fingerDirection, tilt, longest};
    };
    std::vector<VertexRing> rings;
    // with long sleeves, the hand begins so far inside the sleeve that its open end is never visible
    if (isInSleeve)
        for (const float forward : {-0.075f, -0.045f}) rings.push_back(ring(at(forward, 0, 0), 0, 0.045f));
    // Straight rings follow the palm to the finger roots. The last one shares its centre with the
    // ring before but is tilted by 80 degrees, which draws the front end almost shut.
    for (const float forward : {-0.012f, 0.02f, 0.05f, 0.082f}) rings.push_back(ring(at(forward, 0, 0.002f), 0, 0.075f));
    rings.push_back(ring(at(0.082f, 0, 0.002f), 80, 0.05f));
    surface.Loft(palm, rings, EvenDirections(9), BindTo(std::vector<Bone>{Bone::LeftHand, Bone::LeftForearm}), palmPicture,
                 palmPaint);

    // `joint` is the share of the length at which the finger bends. Fingers and thumb all use the
    // same area of the picture.
    const auto addFinger = [&](Vec3 from, Vec3 to, float radius, Bone base, Bone tip, float joint) {
        const Vec3 way = Normalised(to - from);
        const float length = glm::distance(from, to);
        const TaperedCapsule flesh{from, to, ball(radius * 1.06f), ball(radius * 0.88f)};
        // Removes from the palm direction the part that runs along the finger, so that the ring
        // stays square to a finger that spreads sideways.
        const Vec3 front = Normalised(palmDirection - way * glm::dot(way, palmDirection)), side = glm::cross(front, way);
        std::vector<VertexRing> finger;
        for (const float share : {0.0f, joint - 0.02f, 0.94f})
            finger.push_back({from + way * (length * share), side, front, way, 0, 0.05f});
        finger.push_back({from + way * length, side, front, way, 89, 0.05f});
        // The weight passes from the base bone to the tip around the joint: with a joint of 0.52
        // it starts at 0.40 of the length and is complete at 0.64. The two weights always add up
        // to 1, and the soft change avoids a crease.
        const Binding binding = [=](const Vec3& p) {
            const float past = SoftStep(joint - 0.12f, joint + 0.12f, glm::dot(p - from, way) / length);
            BoneWeights share;
            share.BoneIndices = {static_cast<uint8_t>(base), static_cast<uint8_t>(tip), 0, 0};
            share.Weights = {1 - past, past, 0, 0};
            return share;
        };
        surface.Loft(flesh, finger, EvenDirections(5), binding, fingerPicture, fingerPaint);
    };
    // Each finger begins 8 mm behind its root, inside the palm, so no gap shows where the tubes
    // meet. The tips are spread by 12 % more than the roots.
    for (const Finger& finger : fingers)
        addFinger(at(finger.Start - 0.008f, finger.Across, 0.001f),
                  at(finger.Start + finger.Length + size.ExtraFingerLength, finger.Across * 1.12f, 0.002f),
                  finger.Size * size.FingerThickness, finger.Base, finger.Tip, 0.52f);
    // The thumb gets the same bone twice and therefore moves as one piece.
    addFinger(at(0.035f, 0.028f, 0.01f), at(0.09f + size.ExtraFingerLength, 0.06f, 0.014f), 0.0105f * size.FingerThickness,
              Bone::LeftThumb, Bone::LeftThumb, 0.5f);
}

// `shape` must include the palm if a hand follows, so that the wrist of the arm has the same
// outline as the hand.
void AddArm(FigurePartBuilder& surface, const DistanceFunction& shape, const Paint& skin) {
    const Vec3 shoulder = PositionOf(Bone::LeftArm), elbow = PositionOf(Bone::LeftForearm), wrist = PositionOf(Bone::LeftHand);
    const Vec3 upper = Normalised(elbow - shoulder), lower = Normalised(wrist - elbow);
    std::vector<VertexRing> rings;
    const auto addRing = [&](Vec3 centre, Vec3 way, float longest = 0.08f) {
        // Makes the forward axis square to the arm. This needs an arm that does not point straight
        // forwards, or the vector to normalise would be zero.
        const Vec3 front = Normalised(Vec3(0, 0, 1) - way * way.z);
        rings.push_back({centre, Normalised(glm::cross(way, front)), front, way, 0, longest});
    };
    // the arm is thinner inside the sleeve, so that it never shows through
    for (const float at : {0.12f, 0.165f}) addRing(shoulder + upper * at, upper, 0.03f);
    for (const float at : {0.19f, 0.23f}) addRing(shoulder + upper * at, upper);
    // The ring at the elbow faces halfway between upper arm and forearm, which shares the bend
    // evenly between both sides.
    addRing(elbow, Normalised(upper + lower));
    for (const float at : {0.07f, 0.16f, 0.262f, 0.282f}) addRing(elbow + lower * at, lower);
    std::vector<Bone> bones = ClothBones();
    bones.push_back(Bone::LeftHand);
    surface.Loft(shape, rings, EvenDirections(8), BindTo(bones), {0.02f, 0.84f, 0.24f, 0.14f}, skin);
}
// The left ear, moved with the width of the face so that it stays at the side of the head. Its
// rings open around an axis pointing outwards, up to 89 degrees, which closes the outer side.
void AddEar(FigurePartBuilder& surface, const Face& face) {
    const float x = -0.0765f * face.Width;
    const TaperedCapsule ear{
        {x, 1.682f, -0.008f}, {x + 0.002f, 1.654f, 0.001f}, {0.008f, 0.019f, 0.0145f}, {0.007f, 0.011f, 0.0085f}};
    std::vector<VertexRing> rings;
    for (const float tilt : {-8.0f, 12.0f, 45.0f, 89.0f})
        rings.push_back({{x, 1.672f, -0.004f}, {0, 0, 1}, {0, 1, 0}, {-1, 0, 0}, tilt, 0.06f});
    surface.Loft(ear, rings, EvenDirections(9), BindTo(Bone::Head), {0.72f, 0.84f, 0.01f, 0.01f},
                 [face](const Vec3&, const Vec3&) { return Shade(face.Skin, 0.93f); });
}
constexpr float MouthHeight = 1.6172f, MouthCornerX = 0.0235f;
// Lets the corners of the mouth follow the mouth bone by at most 35 %, fading out within an
// ellipse around each corner. Skin behind z = 0 is left alone.
BoneWeights HeadBoneWeights(const Vec3& p) {
    static const Binding head = BindTo(std::vector<Bone>{Bone::UpperChest, Bone::Neck, Bone::Head});
    BoneWeights share = head(p);
    const float corner =
        p.z < 0 ? 0 : 0.35f * SoftStep(1, 0, Spot(std::abs(p.x) - MouthCornerX - 0.001f, p.y - MouthHeight, 0.0135f, 0.016f));
    if (corner <= 0) return share;
    // Scaling the others keeps the sum at 1: with a corner of 0.35 they shrink to 0.65 in total.
    // The fourth slot is free because the head is bound to just three bones; a fourth bone there
    // would be overwritten.
    for (float& other : share.Weights) other *= 1 - corner;
    share.BoneIndices[3] = static_cast<uint8_t>(Bone::Mouth);
    share.Weights[3] = corner;
    return share;
}
void AddTeeth(FigurePartBuilder& surface, const DistanceFunction& shape) { // hidden behind the lips until the face smiles
    constexpr float widest = 0.019f, highest = 0.0052f;
    // The factor 1.05 keeps about 1 mm of height at the outermost columns, so the strip does not
    // shrink to a point.
    const auto heightAt = [](float x) { return highest * std::sqrt(std::max(0.0f, 1 - x * x / (widest * widest * 1.05f))); };
    std::vector<std::vector<Vec3>> rows;
    for (const float down : {1.0f, 0.0f, -1.0f}) {
        std::vector<Vec3>& row = rows.emplace_back();
        for (const float x : {-widest, -0.0125f, -0.006f, 0.0f, 0.006f, 0.0125f, widest}) {
            // Rows run from top to bottom, and 9 * x * x bends the ends up by 3.2 mm, as in a
            // smile. Each point starts in front of the face and moves back in steps of 0.5 mm
            // until it meets the skin, or stops at z = 0.05 if it never does.
            Vec3 place(x, MouthHeight + down * heightAt(x) + 9 * x * x, 0.13f);
            while (place.z > 0.05f && shape(place) > 0) place.z -= 0.0005f;
            // the teeth are further forward towards the corners of the mouth
            place.z += 0.003f + 0.004f * SoftStep(0.011f, 0.0223f, std::abs(x));
            // The places are worked out for the smiling face, so the offset of the smile is taken
            // off to get the rest position.
            row.push_back(place - SmileOffset);
        }
    }
    // Remembers where the teeth begin, so that the loop at the end changes their normals and no
    // others.
    const size_t first = surface.Vertices.size();
    surface.AddSurface(
        rows, BindTo(Bone::Mouth), {0.28f, 0.86f, 0.06f, 0.03f},
        [=](const Vec3& p, const Vec3&) {
            // Adds the offset back and removes the curve, giving about 1 on the top row, 0 in the
            // middle and -1 at the bottom. Teeth are pale between -0.3 and 0.75 and turn dark
            // above, below and towards the corners. The lower limit on the height prevents a
            // division by zero.
            const float up = (p.y + SmileOffset.y - MouthHeight - 9 * p.x * p.x) / std::max(heightAt(p.x), 0.001f);
            return Lerp(
                Colour{0.96f, 0.94f, 0.9f}, {0.24f, 0.09f, 0.08f},
                std::max({SoftStep(0.75f, 0.95f, up), SoftStep(-0.3f, -0.55f, up), SoftStep(0.012f, 0.016f, std::abs(p.x))}));
        },
        false);
    // equal normals, so that the ends of the teeth do not glint
    for (size_t i = first; i < surface.Vertices.size(); ++i) surface.Vertices[i].Normal = {0, 0, 1};
}
void AddNeckAndHead(FigurePartBuilder& surface, const DistanceFunction& shape, const Face& face) {
    // Angles around the head, where 90 is straight ahead. They are 7.5 degrees apart at the nose
    // and 45 at the back, to spend vertices on the face. The first and last are the same
    // direction, which puts the seam of the picture at the back of the head.
    std::vector<float> directions;
    for (const float side : {-180.0f, -135.0f, -102.0f, -76.0f, -55.0f, -38.0f, -25.0f, -16.0f, -7.5f, 0.0f, 7.5f, 16.0f, 25.0f,
                             38.0f, 55.0f, 76.0f, 102.0f, 135.0f, 180.0f})
        directions.push_back(90 + side);
    // The neck has three level rings, whose centres move forward with height. The rings of the
    // head all share one centre and differ in tilt, from -60 degrees under the chin to nearly
    // upright at the crown.
    std::vector<VertexRing> rings;
    for (const float y : {1.455f, 1.505f, 1.55f})
        rings.push_back({{0, y, -0.03f + (y - 1.455f) * 0.12f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 0, 0.12f});
    for (const float tilt :
         {-60.0f, -46.0f, -36.0f, -28.0f, -21.0f, -13.0f, -4.0f, 6.0f, 14.0f, 23.0f, 35.0f, 52.0f, 71.0f, 89.5f})
        rings.push_back({{0, 1.665f, 0.004f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, tilt, 0.2f});
    // This stays set on the builder, so it also holds for surfaces added afterwards.
    surface.SurfaceNormalStep = 0.01f;
    surface.Loft(shape, rings, directions, HeadBoneWeights, {0.01f, 0.01f, 0.98f, 0.8f},
                 [face](const Vec3& p, const Vec3&) { return HeadColourAt(face, p); });
    AddTeeth(surface, shape);
}
void AddTurban(FigurePartBuilder& surface, const Face& face) {
    std::vector<VertexRing> rings;
    for (const float tilt : {-60.0f, -25.0f, 0.0f, 22.0f, 45.0f, 68.0f, 89.5f})
        rings.push_back({{0, 1.76f, -0.018f}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}, tilt, 0.2f});
    surface.Loft(TurbanDistance, rings, EvenDirections(18), BindTo(Bone::Head), {0.75f, 0.84f, 0.24f, 0.14f},
                 [face](const Vec3& p, const Vec3&) {
                     // Brightness runs from 0.72 in the hollows to 1 on the ridges.
                     return Shade(face.Turban, 0.86f + 0.14f * std::sin(150 * (p.y - 0.45f * std::abs(p.x))));
                 });
}
} // namespace

FigurePart MakeHeadAndArms(const Face& face, bool hasArms, bool hasHands) {
    FigurePart part;
    // The head fills the picture down to 0.81. The strip from 0.84 holds, from left to right, arm,
    // teeth, palm, fingers, ear and turban. New parts need an area of their own there.
    part.TextureSize = 512;
    // Subtracting the thickness moves the surface outwards: cut 2 adds 14 mm on the crown and
    // nothing in the face. The face is captured by value, because the function lives on in the
    // part.
    const DistanceFunction head = [face](const Vec3& p) {
        return HeadDistance(p, face.Width, face.Nose, face.Jaw) - HairThickness(face) * HairCoverage(face, p);
    };
    // a little smaller than the head, so that hollow cheeks are not shaded
    part.Surroundings = [head](const Vec3& p) { return head(p) + 0.006f; };
    if (hasArms)
        AddArm(part.Surface, hasHands ? PalmDistance({}) : DistanceFunction(ArmDistance),
               [face](const Vec3&, const Vec3&) { return face.Skin; });
    const Paint nails = [face](const Vec3&, const Vec3& normal) {
        return Shade(face.Skin, glm::dot(normal, palmDirection) > 0.3f ? 1.06f : 0.97f);
    };
    // Without bare arms the hand sits in a long sleeve and needs the extra rings inside it.
    if (hasHands) AddHand(part.Surface, {}, nails, nails, {0.36f, 0.84f, 0.2f, 0.14f}, {0.6f, 0.84f, 0.1f, 0.14f}, !hasArms);
    AddEar(part.Surface, face);
    // Must come after the left arm, hand and ear, but before the head, which would otherwise be
    // added twice.
    part.Surface.AddMirrorImage();
    AddNeckAndHead(part.Surface, head, face);
    // a model with gloves wears a helmet or a cap, which leaves no room for a turban
    if (face.HairCut == 4 && hasHands) AddTurban(part.Surface, face);
    return part;
}

FigurePart MakeGloves(HandWear kind, const Colour& main, const Colour& trim) {
    FigurePart part;
    part.TextureSize = 128;
    const bool isKeeping = kind == HandWear::Keeping;
    // The padded rolls across the back of a batting glove are only painted, as stripes.
    const Paint back = [=](const Vec3& p, const Vec3& normal) {
        // Distance from the wrist towards the fingertips, so the stripes run across the hand. They
        // repeat every 35 mm on keeping gloves and every 30 mm on the others.
        const float forward = glm::dot(p - PositionOf(Bone::LeftHand), fingerDirection);
        const bool isPalm = glm::dot(normal, palmDirection) > 0.35f;
        if (isPalm) return isKeeping ? trim : Colour{0.9f, 0.88f, 0.82f};
        if (isKeeping) return Lerp(main, Shade(main, 0.75f), std::sin(forward * 180) > 0.75f ? 1.0f : 0.0f);
        return Lerp(main, trim, std::sin(forward * 210) > 0.7f ? 0.85f : 0.0f);
    };
    // Both sizes are much thicker than a bare hand: the index finger of a keeping glove has a
    // radius of 0.0088 * 1.75 = 0.0154.
    HandSize size;
    if (isKeeping)
        size = {0.02f, 1.75f, 0.012f, 1.3f};
    else
        size = {0.0195f, 1.62f, 0.004f, 1.22f};
    AddHand(part.Surface, size, back, back, {0.02f, 0.02f, 0.46f, 0.46f}, {0.52f, 0.02f, 0.46f, 0.46f});

    const Vec3 elbow = PositionOf(Bone::LeftForearm), wrist = PositionOf(Bone::LeftHand), way = Normalised(wrist - elbow);
    const Vec3 front = Normalised(Vec3(0, 0, 1) - way * way.z), side = Normalised(glm::cross(way, front));
    // The cuff lies 12 mm outside the bare arm. It runs from 75 mm before the wrist to 12 mm
    // beyond it, where it overlaps the palm.
    const DistanceFunction cuff = [](const Vec3& p) { return ArmDistance(p) - 0.012f; };
    std::vector<VertexRing> rings;
    for (const float at : {-0.075f, -0.045f, -0.015f, 0.012f}) rings.push_back({wrist + way * at, side, front, way, 0, 0.08f});
    part.Surface.Loft(cuff, rings, EvenDirections(10), BindTo(std::vector<Bone>{Bone::LeftForearm, Bone::LeftHand}),
                      {0.02f, 0.52f, 0.46f, 0.3f},
                      [=](const Vec3& p, const Vec3&) { return glm::dot(p - wrist, way) < -0.04f ? trim : main; });
    // Keeping gloves get a web of two rows of three points between thumb and index finger, 12 mm
    // towards the palm. It is bound to the hand bone alone and does not follow the fingers.
    if (isKeeping) {
        const auto at = [&](float forward, float across) {
            return wrist + fingerDirection * forward + thumbDirection * across + palmDirection * 0.012f;
        };
        std::vector<std::vector<Vec3>> web{{at(0.05f, 0.05f), at(0.07f, 0.045f), at(0.1f, 0.042f)},
                                           {at(0.09f, 0.068f), at(0.11f, 0.06f), at(0.13f, 0.045f)}};
        part.Surface.AddSurface(
            web, BindTo(Bone::LeftHand), {0.52f, 0.52f, 0.2f, 0.2f}, [=](const Vec3&, const Vec3&) { return trim; }, false);
    }
    // Comes last, so that palm, fingers, cuff and web are all copied to the right hand.
    part.Surface.AddMirrorImage();
    return part;
}
