#include "netmatch/MPResultScreenPanel.h"

#include <fmt/format.h>

#include "netmatch/GameController.h"
#include "netmatch/MPFullHUDPanel.h"
#include "netmatch/MatchController.h"
#include "netmatch/RemoteCalls.h"
#include "netmatch/UIInningsSummary.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame {
DESCRIBE(MPResultScreenPanel, m_FirstTeamName, m_FirstTeamScoreText, m_SecondTeamName, m_SecondTeamScoreText, m_WinningTeamText,
         m_FirstTeamFlag, m_SecondTeamFlag, m_WinningTeamsFlag, m_ScoreCard, m_Innings)
DESCRIBE_ACTIONS(MPResultScreenPanel, OnClick_Next, OnClick_ScoreCard, OnClick_CloseScoreCard)

void MPResultScreenPanel::Awake() {
    using enum RemoteCalls::AllowedCaller;
    RemoteCalls::BindMethod(this, Master, "SetupFirstTeam", &MPResultScreenPanel::SetupFirstTeam);
    RemoteCalls::BindMethod(this, Master, "SetupSecondTeam", &MPResultScreenPanel::SetupSecondTeam);
    RemoteCalls::BindMethod(this, Master, "SetupWinningTeam", &MPResultScreenPanel::SetupWinningTeam);
}

void MPResultScreenPanel::Setup(const std::string& nameOne, int scoreOne, int wicketsOne, int idOne, const std::string& nameTwo,
                                int scoreTwo, int wicketsTwo, int idTwo) {
    if (!Service<Relay>().IsMaster()) return;
    constexpr auto all = RelayTarget::All;
    RemoteCalls::Call(all, "SetupFirstTeam", nameOne, scoreOne, wicketsOne, idOne);
    RemoteCalls::Call(all, "SetupSecondTeam", nameTwo, scoreTwo, wicketsTwo, idTwo);
    if (scoreOne < scoreTwo)
        RemoteCalls::Call(all, "SetupWinningTeam", 2, nameTwo, scoreTwo, wicketsTwo, idTwo);
    else
        RemoteCalls::Call(all, "SetupWinningTeam", scoreOne > scoreTwo ? 1 : 0, nameOne, scoreOne - scoreTwo, wicketsOne, idOne);
}

void MPResultScreenPanel::OnClick_Next() { FindFirstInScenes<GameController>()->OnClick_Next(); }
void MPResultScreenPanel::OnClick_ScoreCard() {
    const auto& played = FindFirstInScenes<Match::MatchController>()->Innings();
    for (size_t i = 0; i < std::min(played.size(), m_Innings.size()); ++i)
        if (played[i].WasUserBatting)
            m_Innings[i]->ShowBattingTeamSummary(played[i].Summary);
        else
            m_Innings[i]->ShowBowlingTeamSummary(played[i].Summary);
    m_ScoreCard->SetActive(true);
}
void MPResultScreenPanel::OnClick_CloseScoreCard() { m_ScoreCard->SetActive(false); }

static std::optional<bool> HasUserBattedFirst() { // empty if no innings has been completed
    const auto match = FindFirstInScenes<Match::MatchController>();
    return match && !match->Innings().empty() ? std::optional(match->Innings().front().WasUserBatting) : std::nullopt;
}
static std::string MarkIfOwnTeam(const std::string& side, bool isFirst) {
    return HasUserBattedFirst() == isFirst ? side + " (you)" : side;
}
void MPResultScreenPanel::SetupFirstTeam(const std::string& name, int score, int wickets, int id) {
    m_FirstTeamName->Text = MarkIfOwnTeam(name, true);
    m_FirstTeamScoreText->Text = fmt::format("{}/{}", score, wickets);
    m_FirstTeamFlag->Shown = FlagOf(static_cast<uint32_t>(id));
}
void MPResultScreenPanel::SetupSecondTeam(const std::string& name, int score, int wickets, int id) {
    m_SecondTeamName->Text = MarkIfOwnTeam(name, false);
    m_SecondTeamScoreText->Text = fmt::format("{}/{}", score, wickets);
    m_SecondTeamFlag->Shown = FlagOf(static_cast<uint32_t>(id));
}
void MPResultScreenPanel::SetupWinningTeam(int number, const std::string& name, int scoreDifference, int wickets, int id) {
    m_WinningTeamsFlag->Object().SetActive(number != 0);
    if (number == 0) {
        m_WinningTeamText->Text = "The match is tied";
        return;
    }
    m_WinningTeamsFlag->Shown = FlagOf(static_cast<uint32_t>(id));
    const int by = number == 1 ? scoreDifference : 10 - wickets;
    const char* what = number == 1 ? "run" : "wicket";
    // Tells each user personally whether the match was won or lost, if this device knows who batted first.
    const auto batsFirst = HasUserBattedFirst();
    const std::string who = batsFirst ? *batsFirst == (number == 1) ? "You have won" : "You have lost" : name + " has won";
    m_WinningTeamText->Text = fmt::format("{} the match by {} {}{}", who, by, what, by == 1 ? "" : "s");
}
} // namespace tAvmo::CricketGame
