/*
 * Fills a page with the objective of a match and holds the game still while it is open. `SetData`
 * chooses between two layouts: a standing with score, batsmen and bowler if a batting or bowling
 * objective exists, or else just the two teams. The pause works through the global time scale,
 * which `Update` keeps at 0, so each way of closing the page has to set it back to 1.
 */
#include "modes/ChallengeInstructionPage.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeMatchObjective.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

#include <fmt/format.h>

using MatchPages::Show, MatchPages::ShowFlag, MatchPages::WriteText;
namespace S = CGameSettings;
using Player = std::shared_ptr<CTeamDataVO>;

namespace {
// A missing number gives empty text, which differs from a known 0.
std::string NumberText(std::optional<int> number) { return number ? std::to_string(*number) : ""; }
// Without a batsman, all three labels are blanked, so no text of an earlier one remains.
void WriteBatsman(const Player& batsman, const Ref<Label>& name, const Ref<Label>& runs, const Ref<Label>& balls) {
    WriteText(name, batsman ? batsman->m_ModelPlayer->m_strPlayerName : "");
    WriteText(runs, batsman ? std::to_string(batsman->m_RunsScored) : "");
    WriteText(balls, batsman ? "(" + std::to_string(batsman->m_BallsFaced) + ")" : "");
}
} // namespace

// A null objective leaves the page as it was. The headings are written in every other case, before
// the layout is chosen.
void ChallengeInstructionPage::SetData(std::shared_ptr<const CCareerModeMatchObjective> objective) {
    if (!objective) return;
    const auto head = [](const Ref<Label>& label, const std::string& text, float size) {
        if (!label) return;
        label->Text = CUtilities::ToUpper(text);
        label->Size = size;
    };
    head(m_TxtMatchTitle, objective->m_MatchTitle, 36);
    head(m_TxtMatchDescription, objective->m_MatchDescription, 30);
    head(m_TxtMatchObjective, objective->m_MatchObjective, 33);
    // A batting objective means that the user's team bats, and it takes precedence if both are
    // present.
    const bool bats = objective->m_LiveOpsBattingObjective != nullptr, hasBegun = bats || objective->m_LiveOpsBowlingObjective;
    for (const auto& part : m_Standing) Show(part, hasBegun);
    Show(m_Sides, !hasBegun);
    // Both calls pass the batting team first. The user's name, overs, score and wickets are used
    // in the first, the opponent's in the second.
    if (const auto& now = objective->m_LiveOpsBattingObjective)
        ShowScore(*now, now->m_UserTeamName, now->m_OpponentTeamName, now->m_OversFacedByUser, now->m_UserScore,
                  now->m_UserWickets);
    else if (const auto& now = objective->m_LiveOpsBowlingObjective)
        ShowScore(*now, now->m_OpponentTeamName, now->m_UserTeamName, now->m_OversFacedByOpponent, now->m_OpponentScore,
                  now->m_OpponentWickets);
    else {
        const auto show = [](int team, const Ref<Picture>& flag, const Ref<Label>& name) {
            const auto side = DataManager::Instance()->GetTeamDataByID(team, S::TeamIdMode::DefaultMode);
            ShowFlag(flag, team);
            WriteText(name, side ? side->Name : "");
        };
        show(objective->m_LeftSideFlag, m_LeftSideFlag, m_LeftSideName);
        // Returns early, because the flags and the power play below belong to the standing, which
        // is hidden now.
        return show(objective->m_RightSideFlag, m_RightSideFlag, m_RightSideName);
    }
    // The left side is the user's. When the user bowls, the flags therefore swap, so that the
    // first icon still shows the batting team, to match the names that `ShowScore` has written.
    ShowFlag(m_UserTeamIcon, bats ? objective->m_LeftSideFlag : objective->m_RightSideFlag);
    ShowFlag(m_OpponentTeamIcon, bats ? objective->m_RightSideFlag : objective->m_LeftSideFlag);
    SetPowerPlay();
}
// A template, because batting and bowling objectives are separate types that offer the same
// getters.
template <class Objective> void ChallengeInstructionPage::ShowScore(const Objective& objective, const std::string& batting,
                                                                    const std::string& bowling, std::optional<int> overs,
                                                                    std::optional<int> score, std::optional<int> wickets) {
    WriteText(m_TxtBattingTeamName, batting);
    WriteText(m_TxtBowlingTeamName, bowling);
    WriteText(m_TxtOversFaced, NumberText(overs));
    // Reads like "120/3". If both numbers are missing, only the slash remains.
    WriteText(m_TxtScore, NumberText(score) + "/" + NumberText(wickets));
    // Up to seven significant digits without trailing zeros: 7.5 stays "7.5", and 22 runs in 3
    // overs give "7.333333". An unknown rate shows as "0".
    WriteText(m_TxtCurrentRunRate, fmt::format("{:.7g}", objective.GetCurrentRunRate().value_or(0)));
    WriteBatsman(objective.GetStriker(), m_TxtStrikerName, m_TxtStrikerScore, m_TxtStrikerBallsFaced);
    WriteBatsman(objective.GetNonStriker(), m_TxtNonStrikerName, m_TxtNonStrikerScore, m_TxtNonStrikerBallsFaced);
    const auto bowler = objective.GetCurrentBowler();
    WriteText(m_TxtBowlerName, bowler ? bowler->m_ModelPlayer->m_strPlayerName : "");
    // Wickets come first, so 2 wickets for 31 runs read "2-31".
    WriteText(m_TxtBowlerWickets_Runs,
              bowler ? std::to_string(bowler->m_WicketsGained) + "-" + std::to_string(bowler->m_RunsGiven) : "");
    WriteText(m_TxtBowlerOver, bowler ? "(" + std::to_string(Overs::CompletedIn(bowler->m_BallsBowled)) + ")" : "");
}
void ChallengeInstructionPage::SetPowerPlay() {
    Show(m_PowerPlayObject, CGameModuleHandler::Instance()->IsPowerPlayOn());
    WriteText(m_PowerPlay, CNewInGameScoreHud::PowerPlayText());
}

// Sets the scale again on every update, so the pause holds even if other code restarts time while
// the page is open.
void ChallengeInstructionPage::Update() {
    if (Active) Time::SetScale(0);
}
// Restoring the time is not enough by itself: while the page stays active, the next `Update` would
// stop it again, so the page is hidden too.
void ChallengeInstructionPage::OnOkClick() {
    Time::SetScale(1);
    VQ_UIManager::Instance()->HidePage(m_PageId);
}
// Ends the pause here, too, because the page can also be closed without its button.
void ChallengeInstructionPage::DeInit() {
    Time::SetScale(1);
    VQ_UIPage::DeInit();
}

DESCRIBE(ChallengeInstructionPage, m_TxtMatchTitle, m_TxtMatchDescription, m_TxtMatchObjective, m_UserTeamIcon,
         m_OpponentTeamIcon, m_TxtOversFaced, m_TxtScore, m_TxtCurrentRunRate, m_TxtStrikerName, m_TxtStrikerScore,
         m_TxtStrikerBallsFaced, m_TxtNonStrikerName, m_TxtNonStrikerScore, m_TxtNonStrikerBallsFaced, m_TxtBattingTeamName,
         m_TxtBowlingTeamName, m_TxtBowlerName, m_TxtBowlerWickets_Runs, m_TxtBowlerOver, m_PowerPlayObject, m_PowerPlay,
         m_Standing, m_Sides, m_LeftSideFlag, m_RightSideFlag, m_LeftSideName, m_RightSideName)
DESCRIBE_ACTIONS(ChallengeInstructionPage, OnOkClick)
