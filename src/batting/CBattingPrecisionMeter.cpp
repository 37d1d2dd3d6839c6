#include "batting/CBattingPrecisionMeter.h"
#include "batting/CHitRegionInUse.h"
#include "bowling/CBall.h"
#include "bowling/CBallBowlingProjectile.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"

void CBattingPrecisionMeter::Init() { m_PageId = EUIPageId::BATTING_PRECISION_TIMER_PAGE; }
void CBattingPrecisionMeter::Awake() {
    CBallBowlingProjectile::UpdateBallSlider.Add(this, [this](float depth) { UpdateBallSlider(depth); });
}
void CBattingPrecisionMeter::Start() {
    const auto hub = CGameModuleHandler::Instance();
    const auto stumps = hub ? hub->StumpsModuleHandler() : Ref<CStumpsModuleHandler>();
    if (stumps && stumps->NonStrikerStumps()) m_NonStrikerStumpPosition = stumps->NonStrikerStumps()->Object().Position();
}
void CBattingPrecisionMeter::DeInit() {
    if (!CGameFSM::S_FSM->PauseGame) ResetBallSliderAndHidePointer();
}
void CBattingPrecisionMeter::ResetBallSliderAndHidePointer() {
    CGameSettings::m_StopBallOnRegion = false;
    m_BallSlider->SetSilently(m_NonStrikerStumpPosition.z);
    IsTimingFeedbackPending = false;
    SetPrecisionPointer(false);
}
bool CBattingPrecisionMeter::CanShowThePage() {
    const auto phases = CInGameFSM::InGameFSM();
    return CGameSettings::m_userPlayedTutorial && phases && phases->IsCurrentState(CInGameState_StateEvents::BattingControlState);
}

void CBattingPrecisionMeter::UpdateSlopRegions(const CHitRegionInUse& regions) {
    m_cHitRegionInUse = &regions;
    const float from = regions.m_RegionEarlyEdge.m_ZMin, to = regions.m_RegionLateEdge.m_ZMax;
    for (const auto& [bar, zone] : {std::pair(m_RegionEarlyEdgeSlider, &regions.m_RegionEarlyEdge),
                                    {m_RegionEarlySlider, &regions.m_RegionEarly},
                                    {m_RegionPerfectSlider, &regions.m_RegionPerfect},
                                    {m_RegionLateSlider, &regions.m_RegionLate},
                                    {m_RegionLateEdgeSlider, &regions.m_RegionLateEdge}}) {
        bar->Min = from;
        bar->Max = to;
        bar->SetSilently(zone->m_ZMax);
    }
    m_BallSlider->Min = m_NonStrikerStumpPosition.z;
    m_BallSlider->Max = to;
    m_BallSlider->SetSilently(m_NonStrikerStumpPosition.z);
}
void CBattingPrecisionMeter::UpdateBallSlider(float depth) {
    if (!CGameSettings::m_userPlayedTutorial) return;
    m_BallSlider->SetSilently(depth);
    IsTimingFeedbackPending = CGameSettings::m_StopBallOnRegion;
}
void CBattingPrecisionMeter::Update() {
    const auto hub = IsTimingFeedbackPending ? CGameModuleHandler::Instance() : Ref<CGameModuleHandler>();
    const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>();
    if (!balls || !balls->Ball()) return;
    if (balls->IsBallInBowlingState() && balls->Ball()->Object().Position().z < hub->GetBatsmanPosition().z) return;
    DisplayTimingFeedback(CGameSettings::TimingFeedback);
}
void CBattingPrecisionMeter::DisplayPointerPositionAndTimingFeedback(float depth, ETimingFeedback feedback) {
    m_BallSlider->SetSilently(depth);
    DisplayTimingFeedback(feedback);
}
void CBattingPrecisionMeter::DisplayTimingFeedback(ETimingFeedback feedback) {
    using enum ETimingFeedback;
    IsTimingFeedbackPending = false;
    SetPrecisionPointer(true);
    std::string text = NameOf(feedback);
    for (char& c : text) c = c == '_' ? ' ' : static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
    m_TimingFeedBack->Text = text;
    const bool isNear = feedback == Early || feedback == Well_Timed || feedback == Late;
    // the text gets the colour of its zone on the meter
    m_TimingFeedBack->Tint = ThemeColour(feedback == Perfectly_Timed ? "good" : isNear ? "accent-deep" : "bad");
}
void CBattingPrecisionMeter::ShowDeadBall() {
    IsTimingFeedbackPending = false;
    SetPrecisionPointer(true);
    m_TimingFeedBack->Text = "DEAD BALL";
    m_TimingFeedBack->Tint = ThemeColour("accent-deep");
}
void CBattingPrecisionMeter::SetPrecisionPointer(bool isShown) {
    constexpr float readSeconds = 0.9f;
    if (m_PointerUI && m_PointerUI->IsActive() != isShown) {
        CancelInvoke(&CBattingPrecisionMeter::FadeOut);
        CancelTweens(&Object());
        if (const auto all = Object().Get<Group>()) all->Alpha = 1;
        if (isShown) Invoke(&CBattingPrecisionMeter::FadeOut, readSeconds);
    }
    if (m_PointerUI) m_PointerUI->SetActive(isShown);
    if (m_Bar) m_Bar->SetActive(!isShown);
}
// hides the feedback, so that the user can watch the ball and the fielders
void CBattingPrecisionMeter::FadeOut() {
    if (const auto all = Object().Get<Group>())
        TweenValue(&Object(), all->Alpha, 0.0f, 0.3f, [all](float alpha) { all->Alpha = alpha; });
}

float CBattingPrecisionMeter::GetPerfectZoneMidPointValue() const {
    return CHitRegionInUse::GetAverageValue(m_RegionPerfectSlider->Value(), m_RegionEarlySlider->Value());
}
float CBattingPrecisionMeter::GetEarlyZoneValue() const { return m_RegionEarlyEdgeSlider->Value(); }
void CBattingPrecisionMeter::SetPerfectLoftShotForTutorial() {
    DisplayPointerPositionAndTimingFeedback(GetPerfectZoneMidPointValue(), ETimingFeedback::Perfectly_Timed);
}
void CBattingPrecisionMeter::SetEarlyGroundShotForTutorial() {
    DisplayPointerPositionAndTimingFeedback(GetEarlyZoneValue(), ETimingFeedback::Early);
}

DESCRIBE(CBattingPrecisionMeter, m_PageId, m_RegionEarlyEdgeSlider, m_RegionEarlySlider, m_RegionPerfectSlider,
         m_RegionLateSlider, m_RegionLateEdgeSlider, m_BallSlider, m_PointerUI, m_TimingFeedBack, m_Bar)
