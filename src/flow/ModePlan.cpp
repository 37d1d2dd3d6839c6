#include "flow/ModePlan.h"
#include "flow/CGameFSM.h"
#include "flow/GameModes.h"
#include "foundation/EUIPageId.h"

using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;

static std::vector<ModePlan> Plans() {
    std::vector<ModePlan> plans{
        {}, // what has no row of its own
        {.Mode = Mode::TestMatch, .HasDays = true},
        {.Mode = Mode::FlashbackSuperOver, .IsSuperOver = true},
        {.Mode = Mode::CustomSuperOver, .IsSuperOver = true},
        {.Mode = Mode::Nets, .IsPractice = true, .Board = Page::Nets_Mode_HUD},
    };
    for (auto& plan : plans)
        if (plan.Board == Page::NONE_PAGE) plan.Board = Page::INGAME_SCORE_HUD_PAGE;
    return plans;
}

const ModePlan& PlanOf(CGameFSM_EGameMode mode) {
    static const std::vector<ModePlan> plans = Plans();
    const auto plan = std::ranges::find(plans, mode, &ModePlan::Mode);
    return plan == plans.end() ? plans.front() : *plan;
}
const ModePlan& Playing() { return PlanOf(CGameFSM::S_FSM ? CGameFSM::S_FSM->CurrentGameMode : Mode::None); }
