#include "batting/StrokeNote.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "foundation/ModeInfo.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "modes/TrainingData.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Contact = S::EConnectedBallType;
using Wicket = CGameSettings_EWicketType;

namespace {
// The side to which a ball in this cell of the batting grid is hit best. Angles: 0 degrees is straight down the pitch, 90 square
// on the off side.
const char* DescribeBestShotSide(CGameModuleHandler& hub, const std::string& cell) {
    const auto* data = hub.BatsmanModuleHandler()->GetGridData(cell);
    if (!data) return "TO ANOTHER SIDE";
    const float middle =
        std::remainder((data->m_InLineShotAngleLimit.m_MinAngle + data->m_InLineShotAngleLimit.m_MaxAngle) / 2, 360.0f);
    return std::abs(middle) < 45 ? "STRAIGHT" : middle > 0 ? "TO THE OFF SIDE" : "TO THE LEG SIDE";
}
std::string AdviseOnShotDirection(CGameModuleHandler& hub, const std::string& cell) {
    using enum TrainingModeType;
    const auto career = CCareerModeManager::Instance;
    const auto drill = CurrentMode().IsPractice && career ? career->CurrentTrainingType : None;
    if (drill == StrikeTheBall || drill == RunningTraining || drill == CancelRunTraining || drill == MoveBatsmanAlongPitchMarker)
        return ""; // these drills accept any direction
    return std::string("WRONG DIRECTION: AIM ") + DescribeBestShotSide(hub, cell);
}
// Degrees to either side of a fielder, as seen by the striker: a ball that passes within this angle can be reached in time.
constexpr float FielderReachAngle = 12;
// distance in metres to the nearest fielder in the direction of the user's shot
float DistanceToFielderInLine(CGameModuleHandler& hub) {
    const auto striker = hub.GetStriker();
    const Vec3 way = Normalised(S::m_vecShotDirection * Vec3(1, 0, 1));
    float nearest = std::numeric_limits<float>::max();
    for (const auto& fielder : hub.getFieldersTransform()) {
        const Vec3 there = fielder && striker ? (fielder->Position() - striker->Object().Position()) * Vec3(1, 0, 1) : Vec3(0);
        const float metres = glm::length(there);
        if (metres > 1 && glm::dot(there / metres, way) > std::cos(glm::radians(FielderReachAngle)))
            nearest = std::min(nearest, metres);
    }
    return nearest;
}
// Only a perfectly timed lofted shot carries far. A "well timed" one therefore needs an explanation, unlike a grounded shot.
std::string AdviseOnLoftTiming() {
    using enum S::ETimingFeedback;
    if (S::ShotType != S::EShotType::Lofted || S::TimingFeedback == Perfectly_Timed) return "";
    const std::string when = std::string(S::IsLateEdge ? "LATE" : "EARLY") + " FOR A LOFT";
    return (S::TimingFeedback == Well_Timed ? "WELL TIMED, BUT A LITTLE " : "TOO ") + when;
}
// True if an AI batsman would have run, even with one second less. A user needs this second to react.
bool WasThereTimeToRun(CGameModuleHandler& hub) {
    constexpr float look = 1, pickAndThrow = 2.1f;
    const auto decision = hub.GetFieldingAIData();
    const auto batsmen = hub.BatsmanModuleHandler();
    if (!S::m_bBallHit || !decision || !decision->CanBallBeFielded || CurrentMode().IsPractice || IsMatchWonByThisBall())
        return false;
    batsmen->CalculateRunningBetweenWicketsTime();
    return CFieldingFSM::RunsWithin(decision->CollisionTime + pickAndThrow - look, batsmen->m_SingleRunTime) > 0;
}
// True for a perfectly timed lofted shot that still lands near the striker, because its direction cost most of the power, or
// because strokes in this direction stay low.
bool IsShortLoft(CBatsman& striker, float lostPercentage) {
    constexpr float Near = 25; // the greatest distance in metres that counts as near the striker
    const float speed = striker.m_Power.NormalizedPower * (1 - lostPercentage / 100);
    const float carry = speed * speed * std::sin(2 * glm::radians(striker.GetStrikerElevationAngle())) / -S::m_GravityVector.y;
    return S::ShotType == S::EShotType::Lofted && S::TimingFeedback == S::ETimingFeedback::Perfectly_Timed && carry < Near;
}
} // namespace

void StrokeNote::FindFailureReason(CGameModuleHandler& hub, Contact contact, float lostPercentage) {
    constexpr float Noticed = 8;
    using Feedback = S::ETimingFeedback;
    if (!Instance) return;
    auto& reason = Instance->StrokeFailureReason = "";
    Instance->ShortLoftAdvice = "";
    Instance->IsFielderInShotDirection = Instance->AppliesOnlyIfCaught = false;
    Instance->IsContactExpected = contact != Contact::Miss;
    Instance->LoftTimingAdvice = AdviseOnLoftTiming();
    Instance->AimedDirection = S::m_vecShotDirection;
    const bool isTimed = S::TimingFeedback == Feedback::Perfectly_Timed || S::TimingFeedback == Feedback::Well_Timed;
    const auto striker = hub.GetStriker();
    const bool isShort = striker && IsShortLoft(*striker, lostPercentage);
    if (contact == Contact::Miss)
        reason = "THE BALL WAS OUT OF REACH";
    else if (isShort || (striker && contact == Contact::Edge && lostPercentage >= Noticed)) {
        reason = AdviseOnShotDirection(hub, striker->m_Grid);
        if (isShort) Instance->ShortLoftAdvice = reason;
    } else if (isTimed && !CurrentMode().IsPractice) {
        // metres; if the fielder is further away, there is time for a run
        constexpr float Run = 35;
        const float fielder = DistanceToFielderInLine(hub);
        Instance->IsFielderInShotDirection = fielder < 200;
        if (Instance->IsFielderInShotDirection) reason = "STRAIGHT TO A FIELDER: AIM INTO A GAP";
        Instance->AppliesOnlyIfCaught = fielder > Run;
    }
}
void StrokeNote::ShowReasonIfFailed() {
    if (!Instance || S::ReplayMode) return;
    if (std::exchange(Instance->IsContactExpected, false) && !S::m_bBallHit) {
        // the ball had passed before the bat came down, so the stroke's direction explains nothing
        FindFailureReason(*CGameModuleHandler::Instance(), Contact::Miss, 0);
        Instance->StrokeFailureReason = "TOO LATE: THE BALL HAD PASSED";
    }
    std::string reason = std::exchange(Instance->StrokeFailureReason, "");
    const std::string aboutLoft = std::exchange(Instance->LoftTimingAdvice, ""),
                      ifDropped = std::exchange(Instance->ShortLoftAdvice, "");
    // True if the ball left the bat in another direction than the user had aimed, so that it missed the fielder there.
    const bool wentAstray = Angle(Instance->AimedDirection, S::m_vecShotDirection) > FielderReachAngle;
    const bool isCaught = S::WicketType == Wicket::CATCH;
    if (!aboutLoft.empty() && (Instance->IsFielderInShotDirection ? wentAstray : isCaught)) reason = aboutLoft;
    const bool isOut = S::WicketType != Wicket::NOT_OUT;
    const bool isBoundary =
        S::m_EMajorShot != S::EMajorShot::None || S::NetsModeBoundryType != CBallDataVO_eBallBoundryType::none;
    const bool hasMissedRun = !isOut && !isBoundary && S::IsPlayerBatting && S::ScoreScored == 0 &&
                              S::m_ListOfRunningAction.empty() && WasThereTimeToRun(*CGameModuleHandler::Instance());
    const auto career = CCareerModeManager::Instance;
    const std::string advice = CurrentMode().IsPractice && career ? career->HintAfterUnsuccessfulBall() : "";
    // a drill's advice comes first, even after a good stroke that the drill did not ask for
    if (!advice.empty()) reason = advice;
    // a lofted shot that landed short is explained even if the batsmen have run
    else if (!ifDropped.empty() && S::IsPlayerBatting && !isBoundary)
        reason = ifDropped;
    else if (hasMissedRun)
        reason = "THERE WAS TIME TO RUN: TAP RUN";
    else if (S::IsPlayerBatting && S::WicketType == Wicket::RUNOUT)
        reason = S::ScoreScored > 0 ? "ONE RUN TOO MANY: THE BALL WAS BACK FIRST" : "NO TIME TO RUN: THE BALL WAS BACK FIRST";
    else if (reason.empty() || !S::IsPlayerBatting || isBoundary ||
             // advice about a fielder can explain a catch, but no other wicket
             (Instance->IsFielderInShotDirection && isOut && S::WicketType != Wicket::CATCH) || (!isOut && S::ScoreScored > 0) ||
             (Instance->AppliesOnlyIfCaught && S::WicketType != Wicket::CATCH))
        return;
    Instance->Show(reason);
}
void StrokeNote::ShowDroppedCatch() {
    if (Instance && !S::ReplayMode) Instance->Show("DROPPED: NOBODY IS OUT");
}
void StrokeNote::Show(const std::string& text) {
    constexpr float ReadSeconds = 2.2f;
    MatchPages::WriteText(m_Text, text);
    MatchPages::Show(m_Panel, true);
    CancelInvokes();
    Invoke(&StrokeNote::Hide, ReadSeconds);
}
void StrokeNote::Hide() {
    CancelInvokes();
    MatchPages::Show(m_Panel, false);
}

DESCRIBE(StrokeNote, m_Panel, m_Text)
