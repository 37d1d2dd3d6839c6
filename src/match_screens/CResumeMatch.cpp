/*
 * Runs the page that offers an interrupted match: it looks the match up, shows the buttons and
 * texts that suit the mode, and then goes on with the match or drops it. `Init` or `GoOnWith` has
 * to fill `Match` first, because `ResumeMatch` and the advert steps work on it. If the mode has an
 * entry in `m_WatchAdRetryModes`, the way to `ResumeMatch` leads through `OnWatchAdClick` and
 * `OnWatchAdComplete`, with the advert's key kept in `m_WathcAdKey` between them.
 */
#include "match_screens/CResumeMatch.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/SavedToss.h"
#include "match_screens/MatchPages.h"
#include "modes/SuperOverManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "services/GenericAnalyticsEvents.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;

// The result points into `m_WatchAdRetryModes`, so it must not be kept across a change of that
// list. If a mode is listed twice, the first entry counts.
const CResumeMatch::WatchAdRetryModes* CResumeMatch::FindAdvert(Mode mode) const {
    const auto advert = std::ranges::find(m_WatchAdRetryModes, mode, &WatchAdRetryModes::m_GameMode);
    return advert == m_WatchAdRetryModes.end() ? nullptr : &*advert;
}
void CResumeMatch::Init() {
    VQ_UIPage::Init();
    Match = UnfinishedMatches::FindMatchOfCurrentMode();
    const auto* advert = FindAdvert(GameFSM()->CurrentGameMode);
    // Without an advert the key keeps its former value. That does no harm here, because the button
    // that leads to the advert is hidden below.
    if (advert) m_WathcAdKey = advert->m_AdKey;
    // The pointer serves as a yes or no, so exactly one of these two ways to go on is offered.
    Show(m_BtnWatchAd, advert);
    Show(m_BtnYes, !advert);
    // `ShowTeams` reads the saved match or the paid set-up without checking that either is there,
    // so `Exists` has to be tested first.
    const bool hasTeams = CurrentMode().IsSuperOver && Match.Exists();
    const bool isOfCup = GameFSM()->CurrentGameMode == Mode::QPLTournament;
    Show(m_ContentText, !hasTeams && !isOfCup);
    Show(m_CupText, isOfCup);
    Show(m_BtnNew, !isOfCup);
    Show(m_BtnGiveUp, isOfCup);
    Show(m_TeamDetailsPanel, hasTeams);
    if (hasTeams) ShowTeams();
}
void CResumeMatch::ShowTeams() const {
    const auto show = [](const auto& icon, const auto& name, const auto& runs, const auto& balls, int team, int score,
                         int bowled) {
        MatchPages::ShowFlag(icon, team);
        WriteText(name, MatchPages::TeamName(team));
        WriteText(runs, score);
        WriteText(balls, bowled);
    };
    const auto showBoth = [&](int own, int runs, int balls, int other, int otherRuns, int otherBalls) {
        show(m_UserTeamIcon, m_UserTeamName, m_UserTeamRuns, m_UserTeamBalls, own, runs, balls);
        show(m_OpponentTeamIcon, m_OpponentTeamName, m_OpponentTeamRuns, m_OpponentTeamsballs, other, otherRuns, otherBalls);
    };
    // A match that was paid for but has no saved state yet has only its two team ids, so both
    // scores are shown as 0 runs from 0 balls.
    if (!Match.SavedMatch) return showBoth(Match.PaidSetUp->m_UserTeamID, 0, 0, Match.PaidSetUp->m_OppoTeamID, 0, 0);
    // The balls are crossed over on purpose: the balls a team has faced are the ones that the
    // other side has bowled. If the opponent has bowled 4 balls, the user's row shows 4.
    const auto &user = *Match.SavedMatch->m_UserMatchData, &opponent = *Match.SavedMatch->m_OpponentMatchData;
    showBoth(user.m_TeamId, user.m_TotalScore, opponent.m_BallsBowled, opponent.m_TeamId, opponent.m_TotalScore,
             user.m_BallsBowled);
}

// Replaces the match found by `Init`. The mode is taken from the match itself and not from the
// game, as the offered match may belong to another mode.
void CResumeMatch::GoOnWith(const UnfinishedMatch& match) {
    Match = match;
    const auto* advert = FindAdvert(UnfinishedMatches::ModeOf(match));
    if (!advert) return ResumeMatch();
    m_WathcAdKey = advert->m_AdKey;
    // The answer comes later, so the callback tests its reference to the page before it uses it.
    CGenericDB::AskYesNo("WATCH A VIDEO?", "Then you go on with your match where you left it.", [self = Ref<CResumeMatch>(this)] {
        if (self) self->OnWatchAdClick();
    });
}
void CResumeMatch::ResumeMatch() { UnfinishedMatches::GoOn(Match); }
void CResumeMatch::OnBackClick() {
    MenuSounds::PlayClick();
    GameFSM()->GoBackFrom(CGameState_StateEvents::MATCH_RESUME_STATE);
}
void CResumeMatch::CancelResumeMatch() {
    const auto game = GameFSM();
    const Mode mode = game->CurrentGameMode;
    // A cup match is not deleted here. The popup takes over, and the code below is not reached.
    if (mode == Mode::QPLTournament) {
        // The team ids are stored for analytics before the popup opens. Without a saved match they
        // keep their earlier values.
        if (Match.SavedMatch) {
            GenericAnalyticsEvents::m_BIEventUserTeamId = Match.SavedMatch->m_UserMatchData->m_TeamId;
            GenericAnalyticsEvents::m_BIEventOpponentTeamId = Match.SavedMatch->m_OpponentMatchData->m_TeamId;
        }
        return VQ_UIManager::Instance()->ShowPage(EUIPageId::RESET_TOUNAMENT_POPUP);
    }
    // The match data and the saved toss are stored under the same file name, so both have to go.
    // That name comes from the settings and not from `Match`.
    GameModuleHandler()->DeleteMatchData(S::GetMatchFileName());
    SavedToss::Delete(S::GetMatchFileName());
    S::ResetMatchXpToZero();
    if (mode == Mode::FlashbackSuperOver)
        game->m_FlashbackSuperOverManager->ForgetPaidEntryFee(FlashbackSuperOverManager::LastStartedMatchId());
    // Modes with an empty `MatchSetUpKey` skip this reset.
    if (!CurrentMode().MatchSetUpKey.empty()) S::ResetCheckPointData(mode);
    // `StartNewMatch` is optional. A mode that leaves it empty returns to the main menu.
    const auto& begin = CurrentMode().StartNewMatch;
    begin ? begin(*game) : game->ChangeStateToMainMenu();
}
void CResumeMatch::OnWatchAdClick() {
    CAdsController::Instance->ShowRewardedVideoAd(m_WathcAdKey, [self = Ref<CResumeMatch>(this)](bool completed) {
        if (self) self->OnWatchAdComplete(completed);
    });
}
void CResumeMatch::OnWatchAdComplete(bool completed) {
    // After a completed video the button disappears, so that the user is not asked to pay twice.
    // After a failed one it is shown, so that the user can try again.
    Show(m_BtnWatchAd, !completed);
    if (!completed)
        return CGenericDB::ShowMessage("NO VIDEO", "There is no video to watch now, or it was not watched to its end. Your match "
                                                   "still waits.");
    // Only this mode reports the reward. As in `GoOnWith`, the match decides the mode, not the
    // game's current one.
    if (UnfinishedMatches::ModeOf(Match) == Mode::MatchOfTheDay)
        GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "retry_fee", "retry_mtod");
    ResumeMatch();
}

// `Match` and `m_WathcAdKey` are not listed, because `Init` and `GoOnWith` set them while the game
// runs.
DESCRIBE(CResumeMatch::WatchAdRetryModes, m_GameMode, m_AdKey)
DESCRIBE(CResumeMatch, m_WatchAdRetryModes, m_BtnWatchAd, m_BtnYes, m_BtnNew, m_BtnGiveUp, m_ContentText, m_CupText,
         m_TeamDetailsPanel, m_UserTeamIcon, m_OpponentTeamIcon, m_UserTeamName, m_OpponentTeamName, m_UserTeamRuns,
         m_OpponentTeamRuns, m_UserTeamBalls, m_OpponentTeamsballs)
DESCRIBE_ACTIONS(CResumeMatch, ResumeMatch, CancelResumeMatch, OnWatchAdClick, OnBackClick)
