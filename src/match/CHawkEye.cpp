#include "match/CHawkEye.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Running.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBPlayerManagement.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CBallDataVO.h"

namespace S = CGameSettings;

namespace {
// seconds from one recorded point to the next; the trace ends where the ball has passed the stumps
constexpr float SecondsPerTrajectoryPoint = 0.02f, TraceEndZ = 10.3f;
// Positions in metres. A ball at or below `GroundContactHeight` has touched the ground.
constexpr float StrikerStumpsZ = 10, GroundContactHeight = 0.08f;
constexpr float BallRadius = 0.036f; // a ball that touches the stumps with its edge still hits them
struct StumpsBounds {
    float Left = -0.12f, Right = 0.12f, Top = 0.72f;
};
StumpsBounds BoundsOfStumps() {
    const auto stumps = CGameModuleHandler::Instance()->StumpsModuleHandler();
    if (!stumps || !stumps->StrikerStumps()) return {};
    return {stumps->m_fNegativeXValue, stumps->m_fPositiveXValue, stumps->m_fHeightYValue};
}
} // namespace

Colour CHawkEye::ColourOfTrajectoryNumber(int index) {
    static const Colour colours[]{{0.46f, 0.96f, 0.25f, 1}, {0.3f, 0.02f, 0.96f, 1},  {0.88f, 0.29f, 0.2f, 1},
                                  {0.91f, 0.84f, 0.06f, 1}, {0.33f, 0.93f, 0.96f, 1}, {0.5f, 0.5f, 0.5f, 1}};
    return colours[std::max(0, index) % 6];
}
void CHawkEye::DetermineRunScored(const CBallDataVO& record) {
    RunScored = IsWicket(record.m_Wicket) ? "W" : std::to_string(record.m_RunsScored);
}
void CHawkEye::PrepareBallPath(Ref<SceneObject> ball, const CBallDataVO& record) {
    m_Ball = ball;
    m_lstOfBallprojecttilesPoints = record.m_lstOfPoints ? record.m_lstOfPoints : std::make_shared<Points>();
    if (!m_lstOfBallprojecttilesPoints->empty()) m_Ball->SetPosition(TrajectoryPointAt(0));
    CurrentPoints = 1;
    S::m_canBatsmenRun = false;
    m_BatsmanId = record.m_BatsmanId;
    DetermineRunScored(record);
    DebugUtils::Log("m_BatsmanId - " + std::to_string(m_BatsmanId));
}
void CHawkEye::Init(Ref<SceneObject> ball, const CBallDataVO& record) {
    PrepareBallPath(ball, record);
    color = {0, 1, 0, 1};
    S::pitch.clear();
    S::Wicket.clear();
}
void CHawkEye::Init(Ref<SceneObject> ball, int index, const Balls& records) {
    if (index < 0 || index >= std::ssize(records)) index = 0;
    PrepareBallPath(ball, *records.at(static_cast<size_t>(index)));
    color = ColourOfTrajectoryNumber(index);
}
Vec3 CHawkEye::TrajectoryPointAt(int index) const {
    const auto& point = m_lstOfBallprojecttilesPoints->at(static_cast<size_t>(index));
    return {point.m_positionX, point.m_positionY, point.m_positionZ};
}

void CHawkEye::moveToPoint(Ref<SceneObject> ball, Vec3 position, float seconds) {
    if (!Trace) {
        Trace = SceneObject::Create("Hawkeye_Line", &Object())->Add<Line>();
        Trace->From = Trace->To = color;
    }
    TweenValue(&Object(), ball->Position(), position, seconds, [ball](Vec3 place) {
        if (ball) ball->SetPosition(place);
    }).Then([self = Ref(this)] {
        if (self) self->OnReach();
    });
}
void CHawkEye::OnReach() {
    ++CurrentPoints;
    IsTracedBallMoving =
        CurrentPoints < std::ssize(*m_lstOfBallprojecttilesPoints) && TrajectoryPointAt(CurrentPoints - 1).z <= TraceEndZ;
    Traveltimer = 0;
    if (!IsTracedBallMoving) Complete();
}
void CHawkEye::Update() { // moves the ball along as many recorded points as fit into the last frame
    if (!IsTracedBallMoving) return;
    Traveltimer += Time::Delta();
    while (IsTracedBallMoving) {
        const Vec3 from = TrajectoryPointAt(CurrentPoints - 1), to = TrajectoryPointAt(CurrentPoints);
        if (Traveltimer < SecondsPerTrajectoryPoint) {
            m_Ball->SetPosition(Lerp(from, to, Traveltimer / SecondsPerTrajectoryPoint));
            return;
        }
        const float left = Traveltimer - SecondsPerTrajectoryPoint;
        m_Ball->SetPosition(to);
        Trace->Points.push_back(to);
        UpdateReviewVerdict(from, to);
        OnReach();
        Traveltimer = left;
    }
}
static void JudgePathSegment(Vec3 from, Vec3 to, int batsmanId, std::string& pitch, std::string& wicket) {
    if (batsmanId < 1) return;
    const auto frame = BoundsOfStumps();
    if (pitch.empty() && to.y <= GroundContactHeight) {
        const auto& players = CGameFSM::S_FSM->PlayerData;
        const auto batsman = players ? players->GetPlayerData(batsmanId) : nullptr;
        const bool isLeft = batsman && batsman->PlayerModelDetail &&
                            batsman->PlayerModelDetail->BattingHand == CPlayerModel_EPlayerHandness::Left;
        const bool isRight = to.x > frame.Right + BallRadius, isOutside = isRight || to.x < frame.Left - BallRadius;
        pitch = !isOutside ? "IN-LINE" : isRight != isLeft ? "OUTSIDE LEG" : "OUTSIDE OFF";
    }
    if (from.z > StrikerStumpsZ || to.z < StrikerStumpsZ || from.z == to.z) return;
    const Vec3 there = Lerp(from, to, (StrikerStumpsZ - from.z) / (to.z - from.z));
    if (there.x >= frame.Left - BallRadius && there.x <= frame.Right + BallRadius && there.y <= frame.Top + BallRadius)
        wicket = "HITTING";
}
bool CHawkEye::IsOut(const CBallDataVO& record) {
    const Points way = record.m_lstOfPoints ? *record.m_lstOfPoints : Points();
    const auto at = [&](size_t i) { return Vec3(way[i].m_positionX, way[i].m_positionY, way[i].m_positionZ); };
    std::string pitch, wicket;
    for (size_t i = 2; i < way.size() && at(i - 1).z <= TraceEndZ; ++i)
        JudgePathSegment(at(i - 1), at(i), record.m_BatsmanId, pitch, wicket);
    return pitch != "OUTSIDE LEG" && wicket == "HITTING";
}
void CHawkEye::UpdateReviewVerdict(Vec3 from, Vec3 to) {
    const bool hasHit = S::Wicket == "HITTING";
    JudgePathSegment(from, to, m_BatsmanId, S::pitch, S::Wicket);
    if (hasHit || S::Wicket != "HITTING") return;
    if (const auto stumps = CGameModuleHandler::Instance()->StumpsModuleHandler(); stumps && stumps->StrikerStumps()) {
        stumps->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerDRSHitState);
        stumps->StrikerStumps()->BreakAsHitBy(to, to - from);
    }
}
void CHawkEye::Complete() {
    if (S::Wicket != "HITTING") S::Wicket = "MISSING";
    m_Hawkeyestate = Hawkeyestate::Completed;
}

DESCRIBE(CHawkEye)
