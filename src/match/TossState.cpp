#include "match/TossState.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/Overs.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Page = VQ_UIPage_EUIPageId;

void CTossState::OnEnter() {
    CGameState::OnEnter();
    const auto game = CGameFSM::S_FSM;
    const auto pages = VQ_UIManager::Instance();
    // the super over after a tie has no toss: the user's side bats first
    if (std::exchange(CGameSettings::m_IsSuperOverMatchOnDraw, false)) {
        pages->HideAllpages();
        const auto score = game->MatchScoreManager;
        // If the tied match was itself a super over, the texts and overs of the first tie are kept.
        const std::string tie = score->m_TiedMatchScores.empty() ? score->ScoresText() : score->m_TiedMatchScores;
        const int overs = score->m_TiedMatchOvers > 0 ? score->m_TiedMatchOvers : Overs::PerInnings();
        // The super over belongs to the tied match: it keeps the match's id, so that fee and reward are paid only once.
        const std::string once = score->m_UserMatchData ? score->m_UserMatchData->m_Once : "";
        CGameSettings::MaxBallToLoopAGame = CGameSettings::m_ballsPerOver;
        score->InitialiseTeams();
        score->m_TiedMatchScores = tie;
        score->m_TiedMatchOvers = overs;
        for (const auto& side : {score->m_UserMatchData, score->m_OpponentMatchData})
            if (side) side->m_Once = once;
        return game->TossPlayerSelectedBattingCallback();
    }
    if (game->IsMultiplayerGame() || CurrentMode().IsTestMatch) game->MatchScoreManager->InitialiseTeams();
    pages->HidePage(Page::PAUSE_BUTTON_PAGE);
    pages->ShowPage(Page::TossResult_PAGE);
    // If this flag were still set from the last match, it would silence the commentator.
    game->SkipButtonPress = false;
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlayRandomTossStateCrowdCheer(true);
}
void CTossState::OnExit() {
    CGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(Page::TossResult_PAGE);
    if (const auto sounds = CGameSoundManager::Instance) sounds->StopLastPlayedCrowdSound(false);
}

void CToss::Start() {
    if (m_Template) m_TossObject = Instantiate(*m_Template);
}
void CToss::OnDestroy() {
    if (m_TossObject) Destroy(m_TossObject);
}
void CTossState::Initialize() { m_stateEvent = StateEvents::TOSS_STATE; }

DESCRIBE(CTossState)
DESCRIBE(CToss, m_Template)
DESCRIBE(TossSceneController)
