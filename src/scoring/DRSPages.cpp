#include "scoring/DRSPages.h"
#include "batting/CBatsman.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeamManagement.h"
#include "data/GameplayConstants.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "scoring/CDRSState.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"
#include "services/GenericAnalyticsEvents.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

void CDRSPopup::Init() {
    VQ_UIPage::Init();
    Show(popupPanel, !S::AICallForDRS());
    Show(m_ThinkingPanel, S::AICallForDRS());
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const auto side = S::IsDRSPromptForBattingSide ? score->BattingSide() : score->BowlingSide();
    WriteText(m_ThinkingText, CUtilities::ToUpper(side->m_TeamFullName) + " ARE THINKING ABOUT A REVIEW");
    for (const auto& button : {Btn_Yes, Btn_No})
        if (button) button->IsUsable = !S::AICallForDRS();
    IsInputReceived = false;
    MatchPages::HideScoreDisplay();
}
void CDRSPopup::OnDRS_SetText(const std::string& user, int userReviews, const std::string& computer, int computerReviews) {
    WriteText(m_reviewRemainingUser, user + "-" + std::to_string(userReviews));
    WriteText(m_reviewRemainingAI, computer + "-" + std::to_string(computerReviews));
}
void CDRSPopup::RunTimer() {
    DRSTimer = 16;
    dTime = 0;
    UpdateTimer = true;
    WriteText(m_TimeRemaining, DRSTimer);
}
void CDRSPopup::Update() {
    if (S::AICallForDRS() && !IsInputReceived && DRSTimer == 10) return Answer(S::TakeDRS()); // it has decided before
    if (!UpdateTimer) return;
    dTime += Time::Delta();
    if (dTime < 1) return;
    dTime = 0;
    WriteText(m_TimeRemaining, --DRSTimer);
    if (DRSTimer <= 0) Answer(false);
}
void CDRSPopup::Answer(bool takes) {
    if (IsInputReceived) return;
    S::AfterBall.IsReviewTaken = takes;
    const auto hub = CGameModuleHandler::Instance();
    takes ? hub->SaveReviewVerdict() : SaveMatchAfterBall(*hub);
    UpdateTimer = false;
    VQ_UIManager::Instance()->HidePage(m_PageId);
    DRSFeed();
}
void CDRSPopup::DRSFeed() {
    const auto hub = CGameModuleHandler::Instance();
    if (!IsInputReceived && S::IsDRSPromptForBattingSide && !S::TakeDRS()) hub->BattingTeamRefuseDRSCall();
    hub->UmpireModuleHandler()->ResetUmpirePosition();
    IsInputReceived = true;
    if (const auto review = CDRSState::Instance()) review->OnReviewAnswered();
}
void CDRSPopup::AnimateWicketKeeper() {
    const auto keepers = CGameModuleHandler::Instance()->WicketKeeperModuleHandler();
    const auto keeper = keepers ? keepers->m_WicketKeeperInstance : Ref<CWicketKeeper>();
    if (keeper && keeper->m_Animator) keeper->m_Animator->SetBool("WK_DRS_DecisionTaken", true);
}

void CDRSInfoPage::Reset() {
    m_DRSDecisionMade = false;
    Show(m_ReviewRetainedStatusTab, false);
    for (const auto& text : {m_PitchingText, m_WicketText, m_ReviewdecisionText}) WriteText(text, Pending);
    for (const auto& image : {m_PitchingResultImage, m_WicketResultImage, m_ReviewdecisionResultImage})
        if (image) image->Tint = m_PendingColor;
}
void CDRSInfoPage::Init() {
    VQ_UIPage::Init();
    Reset();
    WriteText(m_OriginaldecisionText, S::IsRealLBWDecision_Out ? "OUT" : "NOT OUT");
    if (m_OriginaldecisionResultImage)
        m_OriginaldecisionResultImage->Tint = S::IsRealLBWDecision_Out ? m_OutColor : m_NotOutColor;
    mDetectionStage = DetectionStage::Pitch;
}
void CDRSInfoPage::DeInit() {
    VQ_UIPage::DeInit();
    Reset();
}
void CDRSInfoPage::Update() {
    if (mDetectionStage == DetectionStage::Pitch && !(S::pitch.empty() && S::Wicket.empty())) {
        WriteText(m_PitchingText, S::pitch.empty() ? "FULL TOSS" : S::pitch);
        const bool isOutsideLeg = S::pitch == "OUTSIDE LEG";
        if (m_PitchingResultImage) m_PitchingResultImage->Tint = isOutsideLeg ? m_NotOutColor : m_OutColor;
        if (isOutsideLeg) ShowDecision(false);
        mDetectionStage = DetectionStage::Wicket;
    }
    if (mDetectionStage != DetectionStage::Wicket || S::Wicket.empty()) return;
    const bool isHitting = S::Wicket == "HITTING";
    WriteText(m_WicketText, S::Wicket);
    if (m_WicketResultImage) m_WicketResultImage->Tint = isHitting ? m_OutColor : m_NotOutColor;
    if (!m_DRSDecisionMade) ShowDecision(isHitting);
    mDetectionStage = DetectionStage::Wait;
}
// A team whose review does not change the umpire's decision loses the review.
void CDRSInfoPage::ShowDecision(bool isOut) {
    m_DRSDecisionMade = true;
    WriteText(m_ReviewdecisionText, isOut ? "OUT" : "NOT OUT");
    if (m_ReviewdecisionResultImage) m_ReviewdecisionResultImage->Tint = isOut ? m_OutColor : m_NotOutColor;
    WriteText(m_ReviewRetainedStatusText, isOut == S::IsRealLBWDecision_Out ? "REVIEW LOST" : "REVIEW RETAINED");
    Show(m_ReviewRetainedStatusTab, true);
    TriggerDRSBIEvent(isOut ? "out" : "not_out");
}
void CDRSInfoPage::OnDRSComplete() {
    const auto hub = CGameModuleHandler::Instance();
    // the user has closed the page before the ball's path was complete
    if (!m_DRSDecisionMade && S::AfterBall.FoundOut) ShowDecision(*S::AfterBall.FoundOut);
    if (!m_DRSDecisionMade) return hub->AfterReplayCompleted();
    const std::string verdict = m_ReviewdecisionText ? m_ReviewdecisionText->Text : "";
    const auto ball = lastballdata;
    VQ_UIManager::Instance()->HidePage(m_PageId);
    hub->AfterDRSCompleted(ball, verdict);
}
void CDRSInfoPage::TriggerDRSBIEvent(const std::string& verdict) {
    if (!S::m_userPlayedTutorial) return;
    const auto lower = [](const std::string& text) { return CUtilities::ToLower(text); };
    const auto name = [&](const auto& player) {
        return player && player->QBPlayer() ? lower(player->QBPlayer()->m_strPlayerName) : "";
    };
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    const auto hub = CGameModuleHandler::Instance();
    const auto fielding = hub->FieldingModuleHandler();
    const auto setting = fielding ? fielding->FieldSetting() : nullptr;
    const auto* field = setting ? setting->GetPresetForGameModeFromFieldSetId(fielding->fieldsetID()) : nullptr;
    AnalyticsController::LogEvents("c_drs", {{"match_id", GenericAnalyticsEvents::MatchIdForTossAndReviews()},
                                             {"batting_control", lower(NameOf(S::BattingControlType))},
                                             {"bowling_control", lower(NameOf(S::BowlingControlType))},
                                             {"role", std::string(S::IsPlayerBatting ? "bat" : "bowl")},
                                             {"mode", lower(NameOf(CurrentMode().Mode))},
                                             {"fielder_setting", field ? lower(field->m_NormalName) : ""},
                                             {"player_team", lower(sides.User)},
                                             {"opponent_team", lower(sides.Opponent)},
                                             {"batsman_name", name(hub->GetStriker())},
                                             {"bowler_name", name(hub->BowlingModuleHandler()->Bowler())},
                                             {"umpire_decision", std::string(S::IsRealLBWDecision_Out ? "out" : "not_out")},
                                             {"drs_decision", verdict}});
}

void CDRSSnickometer::Init() {
    VQ_UIPage::Init();
    ResetMeter();
}
void CDRSSnickometer::ResetMeter() {
    if (!Img_Detecting || !Img_Detected) return;
    Img_Detected->Object().SetParent(&Object(), KeepTransform::Local);
    Img_Detected->Object().SetActive(false);
    Img_Detecting->Place.x = StartX;
}
void CDRSSnickometer::StartDetection() { Run(UpdateMeter()); }
Routine CDRSSnickometer::UpdateMeter() {
    while (Img_Detecting && Img_Detecting->Place.x > EndX) {
        Img_Detecting->Place.x -= Speed * Time::RealDelta();
        co_await EndOfFrame();
    }
}
// The spike becomes a child of the moving line, and so moves on with the line.
void CDRSSnickometer::HitDetected() {
    if (!Img_Detecting || !Img_Detected) return;
    Img_Detected->Object().SetParent(&Img_Detecting->Object(), KeepTransform::Local);
    Img_Detected->Place.x = -Img_Detecting->Place.x;
    Img_Detected->Object().SetActive(true);
}

DESCRIBE(CDRSPopup, m_reviewRemainingUser, m_reviewRemainingAI, m_TimeRemaining, Btn_Yes, Btn_No, popupPanel, m_ThinkingPanel,
         m_ThinkingText)
DESCRIBE_ACTIONS(CDRSPopup, OnDRS_YesClick, OnDRS_NoClick)
DESCRIBE(CDRSInfoPage, m_ReviewRetainedStatusTab, m_ReviewRetainedStatusText, m_PitchingText, m_WicketText, m_ReviewdecisionText,
         m_OriginaldecisionText, m_PitchingResultImage, m_WicketResultImage, m_ReviewdecisionResultImage,
         m_OriginaldecisionResultImage, m_NotOutColor, m_OutColor, m_PendingColor)
DESCRIBE_ACTIONS(CDRSInfoPage, SkipButtonClick)
DESCRIBE(CDRSSnickometer, Img_Detecting, Img_Detected, SnickoPanel)
