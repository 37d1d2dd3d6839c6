#include "modes/AssistStates.h"
#include "bowling/BallSight.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"

using Page = VQ_UIPage_EUIPageId;

void CAssistNoneState::OnEnter() {
    CGameAssistState::OnEnter();
    Time::SetScale(GetMaxOrMinTimeScaleForAssist(true, false));
}
void CAssistShotHitState::OnEnter() {
    CGameAssistState::OnEnter();
    Time::SetScale(GetMaxOrMinTimeScaleForAssist(true, false));
}

void CAssistMessageState::ShowPageAndPause(Page page) {
    const auto pages = VQ_UIManager::Instance();
    if (!pages || !pages->GetPagebyID(page)) {
        if (pages) pages->ShowPage(MatchPages::ScoreDisplayPage());
        return TransitionTo(StateEvents::AssistNone);
    }
    pages->ShowPage(page);
    Time::SetScale(GetMaxOrMinTimeScaleForAssist(false, true));
}
void CAssistIntroDisplayState::OnEnter() {
    CGameAssistState::OnEnter();
    ShowPageAndPause(Page::GAME_ASSIST_INTRO_PAGE);
}
void CAssistReminderState::Initialize() {
    m_stateEvent = StateEvents::AssistReminderState;
    if (!m_remindAtMatches.empty()) m_finalReminderOfBattingAssistAtMatch = std::ranges::max(m_remindAtMatches);
}
void CAssistReminderState::OnEnter() {
    CGameAssistState::OnEnter();
    ShowPageAndPause(Page::NPC_GAME_ASSIST_REMINDER_PAGE);
}
void CAssistReminderState::OnExit() {
    CGameAssistState::OnExit();
    Time::SetScale(GetMaxOrMinTimeScaleForAssist(true, false));
}

void CAssistBattingTimingState::OnEnter() {
    CGameAssistState::OnEnter();
    const auto hub = GameModuleHandler();
    const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>();
    m_ballTransform = balls && balls->Ball() ? Ref<SceneObject>(&balls->Ball()->Object()) : Ref<SceneObject>();
    const auto& zones = CHitRegionInUse::Instance();
    m_RegionEarlyEdge = zones.m_RegionEarlyEdge;
    m_RegionEarly = zones.m_RegionEarly;
    m_RegionPerfect = zones.m_RegionPerfect;
    m_RegionLate = zones.m_RegionLate;
    m_RegionLateEdge = zones.m_RegionLateEdge;
    if (CDebugSettings::IsOn(&CDebugSettings::isEnable))
        m_offsetToIncreaseYellowRingDisplay = CDebugSettings::Instance->m_offsetToIncreaseYellowRingDisplayInAssist;
    m_colorBeyondBallHitRange = ColourFromHtml(m_colorCodeBeyondBallHitRange);
    m_colorInPreAndPostPerfectRegion = ColourFromHtml(m_colorCodeInPreAndPostPerfectRegion);
    m_colorAtPerfectRegion = ColourFromHtml(m_colorCodeAtPerfectRegion);
    m_BallRingColor = m_colorBeyondBallHitRange;
    m_scaleForTime = GetMaxOrMinTimeScaleForAssist(true, false);
    m_colorLerpTime = 0;
    ShouldUserTapNow = false;
}
void CAssistBattingTimingState::UpdateTimeScaleAndRingColour(float z, float seconds) {
    const auto blend = [weight = m_colorLerpTime * seconds](const Colour& from, const Colour& to) {
        const auto mix = [weight](float a, float b) { return a + (b - a) * weight; };
        return Colour{mix(from.R, to.R), mix(from.G, to.G), mix(from.B, to.B), mix(from.A, to.A)};
    };
    const auto lies = [z](float from, float to) { return z >= from && z < to; };
    const float more = m_offsetToIncreaseYellowRingDisplay;
    const Colour &beyond = m_colorBeyondBallHitRange, &near = m_colorInPreAndPostPerfectRegion, &perfect = m_colorAtPerfectRegion;
    const auto choose = [this](float scale, const Colour& colour) {
        m_scaleForTime = scale;
        m_BallRingColor = colour;
    };
    ShouldUserTapNow = lies(m_RegionEarly.m_ZMin, m_RegionPerfect.m_ZMax + more);
    if (m_RegionEarlyEdge.Contains(z))
        choose(m_timeScaleInRegionEarlyEdgeAndRegionLateEdge, blend(beyond, near));
    else if (lies(m_RegionEarly.m_ZMin, m_RegionEarly.m_ZMax - more))
        choose(m_timeScaleInRegionEarlyAndRegionLate, blend(near, perfect));
    else if (lies(m_RegionPerfect.m_ZMin - more, m_RegionPerfect.m_ZMax + more))
        choose(m_timescaleInRegionPerfect, blend(perfect, near));
    else if (lies(m_RegionLate.m_ZMin + more, m_RegionLate.m_ZMax))
        choose(m_timeScaleInRegionEarlyAndRegionLate, blend(near, beyond));
    else if (m_RegionLateEdge.Contains(z))
        choose(m_timeScaleInRegionEarlyEdgeAndRegionLateEdge, beyond);
    else
        choose(GetMaxOrMinTimeScaleForAssist(true, false), beyond);
}
void CAssistBattingTimingState::FixGameUpdate(float a_fDeltaTime) {
    CGameAssistState::FixGameUpdate(a_fDeltaTime);
    const auto hub = GameModuleHandler();
    const auto coach = hub ? hub->GameAssistModuleHandler() : Ref<CGameAssistModuleHandler>();
    const auto ball = m_ballTransform ? m_ballTransform->Get<CBall>() : Ref<CBall>();
    // The user can turn the coach off during a ball: the slow motion must end at once, and the ring would no longer change
    // colour.
    if (!ball || !coach || !coach->CanAssist()) {
        if (ball) ball->DisableCircle();
        return TransitionTo(StateEvents::AssistNone);
    }
    m_colorLerpTime = std::min(1.0f, m_colorLerpTime + m_colorLerpTimeIncrement);
    m_ballZDepth = m_ballTransform->Position().z;
    UpdateTimeScaleAndRingColour(m_ballZDepth, a_fDeltaTime);
    Time::SetScale(m_scaleForTime);
    if (ball->AllowColorChange) ball->SetCircleColor(m_BallRingColor);
}

void AssistRing::LateUpdate() {
    const auto camera = Camera::Main();
    if (!camera) return;
    Object().SetLocalScale(Vec3(BallSight::DrawnBallWidth() / BallSight::RealBallWidth));
    const Vec3 way = camera->Object().Position() - Object().Position();
    if (glm::length(way) > 0.01f) Object().SetRotation(LookRotation(way));
}
void AssistMoment::Update() {
    const auto coach = CGameAssistFSM::Instance();
    const auto timing = coach ? coach->m_currentState.As<CAssistBattingTimingState>() : Ref<CAssistBattingTimingState>();
    if (Light) Light->SetActive(timing && timing->IsTimeToTap());
}

DESCRIBE(CAssistNoneState)
DESCRIBE(CAssistShotHitState)
DESCRIBE(CAssistBowlerRunUpState)
DESCRIBE(CAssistShotMissState)
DESCRIBE(CAssistShotNotAttemptedState)
DESCRIBE(CAssistIntroDisplayState, m_ShowIntroAtMatch)
DESCRIBE(CAssistReminderState, m_remindAtMatches)
DESCRIBE(CAssistBattingTimingState, m_timeScaleInRegionEarlyEdgeAndRegionLateEdge, m_timeScaleInRegionEarlyAndRegionLate,
         m_timescaleInRegionPerfect, m_offsetToIncreaseYellowRingDisplay, m_colorLerpTimeIncrement, m_colorCodeBeyondBallHitRange,
         m_colorCodeInPreAndPostPerfectRegion, m_colorCodeAtPerfectRegion)
DESCRIBE(AssistRing)
DESCRIBE(AssistMoment, Light)
