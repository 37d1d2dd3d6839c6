#include "devtools/tools/ShotPreview.h"
#include "batting/CBatsman.h"
#include "flow/CGameFSM.h"
#include "platform/animation/Animator.h"
#include "platform/tools/ToolWindows.h"

namespace {
using PlayBatsmanAnimation::Tier;
constexpr std::array RegionEnds{10, 35, 70, 100, 130, 180, 230, 250, 290, 320, 350, 360};
// Down: the swipe's region. Across: three rows of the grid, each along the ground and in the air.
constexpr std::array<std::array<const char*, 6>, 12> Bronze{{
    {"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft", "H3_StraightDrive", "H3_StraightShot_Loft"},
    {"H1_FrontfootStraightDrive", "H1_FrontFoot_CoverShot_Loft", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft", "H3_StraightDrive", "H3_StraightDrive"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontFoot_CoverShot_Loft", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut", "H3_SquareCut", "H3_StraightDrive"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut", "H3_SquareCut", "H3_SquareCut"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut", "H3_SquareCut", "H3_SquareCut"},
    {"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground", "H2_Vintage_SquareDrive_Ground", "H3_SquareCut", "H3_SquareCut"},
    {"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_BackfootLegGlance", "H3_LegGlance", "H3_LegGlance"},
    {"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_FrontfootPull", "H3_LegGlance", "H3_LegGlance"},
    {"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_FrontfootPull", "H3_FrontfootFlick", "H3_FrontfootFlick"},
    {"H1_FrontfootStraightDrive", "H1_FrontFoot_CoverShot_Loft", "H2_FrontFoot_StraightShot_Loft", "H2_FrontFoot_StraightShot_Loft", "H3_FrontfootFlick", "H3_FrontfootFlick"},
    {"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft", "H3_StraightDrive", "H3_StraightShot_Loft"},
    {"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft", "H3_StraightDrive", "H3_StraightShot_Loft"},
}};
struct Cell {
    Tier From; // this tier and those above it
    int Region, Column;
    const char* Animation;
};
constexpr std::array Better{
    Cell{Tier::Silver, 1, 0, "H1_BackfootStraightCoverDrive"},
    Cell{Tier::Silver, 1, 2, "H2_BackFoot_CoverDrive_Ground"},
    Cell{Tier::Silver, 1, 3, "H2_Backfoot_CoverShot"},
    Cell{Tier::Silver, 2, 0, "H1_BackfootStraightCoverDrive"},
    Cell{Tier::Silver, 2, 2, "H2_BackFoot_CoverDrive_Ground"},
    Cell{Tier::Silver, 2, 3, "H2_Backfoot_CoverShot"},
    Cell{Tier::Silver, 5, 4, "H3_ThirdMan"},
    Cell{Tier::Silver, 5, 5, "H3_ThirdMan"},
    Cell{Tier::Gold, 1, 5, "H3_CoverShot_Loft"},
    Cell{Tier::Gold, 2, 5, "H3_CoverShot_Loft"},
    Cell{Tier::Gold, 5, 0, "H1_Uppercut"},
    Cell{Tier::Gold, 5, 1, "H1_Uppercut"},
    Cell{Tier::Gold, 5, 2, "H2_LateCut"},
    Cell{Tier::Gold, 5, 3, "H2_LateCut"},
    Cell{Tier::Gold, 7, 2, "H2_BackFoot_Pull_Ground"},
    Cell{Tier::Gold, 8, 2, "H2_BackFoot_Pull_Ground"},
    Cell{Tier::Gold, 9, 2, "H2_BackFoot_Pull_Ground"},
    Cell{Tier::Platinum, 1, 3, "H2_FrontFoot_StraightShot_Loft"},
    Cell{Tier::Platinum, 1, 4, "H3 Cover Drive"},
    Cell{Tier::Platinum, 2, 3, "H2_FrontfootSquareCut"},
    Cell{Tier::Platinum, 2, 4, "H3 Cover Drive"},
    Cell{Tier::Platinum, 7, 5, "H3_Sweep_Loft"},
    Cell{Tier::Platinum, 10, 4, "H3_OnDrive"},
    Cell{Tier::Legendary, 8, 1, "H1_BackfootPull"},
    Cell{Tier::Legendary, 10, 2, "H2_BackFoot_OnDrive_Ground"},
    Cell{Tier::Legendary, 10, 3, "H2_SlogShotOnDrive"},
    Cell{Tier::Legendary, 10, 5, "H3_Slog_Onside_Loft"},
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
int PlayBatsmanAnimation::RegionOf(float angle) {
    return static_cast<int>(std::ranges::find_if(RegionEnds, [&](int bound) { return angle <= static_cast<float>(bound); }) - RegionEnds.begin()) % 12;
}
std::string PlayBatsmanAnimation::GetAnimation(float angle, int grid, bool isLofted, Tier tier) {
    const int region = RegionOf(angle), column = 2 * (grid - 1) + isLofted;
    const char* animation = Bronze[static_cast<size_t>(region)][static_cast<size_t>(column)];
    for (const Cell& cell : Better)
        if (cell.From <= tier && cell.Region == region && cell.Column == column) animation = cell.Animation;
    return animation;
}

namespace {
[[maybe_unused]] const bool IsThere = Tools::Add("Strokes", [] {
    static int index = -1, grid = 0, tier = 0;
    static float angle = 180, weight = 0;
    static bool isLofted = false;
    static std::string shown;
    const auto striker = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetStriker() : Ref<CBatsman>();
    const auto animator = striker ? striker->Object().InChildren<Animator>() : std::vector<Ref<Animator>>();
    if (animator.empty()) return Tools::Text("The striker of a match shows them");
    const auto play = [&](const std::string& state) {
        shown = state;
        animator.front()->SetFloat("BT_BlendTreeWeight", weight);
        animator.front()->Play("Base Layer." + state);
    };
    const auto& list = PlayBatsmanAnimation::List();
    const int count = static_cast<int>(list.size());
    const int step = Tools::Button("previous") ? -1 : (Tools::Beside(), Tools::Button("next")) ? 1 : 0;
    Tools::Beside();
    const bool isAgain = Tools::Button("again");
    if (step || isAgain) {
        index = (std::max(index, step < 0 ? 0 : isAgain ? 0 : -1) + step + count) % count;
        play(list[static_cast<size_t>(index)].AnimName);
    }
    if (index >= 0) Tools::Text(std::to_string(index + 1) + " - " + list[static_cast<size_t>(index)].Name);
    Tools::Number("blend", weight, 0, 1);
    Tools::Head("By a swipe");
    Tools::Number("angle, 180 is up", angle, 0, 360);
    Tools::Choice("row", grid, {"H1", "H2", "H3"});
    Tools::Choice("tier", tier, {"Bronze", "Silver", "Gold", "Platinum", "Legendary"});
    Tools::Check("loft", isLofted);
    if (Tools::Button("play the swipe")) play(PlayBatsmanAnimation::GetAnimation(angle, grid + 1, isLofted, static_cast<Tier>(tier)));
    Tools::Text(shown);
});
} // namespace
