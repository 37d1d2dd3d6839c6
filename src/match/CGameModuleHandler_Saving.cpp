// The running match is saved after every ball, so that it goes on after the game was closed.
#include "data/CGameSettings.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/SaveOnGoingMatchData.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchScoreManager.h"

using S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Innings = CGameSettings_EMatchInnings;

void CGameModuleHandler::RefreshMatchData() {
    if (!m_matchdata) m_matchdata = std::make_shared<CMatchData>();
    m_matchdata->setMatchData(*MatchScoreManager());
}
void CGameModuleHandler::SavingLogic() {
    const auto& game = *CGameFSM::S_FSM;
    const Mode mode = game.CurrentGameMode;
    const auto score = MatchScoreManager();
    if (!score || S::ReplayMode || mode == Mode::SkillMatch || mode == Mode::Nets || mode == Mode::CareerModeCompleteMatch)
        return;
    RefreshMatchData();
    const bool isTest = mode == Mode::TestMatch;
    if (isTest || mode == Mode::QuickMatch) {
        m_matchdata->m_Reward_Win_QuickMatch = isTest ? S::m_Reward_Win_TestMatch : S::m_Reward_Win_QuickMatch;
        m_matchdata->m_Reward_Loss_QuickMatch = isTest ? S::m_Reward_Loss_TestMatch : S::m_Reward_Loss_QuickMatch;
    }
    S::ResumeMatch = false;
    const bool isDecided = score->GetTotalScore() > score->GetTargetScore() || score->GetTotalWickets() >= S::m_MaxWickets;
    const bool isOver =
        isTest ? S::ECurrentInning == Innings::FourthInning && (isDecided || (S::testMatchDay == 5 && score->isDayCompleted()))
               : S::ECurrentInning == Innings::SecondInning && (isDecided || score->GetTotalBalls() >= S::MaxBallToLoopAGame);
    if (isOver) {
        if (const auto pages = VQ_UIManager::Instance()) pages->HidePage(VQ_UIPage_EUIPageId::INGAME_SCORE_HUD_PAGE);
        return;
    }
    if (!S::m_userPlayedTutorial || mode == Mode::LiveScenario || S::GetMatchFileName().empty()) return;
    if (mode == Mode::QPLTournament) {
        using enum CGameSettings_ETournamentMode;
        switch (S::m_CurrentTournamentMode) {
        case RoundRobin:
        case VadudoDovRoundRobin: SaveOnGoingMatchData(game.m_OnGoingQPLMatch, game.m_lstOfTeamStats, {}); break;
        case GroupFixture:
        case ChampionsTrophy2013:
        case ChampionsTrophy2022:
            SaveOnGoingMatchData(game.m_CurrentOnGoingGroupFixtureGame, game.m_lstOfCurrentGroupATeamStats,
                                 game.m_lstOfCurrentGroupBTeamStats);
            break;
        default: break;
        }
    }
    SerializedSave::Save(S::GetMatchFileName(), *m_matchdata);
}
void CGameModuleHandler::SaveOnGoingMatchData(std::shared_ptr<CWorldTourTeam> fixture, TeamStats groupA, TeamStats groupB) {
    m_matchdata->m_SaveOnGoingMatchData =
        std::make_shared<::SaveOnGoingMatchData>(std::move(fixture), std::move(groupA), std::move(groupB));
}
void CGameModuleHandler::DeleteMatchData(const std::string& file) {
    if (!SerializedSave::FileExist(file)) return;
    SerializedSave::DeleteFile(file);
    m_matchdata = nullptr;
}
void CGameModuleHandler::DeleteQuickMatchData() { DeleteMatchData(S::GetMatchFileNameFromGameMode(Mode::QuickMatch)); }
void CGameModuleHandler::DeleteTournamentMatchData() {
    if (!SerializedSave::FileExist(S::GetMatchFileName())) return;
    SerializedSave::DeleteFile(S::GetMatchFileName());
    m_Tournamentmatchdata = nullptr;
}
