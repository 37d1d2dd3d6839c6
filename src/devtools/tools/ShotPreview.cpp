#include "devtools/tools/ShotPreview.h"
#include "batting/CBatsman.h"
#include "devtools/tools/NetMatchRigs.h"
#include "match/CGameModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/tools/ToolWindows.h"
#include <fmt/format.h>

namespace {
using PlayBatsmanAnimation::Tier;
constexpr std::array SwipeRegionEndAngles{10, 35, 70, 100, 130, 180, 230, 250, 290, 320, 350, 360};
// The animations for each region of the swipe: two for each row of the batting grid, one for shots along the ground and one for
// lofted shots.
constexpr std::array<std::array<const char*, 6>, 12> Bronze{{
    {"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
     "H3_StraightDrive", "H3_StraightShot_Loft"},
    {"H1_FrontfootStraightDrive", "H1_FrontFoot_CoverShot_Loft", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
     "H3_StraightDrive", "H3_StraightDrive"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontFoot_CoverShot_Loft", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut",
     "H3_SquareCut", "H3_StraightDrive"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut",
     "H3_SquareCut", "H3_SquareCut"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut",
     "H3_SquareCut", "H3_SquareCut"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground",
     "H2_Vintage_SquareDrive_Ground", "H3_SquareCut", "H3_SquareCut"},
    {"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_BackfootLegGlance", "H3_LegGlance", "H3_LegGlance"},
    {"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_FrontfootPull", "H3_LegGlance", "H3_LegGlance"},
    {"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_FrontfootPull", "H3_FrontfootFlick",
     "H3_FrontfootFlick"},
    {"H1_FrontfootStraightDrive", "H1_FrontFoot_CoverShot_Loft", "H2_FrontFoot_StraightShot_Loft",
     "H2_FrontFoot_StraightShot_Loft", "H3_FrontfootFlick", "H3_FrontfootFlick"},
    {"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
     "H3_StraightDrive", "H3_StraightShot_Loft"},
    {"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
     "H3_StraightDrive", "H3_StraightShot_Loft"},
}};
struct TierStrokeAnimation {
    Tier MinPlayerTier; // for batsmen of this tier and above
    int Region, Column;
    const char* Animation;
};
constexpr std::array HigherPlayerTierAnimations{
    TierStrokeAnimation{Tier::Silver, 1, 0, "H1_BackfootStraightCoverDrive"},
    TierStrokeAnimation{Tier::Silver, 1, 2, "H2_BackFoot_CoverDrive_Ground"},
    TierStrokeAnimation{Tier::Silver, 1, 3, "H2_Backfoot_CoverShot"},
    TierStrokeAnimation{Tier::Silver, 2, 0, "H1_BackfootStraightCoverDrive"},
    TierStrokeAnimation{Tier::Silver, 2, 2, "H2_BackFoot_CoverDrive_Ground"},
    TierStrokeAnimation{Tier::Silver, 2, 3, "H2_Backfoot_CoverShot"},
    TierStrokeAnimation{Tier::Silver, 5, 4, "H3_ThirdMan"},
    TierStrokeAnimation{Tier::Silver, 5, 5, "H3_ThirdMan"},
    TierStrokeAnimation{Tier::Gold, 1, 5, "H3_CoverShot_Loft"},
    TierStrokeAnimation{Tier::Gold, 2, 5, "H3_CoverShot_Loft"},
    TierStrokeAnimation{Tier::Gold, 5, 0, "H1_Uppercut"},
    TierStrokeAnimation{Tier::Gold, 5, 1, "H1_Uppercut"},
    TierStrokeAnimation{Tier::Gold, 5, 2, "H2_LateCut"},
    TierStrokeAnimation{Tier::Gold, 5, 3, "H2_LateCut"},
    TierStrokeAnimation{Tier::Gold, 7, 2, "H2_BackFoot_Pull_Ground"},
    TierStrokeAnimation{Tier::Gold, 8, 2, "H2_BackFoot_Pull_Ground"},
    TierStrokeAnimation{Tier::Gold, 9, 2, "H2_BackFoot_Pull_Ground"},
    TierStrokeAnimation{Tier::Platinum, 1, 3, "H2_FrontFoot_StraightShot_Loft"},
    TierStrokeAnimation{Tier::Platinum, 1, 4, "H3 Cover Drive"},
    TierStrokeAnimation{Tier::Platinum, 2, 3, "H2_FrontfootSquareCut"},
    TierStrokeAnimation{Tier::Platinum, 2, 4, "H3 Cover Drive"},
    TierStrokeAnimation{Tier::Platinum, 7, 5, "H3_Sweep_Loft"},
    TierStrokeAnimation{Tier::Platinum, 10, 4, "H3_OnDrive"},
    TierStrokeAnimation{Tier::Legendary, 8, 1, "H1_BackfootPull"},
    TierStrokeAnimation{Tier::Legendary, 10, 2, "H2_BackFoot_OnDrive_Ground"},
    TierStrokeAnimation{Tier::Legendary, 10, 3, "H2_SlogShotOnDrive"},
    TierStrokeAnimation{Tier::Legendary, 10, 5, "H3_Slog_Onside_Loft"},
};
} // namespace

const std::vector<AnimationChecker>& PlayBatsmanAnimation::List() {
    static const std::vector<AnimationChecker> list{
        {"H1_FrontfootStraightDrive", "Frontfoot Straight Drive"},
        {"H3_Scoop", "Scoop"},
        {"H1_FrontfootStraightSquareCut", "Frontfoot Straight SquareCut"},
        {"H1_FrontFoot_CoverShot_Loft", "FrontFoot CoverShot Loft"},
        {"H1_FrontfootPull", "Frontfoot Pull"},
        {"H1_BackfootPull", "Backfoot Pull"},
        {"H1_UpperCut", "Upper Cut"},
        {"H2_FrontFoot_StraightShot_Loft", "FrontFoot StraightShot Loft"},
        {"H2_Backfoot_CoverShot", "Backfoot Cover Shot"},
        {"H2_FrontfootSquareCut", "Frontfoot Square Cut"},
        {"H2_LateCut", "Late Cut"},
        {"H2_BackfootLegGlance", "Backfoot LegGlance"},
        {"H2_FrontfootPull", "Frontfoot Pull"},
        {"H2_SlogShotOnDrive", "Slog Shot OnDrive"},
        {"H3_ThirdMan", "ThirdMan"},
        {"H3_LegGlance", "Leg Glance"},
        {"H3_Sweep_Loft", "Sweep Loft"},
        {"H3_CoverShot_Loft", "CoverShot Loft"},
        {"H3_StraightShot_Loft", "StraightShot Loft"},
        {"H3_SquareCut", "Square Cut"},
        {"H3_FrontfootFlick", "Frontfoot Flick"},
        {"H3_Slog_Onside_Loft", "Slog Onside Loft"},
        {"H1_BackfootStraightCoverDrive", "Backfoot Straight Cover Drive"},
        {"H2_BackfootStraightDrive", "Backfoot Straight Drive"},
        {"H2_BackFoot_CoverDrive_Ground", "BackFoot CoverDrive Ground"},
        {"H2_Vintage_SquareDrive_Ground", "Vintage SquareDrive Ground"},
        {"H2_BackFoot_Pull_Ground", "BackFoot Pull Ground"},
        {"H2_BackFoot_OnDrive_Ground", "BackFoot OnDrive Ground"},
        {"H3_Sweep", "Sweep"},
        {"H3_CoverDrive", "Cover Drive"},
        {"H3_StraightDrive", "Straight Drive"},
        {"H3_OnDrive", "On Drive"},
    };
    return list;
}
int PlayBatsmanAnimation::SwipeRegionOf(float angle) {
    return static_cast<int>(
               std::ranges::find_if(SwipeRegionEndAngles, [&](int bound) { return angle <= static_cast<float>(bound); }) -
               SwipeRegionEndAngles.begin()) %
           12;
}
std::string PlayBatsmanAnimation::GetAnimation(float angle, int grid, bool isLofted, Tier tier) {
    const int region = SwipeRegionOf(angle), column = 2 * (grid - 1) + isLofted;
    const char* animation = Bronze[static_cast<size_t>(region)][static_cast<size_t>(column)];
    for (const TierStrokeAnimation& cell : HigherPlayerTierAnimations)
        if (cell.MinPlayerTier <= tier && cell.Region == region && cell.Column == column) animation = cell.Animation;
    return animation;
}

// Two animations have other names in the tables than in the striker's animator.
std::string PlayBatsmanAnimation::AnimatorStateOf(const std::string& animation) {
    return animation == "H1_Uppercut" ? "H1_UpperCut" : animation == "H3 Cover Drive" ? "H3_CoverDrive" : animation;
}

namespace {
// Finds the character that shows an animation: one from the scene Strokes, or else a player of the running match.
Ref<Animator> FindPreviewAnimator(const char* name, const Ref<SceneObject>& inMatch) {
    const auto preview = FindByName("Preview");
    const auto figure = preview ? preview->Find(name) : inMatch;
    const auto animators = figure ? figure->InChildren<Animator>() : std::vector<Ref<Animator>>();
    return animators.empty() ? Ref<Animator>() : animators.front();
}
constexpr Vec3 BatsmanStartPosition(0, 0, -9.01f), BowlerStartPosition(-3, 0, -28);

[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Strokes", [] {
    static int index = -1, grid = 0, tier = 0;
    static float angle = 180, weight = 0;
    static bool isLofted = false, isSwiped = false;
    static std::string shown;
    static std::optional<Vec2> pressedAt;
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>();
    const auto animator = FindPreviewAnimator("Batsman", striker ? Ref<SceneObject>(&striker->Object()) : Ref<SceneObject>());
    if (!animator) return Tools::Text("A batsman shows them: start the game with --scene tests/scenes/Strokes, or play a match");
    const auto play = [&](const std::string& name) {
        shown = name;
        if (!striker) animator->Object().SetPosition(BatsmanStartPosition);
        animator->SetFloat("BT_BlendTreeWeight", weight);
        animator->Play("Base Layer." + PlayBatsmanAnimation::AnimatorStateOf(name));
    };
    if (!striker && animator->State() && animator->State()->Name == "Relax") { // the last stroke has finished
        animator->Object().SetPosition(BatsmanStartPosition);
        animator->Play("Alert");
    }
    const auto& list = PlayBatsmanAnimation::List();
    const int count = static_cast<int>(list.size());
    const int step = Tools::Button("previous") ? -1 : (Tools::SameLine(), Tools::Button("next")) ? 1 : 0;
    Tools::SameLine();
    const bool isAgain = Tools::Button("again");
    if (step || isAgain) {
        index = (std::max(index, step < 0 ? 0 : isAgain ? 0 : -1) + step + count) % count;
        play(list[static_cast<size_t>(index)].AnimName);
    }
    if (index >= 0) Tools::Text(std::to_string(index + 1) + " - " + list[static_cast<size_t>(index)].Name);
    Tools::Number("blend", weight, 0, 1);
    Tools::Heading("By a swipe");
    Tools::ComboBox("row", grid, {"H1", "H2", "H3"});
    Tools::ComboBox("tier", tier, {"Bronze", "Silver", "Gold", "Platinum", "Legendary"});
    Tools::Checkbox("loft", isLofted);
    const auto answer = [&] { play(PlayBatsmanAnimation::GetAnimation(angle, grid + 1, isLofted, static_cast<Tier>(tier))); };
    Tools::Checkbox("swipe beside this window", isSwiped);
    if (isSwiped && Pointer::WasPressed()) pressedAt = Pointer::Pixel();
    if (isSwiped && Pointer::WasReleased() && pressedAt) {
        const Vec2 way = Pointer::Pixel() - *std::exchange(pressedAt, {});
        angle = glm::degrees(std::atan2(way.x, way.y)) + 180;
        answer();
    }
    Tools::Number("angle, 180 is up", angle, 0, 360);
    if (Tools::Button("play the swipe")) answer();
    Tools::Text(shown);
});

[[maybe_unused]] const bool IsRunUpWindowAdded = Tools::Add("Run-ups", [] {
    using tAvmo::CricketGame::Gizmos::BowlerRunUpDataExtractor;
    static int way = 0, hand = 0;
    static std::string measured;
    // Only the bowler of the preview scene is used. In a running match, these clips would interrupt the bowler.
    const auto bowler = FindPreviewAnimator("Bowler", {});
    if (!bowler) return Tools::Text("A bowler shows them: start the game with --scene tests/scenes/Strokes");
    static constexpr std::array ways{"LegSpin", "OffSpin", "Fast", "Medium"};
    const auto state = [](int kind, bool isLeft) {
        return std::string("Bowl t") + ways[static_cast<size_t>(kind)] + "Bowler_" + (isLeft ? "Left" : "Right");
    };
    Tools::ComboBox("way", way, {ways.begin(), ways.end()});
    Tools::ComboBox("hand", hand, {"right", "left"});
    const auto capture = bowler->Object().Get<BowlerRunUpDataExtractor>();
    if (Tools::Button("bowl")) {
        if (capture) Destroy(Ref<Behaviour>(capture));
        bowler->Object().SetPosition(BowlerStartPosition);
        bowler->Play(state(way, hand == 1));
    }
    Tools::Heading("For the match between two devices");
    if (Tools::Button("measure all eight") && !capture) {
        const auto fresh = bowler->Object().Add<BowlerRunUpDataExtractor>();
        fresh->m_BowlerAnimator = bowler;
        fresh->m_BowlerLHand = bowler->Object().Find("LeftPalm");
        fresh->m_BowlerRHand = bowler->Object().Find("RightPalm");
        for (int i = 0; i < 8; ++i) fresh->States.push_back(state(i % 4, i >= 4));
        fresh->StartRecordingRunUps();
        measured.clear();
    }
    if (capture && capture->HasRecordedAllRunUps()) {
        for (const auto& run : capture->m_AnimData)
            measured += fmt::format("  <AnimData BowlerType=\"{}\" Hand=\"{}\" Duration=\"{:.4f}\" BallReleaseTime=\"{:.4f}\" "
                                    "StartPosition=\"0 0\" ReleasePosition=\"{:.3g} {:.4g}\" "
                                    "FinalPosition=\"{:.3g} {:.4g}\" BallReleasePosition=\"{:.3g} {:.4g} {:.5g}\"/>\n",
                                    NameOf(run.BowlerType), NameOf(run.Hand), run.Duration, run.BallReleaseTime,
                                    run.ReleasePosition.x, run.ReleasePosition.y, run.FinalPosition.x, run.FinalPosition.y,
                                    run.BallReleasePosition.x, run.BallReleasePosition.y, run.BallReleasePosition.z);
        Destroy(Ref<Behaviour>(capture));
        bowler->Object().SetPosition(BowlerStartPosition);
        bowler->Play("BL_Alert");
    } else if (capture)
        Tools::Text(std::to_string(capture->m_AnimData.size()) + " of 8");
    if (!measured.empty()) Tools::MultilineField("what belongs into resources/NetMatch/BowlerAnims.xml", measured, 14);
});
} // namespace
