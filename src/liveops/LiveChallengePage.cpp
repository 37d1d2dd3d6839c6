#include "liveops/LiveChallengePage.h"
#include "data/CGameSettings_Match.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "foundation/WaitingCover.h"
#include "liveops/LiveChallengeManager.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeMatchObjective.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using TeamMode = S::TeamIdMode;

namespace {
std::string ScoreText(SkillMatchData::Short runs, SkillMatchData::Short wickets, SkillMatchData::Short overs) {
    const auto text = [](SkillMatchData::Short number) { return number ? std::to_string(*number) : std::string(); };
    return text(runs) + "/" + text(wickets) + " (" + text(overs) + ")";
}
} // namespace

void CLiveChallengePage::Init() {
    VQ_UIPage::Init();
    if (!m_LiveChallengeManager) m_LiveChallengeManager = FindFirstInScenes<LiveChallengeManager>();
    m_skillMatchData = m_LiveChallengeManager ? m_LiveChallengeManager->FetchMatchData() : nullptr;
    if (!m_skillMatchData) return;
    const auto& match = *m_skillMatchData;
    m_LiveChallengeManager->SetMatchObjectives();
    WriteText(m_TxtObjective, m_LiveChallengeManager->m_MatchObjectives->m_MatchObjective);
    WriteText(m_TxtMatchDescription, m_LiveChallengeManager->m_MatchObjectives->m_MatchDescription);
    WriteText(m_TxtMatchTitle, CUtilities::ToUpper(match.ExtraParameter3));
    const auto side = [](int id, const Ref<Picture>& flag, const Ref<Label>& name) {
        const auto team = DataManager::Instance()->GetTeamDataByID(id, TeamMode::LiveChallenge);
        if (flag && team) flag->Shown = Load<Sprite>("Country/Flags/" + team->Flag);
        WriteText(name, team ? CUtilities::ToUpper(team->Name) : "");
        return team;
    };
    // The teams are loaded each time the page opens, because every challenge has other ones.
    m_UserTeamData = side(match.UserTeamId, m_UserTeamFlag, m_TxtUserTeam);
    m_OpponentTeamData = side(match.OpponentTeamId, m_OpponentTeamFlag, m_TxtOpponentTeam);
    const bool isPaid =
        m_LiveChallengeManager->HasUnfinishedMatch(match.MatchId) || m_LiveChallengeManager->IsEntryFeePaid(match.MatchId);
    WriteText(m_TxtEntryFee, isPaid ? "PAID" : match.SoftCurrencyBet ? std::to_string(*match.SoftCurrencyBet) : "FREE");
    WriteText(m_TxtReward, m_LiveChallengeManager->IsWonToday(match.MatchId)
                               ? "FEE BACK"
                               : std::to_string(m_LiveChallengeManager->GetSoftCurrencyReward(match.MatchId)));
    Show(m_WatchButton, !isPaid && match.SoftCurrencyBet.value_or(0) > 0 && Service<Adverts>().IsReady(Advert::Rewarded));

    using enum eSkillMatchInning;
    WriteText(m_TxtUserBattingScore, match.Inning == FirstInning_UserBowling
                                         ? "YET TO BAT"
                                         : ScoreText(match.UserScore, match.UserWickets, match.OversFacedByUser));
    WriteText(m_TxtOpponentBattingScore, match.Inning == FirstInning_UserBatting
                                             ? "YET TO BAT"
                                             : ScoreText(match.OpponentScore, match.OpponentWickets, match.OversFacedByOpponent));
    const bool bats = match.Inning && match.IsUserBatting();
    Show(m_userBattingObj, bats);
    Show(m_OpponentBowlingObj, bats);
    Show(m_userBowlingObj, !bats);
    Show(m_OpponentBattingObj, !bats);
}
bool CLiveChallengePage::EnsureChallengeIsCurrent() {
    const auto shown = m_skillMatchData;
    const auto now = m_LiveChallengeManager ? m_LiveChallengeManager->FetchMatchData() : nullptr;
    if (now && shown && shown->MatchId == now->MatchId) return true;
    // The shown challenge has ended: show the new one, which may have another fee, or leave the page if there is none.
    now ? Init() : OnBackClick();
    return false;
}
void CLiveChallengePage::Update() {
    if (m_skillMatchData && !m_skillMatchData->IsAvailable(CGameFSM::S_FSM->GetCurrentServerTime()) && !WaitingCover::IsHeld())
        EnsureChallengeIsCurrent();
}
void CLiveChallengePage::OnClickWatchAnAd() {
    MenuSounds::PlayClick();
    if (!EnsureChallengeIsCurrent() || !CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd(m_AdsKey, [self = Ref<CLiveChallengePage>(this)](bool isCompleted) {
        if (self) self->OnWatchAdComplete(isCompleted);
    });
}
void CLiveChallengePage::OnWatchAdComplete(bool isCompleted) {
    if (isCompleted) OnClickLiveChallengeStratButton();
}
void CLiveChallengePage::OnClickPlayUsingCurrency() {
    MenuSounds::PlayClick();
    if (!EnsureChallengeIsCurrent()) return;
    const std::string match = S::LiveChallenge_Match_Id;
    if (m_LiveChallengeManager->HasUnfinishedMatch(match)) {
        VQ_UIManager::Instance()->HidePage(m_PageId);
        m_LiveChallengeManager->OfferUnfinishedMatch(match);
        return;
    }
    m_LiveChallengeManager->DeductBetAmountForSelectedMatchEntry(match, [self = Ref<CLiveChallengePage>(this)] {
        if (self) self->OnClickLiveChallengeStratButton();
    });
}
bool CLiveChallengePage::LoadTeams() { return MatchSetUp::LoadTeams(CGameFSM::EGameMode::LiveChallenge); }
void CLiveChallengePage::OnClickLiveChallengeStratButton() {
    if (!LoadTeams()) return;
    OnLiveChallengePlayerAndTeamDataLoaded();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}
void CLiveChallengePage::OnLiveChallengePlayerAndTeamDataLoaded() { CGameFSM::S_FSM->LaunchLiveChallenge(); }
void CLiveChallengePage::OnBackClick() {
    MenuSounds::PlayClick();
    SetCurrentMode(CGameFSM::EGameMode::None); // the page lies above the main menu, which does not open anew
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CLiveChallengePage, m_TxtMatchTitle, m_TxtObjective, m_TxtMatchDescription, m_TxtEntryFee, m_TxtReward,
         m_TxtUserBattingScore, m_TxtOpponentBattingScore, m_TxtUserTeam, m_TxtOpponentTeam, m_UserTeamFlag, m_OpponentTeamFlag,
         m_userBattingObj, m_userBowlingObj, m_OpponentBattingObj, m_OpponentBowlingObj, m_AdsKey, m_WatchButton)
DESCRIBE_ACTIONS(CLiveChallengePage, OnClickPlayUsingCurrency, OnClickWatchAnAd, OnBackClick)
