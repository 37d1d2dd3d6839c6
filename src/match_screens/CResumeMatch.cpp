#include "match_screens/CResumeMatch.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/SerializedSave.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/SavedToss.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "modes/SuperOverManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "services/GenericAnalyticsEvents.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;

void CResumeMatch::Init() {
    VQ_UIPage::Init();
    const Mode mode = GameFSM()->CurrentGameMode;
    const auto advert = std::ranges::find(m_WatchAdRetryModes, mode, &WatchAdRetryModes::m_GameMode);
    const bool isFree = advert == m_WatchAdRetryModes.end();
    if (!isFree) m_WathcAdKey = advert->m_AdKey;
    Show(m_BtnWatchAd, !isFree);
    Show(m_BtnYes, isFree);
    const bool isSuperOver = CurrentMode().IsSuperOver;
    const bool isOfCup = mode == Mode::QPLTournament;
    Show(m_ContentText, !isSuperOver && !isOfCup);
    Show(m_CupText, isOfCup);
    Show(m_BtnNew, !isOfCup);
    Show(m_BtnGiveUp, isOfCup);
    Show(m_TeamDetailsPanel, isSuperOver);
    if (isSuperOver) ShowTeams();
}
void CResumeMatch::ShowTeams() {
    if (GameFSM()->CurrentGameMode == Mode::CustomSuperOver && !SerializedSave::FileExist(S::GetMatchFileName()))
        return ShowTeamsOfPreparedSuperOver();
    std::shared_ptr<CMatchData> saved;
    SerializedSave::Load(S::GetMatchFileName(), saved);
    if (!saved || !saved->m_UserMatchData || !saved->m_OpponentMatchData) return;
    GameModuleHandler()->m_matchdata = saved;
    const auto show = [](const auto& icon, const auto& name, const auto& runs, const auto& balls, const CMatchDataVO& side,
                         const CMatchDataVO& other) {
        MatchPages::ShowFlag(icon, side.m_TeamId);
        WriteText(name, CUtilities::ToUpper(side.m_TeamFullName));
        WriteText(runs, std::to_string(side.m_TotalScore));
        WriteText(balls, std::to_string(other.m_BallsBowled));
    };
    const auto &user = *saved->m_UserMatchData, &opponent = *saved->m_OpponentMatchData;
    show(m_UserTeamIcon, m_UserTeamName, m_UserTeamRuns, m_UserTeamBalls, user, opponent);
    show(m_OpponentTeamIcon, m_OpponentTeamName, m_OpponentTeamRuns, m_OpponentTeamsballs, opponent, user);
}
void CResumeMatch::ShowTeamsOfPreparedSuperOver() {
    const auto point = S::GetCheckPointData(Mode::CustomSuperOver);
    const bool hasSides = point && point->m_CompletedCheckPoint != S::ECheckPoints::NONE;
    Show(m_ContentText, !hasSides);
    Show(m_TeamDetailsPanel, hasSides);
    if (!hasSides) return;
    const auto show = [](const auto& icon, const auto& name, const auto& runs, const auto& balls, int id) {
        MatchPages::ShowFlag(icon, id);
        WriteText(name, MatchPages::TeamName(id));
        WriteText(runs, "0");
        WriteText(balls, "0");
    };
    show(m_UserTeamIcon, m_UserTeamName, m_UserTeamRuns, m_UserTeamBalls, point->m_UserTeamID);
    show(m_OpponentTeamIcon, m_OpponentTeamName, m_OpponentTeamRuns, m_OpponentTeamsballs, point->m_OppoTeamID);
}

void CResumeMatch::ResumeMatch() {
    const auto game = GameFSM();
    const Mode mode = game->CurrentGameMode;
    if (mode == Mode::QPLTournament)
        game->ResumeMatch_QPLTournament();
    else if (mode == Mode::SkillMatch || mode == Mode::CareerModeCompleteMatch)
        CCareerModeManager::Instance->ResumeUnfinishedMatch();
    else if (mode == Mode::ZRTAcademy || SerializedSave::FileExist(S::GetMatchFileName()))
        game->OnResumeMatchClick();
    else if (const auto checkPoint = S::GetCheckPointData(mode))
        game->ResumeCheckPoint(*checkPoint);
}
void CResumeMatch::CancelResumeMatch() {
    const auto game = GameFSM();
    const Mode mode = game->CurrentGameMode;
    if (mode == Mode::QPLTournament) {
        if (const auto saved = GameModuleHandler()->m_Tournamentmatchdata;
            saved && saved->m_UserMatchData && saved->m_OpponentMatchData) {
            GenericAnalyticsEvents::m_BIEventUserTeamId = saved->m_UserMatchData->m_TeamId;
            GenericAnalyticsEvents::m_BIEventOpponentTeamId = saved->m_OpponentMatchData->m_TeamId;
        }
        return VQ_UIManager::Instance()->ShowPage(EUIPageId::RESET_TOUNAMENT_POPUP);
    }
    GameModuleHandler()->DeleteMatchData(S::GetMatchFileName());
    SavedToss::Delete(S::GetMatchFileName());
    S::ResetMatchXpToZero();
    if (mode == Mode::FlashbackSuperOver)
        game->m_FlashbackSuperOverManager->ForgetPaidEntryFee(FlashbackSuperOverManager::LastStartedMatchId());
    if (!CurrentMode().MatchSetUpKey.empty()) S::ResetCheckPointData(mode);
    const auto begin = CurrentMode().StartNewMatch;
    begin ? ((*game).*begin)() : game->ChangeStateToMainMenu();
}
void CResumeMatch::OnWatchAdClick() {
    CAdsController::Instance->ShowRewardedVideoAd(m_WathcAdKey, [self = Ref<CResumeMatch>(this)](bool completed) {
        if (self) self->OnWatchAdComplete(completed);
    });
}
void CResumeMatch::OnWatchAdComplete(bool completed) {
    Show(m_BtnWatchAd, !completed);
    if (!completed) return;
    if (GameFSM()->CurrentGameMode == Mode::MatchOfTheDay)
        GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "retry_fee", "retry_mtod");
    ResumeMatch();
}

DESCRIBE(CResumeMatch::WatchAdRetryModes, m_GameMode, m_AdKey)
DESCRIBE(CResumeMatch, m_WatchAdRetryModes, m_BtnWatchAd, m_BtnYes, m_BtnNew, m_BtnGiveUp, m_ContentText, m_CupText,
         m_TeamDetailsPanel, m_UserTeamIcon, m_OpponentTeamIcon, m_UserTeamName, m_OpponentTeamName, m_UserTeamRuns,
         m_OpponentTeamRuns, m_UserTeamBalls, m_OpponentTeamsballs)
DESCRIBE_ACTIONS(CResumeMatch, ResumeMatch, CancelResumeMatch, OnWatchAdClick)
