#include "GameTest.h"
#include "data/CPlayerModelEnums.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/figure/Kits.h"
#include "presentation/figure/Skeleton.h"

class Figures : public GameTest {};

TEST_F(Figures, stand_as_their_meshes_are_built) {
    const auto figure = Instantiate(*Load<SceneObject>("templates/Figure"));
    for (size_t i = 0; i < BoneCount; ++i) {
        const Bone bone = static_cast<Bone>(i);
        const auto joint = figure->Find(BoneInfoOf(bone).Name);
        ASSERT_TRUE(joint) << BoneInfoOf(bone).Name;
        EXPECT_LT(glm::distance(joint->Position(), PositionOf(bone)), 0.001f) << joint->Name;
        const bool isGrip = bone == Bone::LeftGrip || bone == Bone::RightGrip;
        EXPECT_TRUE(IsSameRotation(joint->Rotation(), isGrip ? GripRotation(bone == Bone::RightGrip) : Quat(1, 0, 0, 0)))
            << joint->Name;
    }
}

TEST_F(Figures, are_glad_or_sorry_no_longer_than_their_clip) {
    struct Case {
        const char* Clip;
        int ExpectedFacialExpression;
    };
    for (const auto& [name, mood] : {Case{"cup_cheer", 1}, {"celebrate_run", 1}, {"trudge", -1}, {"field_idle", 0}, {"run", 0}}) {
        const JointTrack* mouth = Load<Clip>(std::string("clips/") + name)->Track(JointNumberOf(Bone::Mouth));
        // without a track, the mouth would keep the expression of the previous clip
        ASSERT_TRUE(mouth && !mouth->Positions.empty()) << name;
        const float up = mouth->Positions.back().y - (PositionOf(Bone::Mouth) - PositionOf(Bone::Head)).y;
        EXPECT_EQ((up > 0.005f) - (up < -0.005f), mood) << name;
    }
}

TEST_F(Figures, wear_clothes_without_holes) {
    for (const bool hasLongSleeves : {false, true}) {
        const FigurePart clothes = MakeClothes({}, hasLongSleeves);
        const auto& [corners, triangles] = std::tie(clothes.Surface.Vertices, clothes.Surface.Triangles);
        // several vertices may lie at one point, if they differ only in their texture coordinates
        std::map<std::array<float, 3>, int> places;
        const auto placeOf = [&](uint32_t corner) {
            const Vec3& p = corners[corner].Point;
            return places.try_emplace({p.x, p.y, p.z}, static_cast<int>(places.size())).first->second;
        };
        // in a closed surface, the two triangles at an edge run along it in opposite directions
        std::map<std::pair<int, int>, int> edges;
        for (size_t i = 0; i < triangles.size(); ++i) {
            const int from = placeOf(triangles[i]), to = placeOf(triangles[i % 3 == 2 ? i - 2 : i + 1]);
            edges[std::minmax(from, to)] += from < to ? 1 : -1;
        }
        EXPECT_GT(edges.size(), 1000u);
        EXPECT_EQ(std::count_if(edges.begin(), edges.end(), [](const auto& edge) { return edge.second != 0; }), 0);
    }
}

TEST_F(Figures, are_never_dressed_alike_on_two_sides) {
    struct Case {
        const char *First, *Second;
        bool Changes;
    };
    for (const auto& [first, second, changes] : {Case{"southafrica", "bangladesh", true},
                                                 {"india", "Sri Lanka", true},
                                                 {"india", "india", true},
                                                 {"user1", "user1", true},
                                                 {"india", "australia", false},
                                                 {"pakistan", "england", false}}) {
        EXPECT_EQ(IsAwayKit(ChooseKitAgainst(second, first)), changes) << second << " against " << first;
        EXPECT_EQ(IsAwayKit(ChooseKitAgainst(first, second)), changes) << first << " against " << second;
    }
    const std::vector<std::string> sides{
        "india",           "australia",    "england",       "pakistan",         "southafrica",     "newzealand",
        "srilanka",        "westindies",   "bangladesh",    "afghanistan",      "ireland",         "jamaica",
        "nepal",           "harbour",      "hill",          "saltmarshherons",  "lanternbayfoxes", "copperfieldkites",
        "northgateowls",   "redwaterrams", "monsoontigers", "silverpinewolves", "duneriders",      "oldtownanchors",
        "thornhillbadgers"};
    for (const std::string& first : sides)
        for (const std::string& second : sides) {
            const std::string kit = ChooseKitAgainst(second, first);
            EXPECT_EQ(ChooseKitAgainst(kit, first), kit) << "still alike";
        }
}

TEST_F(Figures, wear_white_in_a_test_match_with_trim_that_is_seen) {
    for (const std::string side : {"india", "england", "pakistan", "pakistan_away", "scotland_away", "saltmarshherons_away"}) {
        const Kit kit = KitFor(side + "_Test");
        EXPECT_GT(std::min({kit.Shirt.R, kit.Shirt.G, kit.Shirt.B}), 0.85f) << side;
        EXPECT_LT(std::min({kit.Trim.R, kit.Trim.G, kit.Trim.B}), 0.6f) << side << ": white on white";
    }
}

TEST_F(Figures, have_a_portrait_of_every_head) {
    for (int head = 1; head <= static_cast<int>(CPlayerModel_EPlayerHeads::head_turban_01); ++head) {
        const std::string name = NameOf(static_cast<CPlayerModel_EPlayerHeads>(head));
        std::set<float> places;
        for (const char* cap : {"None", "cap_01", "cap_02"}) {
            const auto face = Load<Sprite>("Faces/" + name + "/" + cap);
            ASSERT_TRUE(face && face->Picture) << name << ": tools/pictures/make faces";
            places.insert(face->TextureRegion.X);
            EXPECT_LE(face->TextureRegion.X + face->TextureRegion.Width, static_cast<float>(face->Picture->Width)) << name;
        }
        EXPECT_EQ(places.size(), 3u) << name;
    }
}

// A surface without normals flashes white or black in any light.
TEST_F(Figures, wear_gear_that_takes_the_light) {
    const Colour blue{0.1f, 0.3f, 0.8f}, red{0.8f, 0.1f, 0.1f};
    const std::vector<std::pair<std::string, FigurePart>> gear{
        {"cap", MakeCap(blue, red)}, {"hat", MakeHat(blue, red)},          {"helmet", MakeHelmet(blue)},
        {"bat", MakeBat(blue, red)}, {"pads", MakePads(blue, red, false)}, {"goggles", MakeGoggles(blue, red)}};
    for (const auto& [name, part] : gear)
        EXPECT_EQ(
            std::ranges::count_if(part.Surface.Vertices, [](const auto& corner) { return glm::length(corner.Normal) < 0.99f; }),
            0)
            << name;
}

TEST_F(Figures, hide_their_turban_under_a_helmet) {
    const auto top = [](const FigurePart& part) {
        float height = 0;
        for (const auto& corner : part.Surface.Vertices) height = std::max(height, corner.Point.y);
        return height;
    };
    const Face face = FindFace("head_turban_01");
    const float helmet = top(MakeHelmet({}));
    EXPECT_GT(top(MakeHeadAndArms(face, true, true)), helmet) << "this turban could be worn under it";
    EXPECT_LT(top(MakeHeadAndArms(face, true, false)), helmet);
}
