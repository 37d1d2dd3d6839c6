/*
 * Sets up a match directly and lets a caller operate its pages as a user would. `LoadTeams` comes
 * first, then `SetUpMatch`, which writes teams and length into the shared `CGameFSM` and
 * `CGameSettings` and loads the gameplay interface. After that, a caller can wait for
 * `IsReadyForToss`, press its way through the pages and read the current phase. `CGameFSM::S_FSM`
 * has to exist before `SetUpMatch` and `IsReadyForToss`, which use it without a check.
 */
#include "devtools/BareMatch.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Touching.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

bool BareMatch::LoadTeams(CGameFSM_EGameMode mode) {
    SetCurrentMode(mode);
    return MatchSetUp::LoadTeams(mode);
}
void BareMatch::SetUpMatch(int userTeam, int opponentTeam, int overs) {
    const auto game = CGameFSM::S_FSM;
    game->SetUserTeamID(userTeam);
    game->SetOppositionTeamID(opponentTeam);
    game->SetAllPlayerAndTeamData();
    // creates the player cards from which both elevens are chosen
    for (const int team : {userTeam, opponentTeam}) game->SetInitialPlaying11(team);
    // The limit counts balls, not overs: 5 overs of 6 balls give 30. The product has to fit into
    // 16 bits.
    S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
    S::m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
    S::m_userPlayedTutorial = true;
    VQ_UIManager::Instance()->HideAllpages();
    CSceneLoadingHandler::Instance()->LoadGameplayUIScene(); // normally, the toss loads this scene
    game->MatchScoreManager->InitialiseTeams();
}
bool BareMatch::IsReadyForToss() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    return score.m_OpponentMatchData->m_TeamData.size() == 11 && score.m_UserMatchData->m_TeamData.size() == 11 &&
           VQ_UIManager::Instance()->GetPagebyID(Page::BattingSelection_PAGE);
}

// Also empty if there is no page manager yet or it does not find the page, so `PressButton` needs
// no check of its own for these cases.
Ref<VQ_UIPage> BareMatch::FindOpenPage(Page page) {
    const auto shown = VQ_UIManager::Instance() ? VQ_UIManager::Instance()->GetPagebyID(page) : Ref<VQ_UIPage>();
    return shown && shown->Active ? shown : Ref<VQ_UIPage>();
}
void BareMatch::PressButton(Page page, const char* button) {
    const auto shown = FindOpenPage(page);
    const auto found = shown ? shown->Object().Find(button) : Ref<SceneObject>();
    if (!found || !found->IsActiveInScene()) return;
    const Rect area = found->Get<Rectangle>()->ScreenArea();
    const auto pressed = found->Get<Button>();
    // Clicks only if a touch at the centre of the button would reach this very button. Anything
    // that lies on top is found instead, and the press is dropped.
    if (TouchableAtOrNear({area.X + area.Width / 2, area.Y + area.Height / 2}) == Ref<Touchable>(pressed)) pressed->Click();
}
// Tries every page in the list. `PressButton` ignores the closed ones, so this can be called again
// and again while a match runs.
void BareMatch::PressContinueButtons() {
    for (const auto& [page, button] : {std::pair(Page::BattingSelection_PAGE, "Play"),
                                       {Page::CAREERMODE_INSTRUCTION_PAGE, "Go"},
                                       {Page::BowlingSelection_PAGE, "Play"},
                                       {Page::BATTING_ORDER_SELECTION_PAGE, "Play"},
                                       {Page::BOWLING_ORDER_SELECTION_PAGE, "Play"},
                                       {Page::OVER_COMPLETE_INDICATOR_PAGE, "Go"},
                                       {Page::TEST_MATCH_DAY_END_PAGE, "Next"},
                                       {Page::SCORE_CARD_PAGE, "Next"}})
        PressButton(page, button);
}
std::string BareMatch::CurrentMatchPhaseName() {
    const auto phases = CInGameFSM::InGameFSM();
    // Before the match has a state machine or a current state, the result is the text for loading.
    const auto phase = phases ? phases->m_currentInGameState : Ref<CInGameState>();
    return phase ? NameOf(phase->m_stateEvent) : "its loading";
}
