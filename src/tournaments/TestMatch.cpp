#include "tournaments/TestMatch.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameState.h"
#include "flow/MatchSetUp.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match_screens/MatchPages.h"
#include "menus/UnfinishedMatches.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"

namespace S = CGameSettings;

std::span<const COvers> TestMatch::MatchLengths() const {
    static constexpr std::array<COvers, 4> Days{{{10, 2}, {15, 3}, {50, 6}, {90, 10}}};
    return Days;
}
void TestMatch::Init() {
    QuickMatch::Init();
    const int count = static_cast<int>(TeamIds.size());
    if (count < 2 || HasUserComeBack()) return;
    myTeamIndex = 0;
    oppponentTeamIndex = Random::Shared().Between(1, count);
    playerTeamId = TeamIds.front();
    opponentTeamId = TeamIds[static_cast<size_t>(oppponentTeamIndex)];
    ShowSide(true);
    ShowSide(false);
}
void TestMatch::ActivateOnInit() {
    CTeamSelection_UIPage::ActivateOnInit();
    m_selectedDifficulty = 0; // test matches have no choice of difficulty
    SelectInitialLength();
}
void TestMatch::OnNextButtonClicked() {
    if (playerTeamId == opponentTeamId) return;
    const auto* item = SelectedItem();
    S::m_Reward_Win_TestMatch = item ? CoinValueOf(item->WinRewardItemType) : 0;
    S::m_Reward_Loss_TestMatch = item ? CoinValueOf(item->LooseRewardType) : 0;
    InitiateGamePlay();
}
GoOnObstacle TestMatch::GoOn(const UnfinishedMatch& match) {
    S::Quick_Match_Id = "qm_" + S::RandomString(10);
    if (!MatchSetUp::LoadTeams(CGameFSM_EGameMode::TestMatch)) return GoOnObstacle::NotLoaded;
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}
void TestMatch::ChangeLableOfToggle(Ref<Toggle> toggle) {
    const auto& children = toggle->Object().Children();
    for (size_t i = 1; i < std::min<size_t>(children.size(), 3); ++i) children[i]->SetActive(toggle->Value() == (i == 2));
}

DESCRIBE(TestMatch)
DESCRIBE_ACTIONS(TestMatch, OnNextButtonClicked, ChangeLableOfToggle)
