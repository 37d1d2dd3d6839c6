#include "presentation/figure/BodyParts.h"

#include "platform/animation/Animator.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/assets/LoadedAssets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/BackgroundTexturePainter.h"
#include "platform/rendering/MeshBuilder.h"
#include "presentation/CCustomizeBodyPart.h"
#include "presentation/figure/Kits.h"
#include "presentation/figure/Parts.h"
#include "presentation/figure/Skeleton.h"

namespace {
std::shared_ptr<Mesh> MeshOf(const FigurePart& part) {
    auto mesh = std::make_shared<Mesh>();
    const bool isRigid = std::all_of(part.Surface.Vertices.begin(), part.Surface.Vertices.end(),
                                     [](const auto& corner) { return corner.Bones.BoneIndices[0] == 0; });
    for (const FigurePartBuilder::Vertex& corner : part.Surface.Vertices) {
        mesh->Points.push_back(corner.Point);
        mesh->Normals.push_back(corner.Normal);
        mesh->TextureCoordinates.push_back(corner.Texture);
        if (isRigid) continue;
        Mesh::FourBytes shares{};
        int left = 255;
        for (size_t i = 3; i > 0; --i) left -= shares[i] = static_cast<uint8_t>(corner.Bones.Weights[i] * 255 + 0.5f);
        shares[0] = static_cast<uint8_t>(std::max(left, 0));
        mesh->Joints.push_back(corner.Bones.BoneIndices);
        mesh->JointWeights.push_back(shares);
    }
    mesh->Indices = part.Surface.Triangles;
    for (size_t bone = 0; !isRigid && bone < BoneCount; ++bone) {
        Mat4 bind(1);
        bind[3] = Vec4(-PositionOf(static_cast<Bone>(bone)), 1);
        mesh->InverseBindMatrices.push_back(bind);
    }
    return mesh;
}

struct BodyPartMaterialSettings {
    float Gloss = 0.08f, AlphaCutoff = 0;
};

// Makes the catalogue's object for a part. Without a window the part stays empty, because nobody sees it.
template <class Part, class Make>
std::shared_ptr<void> Wrap(const std::string& key, const Make& make, BodyPartMaterialSettings look = {}) {
    auto object = MakeTemplate(key);
    // `paint` shares this part, because it may still run when the object is gone.
    const auto made = std::make_shared<const FigurePart>(Window::IsOpen() ? make() : FigurePart());
    CCustomizePart part;
    part.m_Mesh = MeshOf(*made);
    const auto paint = [made] { return made->PaintTexture(); };
    part.m_Texture = BackgroundTexturePainter::Begin(made->TextureSize, made->TextureSize, paint);
    part.m_Material = std::make_shared<Material>("Lit");
    part.m_Material->Set("_Gloss", look.Gloss);
    part.m_Material->Set("_Cutoff", look.AlphaCutoff);
    // a single entry, because the part looks the same for players of every tier
    object->template Add<Part>()->m_lstOfTier = {std::move(part)};
    return object;
}

std::string TextAfter(const std::string& key, std::string_view part) { return key.substr(key.find(part) + part.size()); }
std::string WithoutTestMatchSuffix(std::string side) { // caps and helmets keep the team's colours when the clothes are white
    constexpr std::string_view whites = "_Test";
    if (side.ends_with(whites)) side.resize(side.size() - whites.size());
    return side;
}

std::shared_ptr<void> MakeBodyPart(const std::string& key) {
    const bool isBatsman = key.starts_with("AssetsBatsman"), isKeeper = key.starts_with("AssetsWicketKeeper");
    const std::string what = key.substr(isBatsman ? 13 : isKeeper ? 18 : key.starts_with("AssetsBowler") ? 12 : 12);
    const auto is = [&](std::string_view beginning) { return what.starts_with(beginning); };
    const Colour white{0.93f, 0.93f, 0.92f}, black{0.09f, 0.09f, 0.1f};
    const auto variant = [&] { return what.ends_with("_02") ? 1 : what.ends_with("_03") ? 2 : what.ends_with("_zrt") ? 3 : 0; };
    static const std::array<Colour, 4> accents{Colour{0.12f, 0.25f, 0.6f}, Colour{0.75f, 0.12f, 0.14f}, Colour{0.1f, 0.5f, 0.3f},
                                               Colour{0.9f, 0.5f, 0.1f}};
    const Colour accent = accents[static_cast<size_t>(variant())];

    if (is("Body")) return Wrap<CCustomizeBody>(key, [&] { return MakeClothes(KitFor(TextAfter(what, "body_01_")), false); });
    if (is("JerseyNumber_")) {
        const std::string digits = TextAfter(what, "JerseyNumber_");
        const size_t last = digits.find_last_of("0123456789");
        const size_t first = last == std::string::npos ? last : digits.find_last_not_of("0123456789", last) + 1;
        const std::string number =
            last == std::string::npos
                ? "0"
                : digits.substr(std::max(first, last >= 1 ? last - 1 : 0), last + 1 - std::max(first, last >= 1 ? last - 1 : 0));
        const bool isOnWhite = digits.starts_with("Test_");
        return Wrap<CCustomizeLogo>(
            key, [&] { return MakeShirtNumber(std::atoi(number.c_str()), isOnWhite ? black : white, black); }, {0.05f, 0.5f});
    }
    if (is("Head")) {
        std::string name = TextAfter(what, "Head");
        if (name.starts_with("_Lefty")) name.erase(0, 6);
        return Wrap<CCustomizeHead>(key, [&] { return MakeHeadAndArms(FindFace(name), true, !isBatsman && !isKeeper); }, {0.16f});
    }
    if (is("Shoes")) return Wrap<CCustomizeShoes>(key, [&] { return MakeShoes(white, accent); }, {0.2f});
    if (is("Progression")) return Wrap<CCustomizeProgression>(key, [&] { return MakeArmband({0.95f, 0.75f, 0.15f}); });
    if (is("Pad") || is("pad_Lefty")) {
        const size_t end = what.rfind("pad_");
        std::string kit = end == std::string::npos ? "" : what.substr(end + 4);
        if (kit.starts_with("01_") || kit.starts_with("02_")) kit.erase(0, 3);
        return Wrap<CCustomizePad>(key, [&] { return MakePads(white, KitFor(kit).Shirt, isKeeper); }, {0.1f});
    }
    if (is("Bat"))
        return Wrap<CCustomizeBat>(key, [&] { return MakeBat(accent, accents[static_cast<size_t>(variant() + 1)]); }, {0.25f});
    if (is("Gloves"))
        return isKeeper
                   ? Wrap<CCustomizeGloves>(
                         key, [&] { return MakeGloves(HandWear::Keeping, accents[static_cast<size_t>(variant() + 1)], black); })
                   : Wrap<CCustomizeGloves>(key, [&] { return MakeGloves(HandWear::Batting, white, accent); });
    if (is("Helmet")) {
        const Kit kit = KitFor(WithoutTestMatchSuffix(TextAfter(what, "helmet_")));
        return Wrap<CCustomizeHelmet>(key, [&] { return MakeHelmet(Lerp(kit.Shirt, black, 0.25f)); }, {0.45f});
    }
    if (is("Cap")) {
        const Kit kit =
            KitFor(WithoutTestMatchSuffix(TextAfter(what, what.find("cap_02_") != std::string::npos ? "cap_02_" : "cap_01_")));
        return what.find("cap_02_") != std::string::npos ? Wrap<CCustomizeCap>(key, [&] { return MakeHat(white, kit.Shirt); })
                                                         : Wrap<CCustomizeCap>(key, [&] { return MakeCap(kit.Shirt, kit.Trim); });
    }
    if (what == "GogglesNone") { // players without goggles request this key before their slot is hidden
        auto nothing = MakeTemplate(key);
        nothing->Add<CCustomizeGoggles>();
        return nothing;
    }
    if (is("Goggles")) return Wrap<CCustomizeGoggles>(key, [&] { return MakeGoggles(black, accent); }, {0.7f});
    return nullptr;
}

// All parts made so far. The key leaves out the role if the part looks the same for every role.
std::map<std::string, std::shared_ptr<void>>& BodyPartCache() {
    static std::map<std::string, std::shared_ptr<void>> wardrobe;
    return wardrobe;
}

// Keys such as "AssetsBatsmanBodybody_01_india" name the role, the kind of part, its variant and the team. Clothes, shirt numbers
// and shoes look the same for every role and are only made once.
std::shared_ptr<void> FindOrMakeBodyPart(const std::string& key) {
    std::string look = key;
    std::erase(look, ' '); // keys for bowlers may have spaces, as in "south africa"
    for (const std::string_view who : {"AssetsBatsman", "AssetsWicketKeeper", "AssetsBowler"}) {
        if (!look.starts_with(who)) continue;
        const std::string what = look.substr(who.size());
        for (const std::string_view shared : {"Body", "JerseyNumber_", "Shoes", "Progression"})
            if (what.starts_with(shared)) look = what;
        if (what.starts_with("Head") && who != "AssetsBowler")
            look = "Gloved" + TextAfter(what, what.starts_with("Head_Lefty") ? "Head_Lefty" : "Head");
    }
    auto& part = BodyPartCache()[look];
    if (!part) part = MakeBodyPart(key);
    return part;
}

std::shared_ptr<void> MakeUmpirePart(const std::string& key) {
    const std::string what = key.substr(12);
    if (what.starts_with("Body"))
        return Wrap<CCustomizeBody>(
            key, [&] { return MakeClothes(KitFor(what.ends_with("commentator") ? "commentator" : "umpire"), true); });
    if (what.starts_with("Cap"))
        return Wrap<CCustomizeCap>(key, [&] { return MakeHat({0.94f, 0.94f, 0.9f}, {0.12f, 0.13f, 0.16f}); });
    if (what.starts_with("Head"))
        return Wrap<CCustomizeHead>(key, [&] { return MakeHeadAndArms(FindFace(what.substr(4)), false, true); }, {0.16f});
    return FindOrMakeBodyPart("AssetsBowler" + what);
}

std::shared_ptr<void> MakeRadioOrShadowMesh(const std::string& path) {
    MeshBuilder builder;
    if (path.ends_with("radio")) { // the umpire's radio, upright in the fist
        const Colour dark{0.09f, 0.1f, 0.12f}, light{0.5f, 0.54f, 0.58f};
        builder.Box({0, -0.015f, 0}, {0.05f, 0.12f, 0.032f}, dark);
        builder.Box({0, -0.05f, 0}, {0.034f, 0.026f, 0.035f}, light);
        builder.Cylinder({0.016f, -0.07f, 0}, {0.016f, -0.15f, 0}, 0.005f, dark, 8);
        return builder.Finish();
    }
    // Shadows for devices without shadow maps: a shape that points away from a floodlight, or a spot around the feet.
    if (path.ends_with("leg_shadow"))
        // the shape is vertical, because `CNightShadowManager` lays it flat on the ground
        builder.Quad({0.13f, -1.5f, 0}, {0.13f, 0.12f, 0}, {-0.13f, 0.12f, 0}, {-0.13f, -1.5f, 0});
    else
        builder.Quad({-0.5f, 0, -0.42f}, {-0.5f, 0, 0.42f}, {0.5f, 0, 0.42f}, {0.5f, 0, -0.42f});
    return builder.Finish();
}
[[maybe_unused]] const bool isShapeMakerRegistered = Assets::AddGenerator(typeid(Mesh), "shapes/", MakeRadioOrShadowMesh);

[[maybe_unused]] const bool areRegistered = Assets::AddGenerator(typeid(SceneObject), "AssetsBatsman", FindOrMakeBodyPart) &&
                                            Assets::AddGenerator(typeid(SceneObject), "AssetsWicketKeeper", FindOrMakeBodyPart) &&
                                            Assets::AddGenerator(typeid(SceneObject), "AssetsBowler", FindOrMakeBodyPart) &&
                                            Assets::AddGenerator(typeid(SceneObject), "AssetsUmpire", MakeUmpirePart);
} // namespace

void UnloadUnwornBodyParts() {
    std::erase_if(BodyPartCache(), [](const auto& entry) {
        if (!entry.second) return true;
        const auto part = static_cast<SceneObject*>(entry.second.get())->Get<CCustomizeBodyPart>();
        if (part.As<CCustomizeHead>()) return false; // keeps heads: they are few, slow to make, and used by every team
        const bool isWorn = std::ranges::any_of(part->m_lstOfTier, [](const auto& look) { return look.m_Mesh.use_count() > 1; });
        const bool isKept = std::exchange(part->WasRecentlyWorn, isWorn) || isWorn;
        if (!isKept) Assets::Unload(entry.second);
        return !isKept;
    });
}

void BindToSkeleton(Renderer& renderer, const Mesh& mesh) {
    renderer.Joints.clear();
    if (mesh.InverseBindMatrices.empty()) return;
    const auto animator = renderer.Object().InParents<Animator>();
    if (!animator) return;
    for (size_t bone = 0; bone < BoneCount; ++bone)
        renderer.Joints.push_back(animator->Object().Find(BoneInfoOf(static_cast<Bone>(bone)).Name));
}
