#include "match/SimulatedPlayer.h"
#include "SimulatedFrameRate.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "batting/CHitRegionInUse.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/BallPath.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingPrecisionMeter.h"
#include "bowling/CBowlingStates.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/FloatMinMax.h"
#include "devtools/BareMatch.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "officials/CCameraSetting.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "scoring/CMatchScoreManager.h"

#include <gtest/gtest.h>

#include <sstream>

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
DESCRIBE_ENUM(SimulatedPlayer::Strokes, Straight, Sides, Gap, Loft, LoftGap, LegLoft, Mixed)
DESCRIBE_ENUM(SimulatedPlayer::Balls, Same, Varied, Bad)

namespace {
float Between(float least, float most) { return Random::Shared().Between(least, most); }
float NormalRandom(float middle, float spread) { // approximately normally distributed, as the sum of twelve uniform draws
    float sum = -6;
    for (int i = 0; i < 12; ++i) sum += Between(0, 1);
    return middle + spread * sum;
}
Vec3 DirectionAtAngle(float degrees) {
    const float turn = glm::radians(degrees);
    return {std::sin(turn), 0, -std::cos(turn)};
}
} // namespace

std::optional<SimulatedPlayer> SimulatedPlayer::FromEnvironment() {
    const char* text = std::getenv("HAND");
    if (!text) return {};
    SimulatedPlayer hand;
    std::istringstream words(text);
    std::string strikes, bowls;
    words >> strikes >> bowls >> hand.TimingStandardDeviation;
    hand.StrokeStyle = EnumMemberNamed<Strokes>(strikes).value();
    hand.BowlingStyle = EnumMemberNamed<Balls>(bowls).value();
    if (const char* fence = std::getenv("FENCE")) {
        std::istringstream angles(fence);
        for (float angle; angles >> angle;) hand.DeepFielderAngles.push_back(angle);
    }
    return hand;
}

namespace {
// Degrees between a direction and the nearest fielder. For lofted shots only fielders near the boundary count.
float AngleToNearestFielder(float turn, bool isLofted) {
    // A gap of `WideOpen` degrees is as good as an empty field. Deep fielders stand at least `Deep` metres from the wicket.
    constexpr float WideOpen = 40, Deep = 45;
    float gap = WideOpen;
    for (const auto& fielder : CGameModuleHandler::Instance()->getFieldersTransform()) {
        if (!fielder) continue;
        const Vec3 there = fielder->Position() - Vec3(0, 0, 9);
        if (!isLofted || glm::length(there) >= Deep) gap = std::min(gap, Angle(DirectionAtAngle(turn), there));
    }
    return gap;
}
// The direction of the widest gap in front of the wicket, as the small field map shows it.
float DirectionOfWidestGap(bool isLofted, const std::function<float(float turn)>& worth = [](float) { return 1.0f; }) {
    float best = 0, widest = 0;
    for (float turn = -100; turn <= 100; turn += 5)
        if (const float gap = AngleToNearestFielder(turn, isLofted) * worth(turn); gap > widest + 0.5f) widest = gap, best = turn;
    return best;
}
} // namespace

SimulatedPlayer::Stroke SimulatedPlayer::ChooseStrokeBySituation() {
    const auto batting = CGameModuleHandler::Instance()->BatsmanModuleHandler();
    // strokes far from the ball's line lose power
    const auto suits = [&](float turn) {
        float lost = 0;
        batting->GetConnectedBallType(batting->GridToHit(), batting->GetShotAngleInDegree(DirectionAtAngle(turn)), lost);
        return 1 - lost / 100;
    };
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    const int left = Overs::ExpectedBallsPerInnings() - score.GetTotalBalls();
    const bool isChase =
        S::ECurrentInning == (CurrentMode().IsTestMatch ? S::EMatchInnings::FourthInning : S::EMatchInnings::SecondInning);
    const float wanted = isChase ? score.GetTargetRunRateForAI() : left <= 6 ? 18.0f : 12.0f; // required runs per over
    const float overTheRing = DirectionOfWidestGap(true, suits), along = DirectionOfWidestGap(false, suits);
    // degrees that must separate a lofted shot from the nearest deep fielder
    const float isSafe = wanted > 15 ? 12 : wanted > 8 ? 18 : 24;
    constexpr int Short = 30; // with at most so many balls left, the batsman takes risks
    const int wickets = S::m_MaxWickets - score.GetTotalWickets();
    // the remaining wickets have to last, so the batsman takes no risk
    if (wanted <= 12 && left > std::max(Short, 8 * wickets)) return {along, false};
    return AngleToNearestFielder(overTheRing, true) * suits(overTheRing) >= isSafe ? Stroke{overTheRing, true}
                                                                                   : Stroke{along, false};
}
SimulatedPlayer::Stroke SimulatedPlayer::ChooseStroke() const {
    constexpr float ThumbsSpread = 6; // how far the thumb typically misses its aim, in degrees
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const float leg = striker && striker->IsLeftHanded() ? -1.0f : 1.0f;
    switch (StrokeStyle) {
    case Strokes::Sides: return {(Between(0, 1) < 0.5f ? -1.0f : 1.0f) * Between(20, 75)};
    case Strokes::Gap: return {NormalRandom(DirectionOfWidestGap(false), ThumbsSpread)};
    case Strokes::Loft: return {0, true};
    case Strokes::LoftGap: return {NormalRandom(DirectionOfWidestGap(true), ThumbsSpread), true};
    case Strokes::LegLoft: return {30 * leg, true};
    case Strokes::Mixed: {
        const Stroke stroke = ChooseStrokeBySituation();
        return {NormalRandom(stroke.Direction, ThumbsSpread), stroke.IsLofted};
    }
    default: return {};
    }
}
void SimulatedPlayer::Bat() {
    const auto hub = CGameModuleHandler::Instance();
    const auto ball = hub->BallModuleHandler()->Ball();
    if (!ball || !CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile)) {
        HasPlayedStrokeThisBall = false;
        NextTimingError = NormalRandom(0, TimingStandardDeviation);
        return;
    }
    const float z = ball->Object().Position().z;
    if (HasPlayedStrokeThisBall || z < -8) return;
    const float now = hub->GetBallPointInTrajectoryForZ(z).m_time,
                best = hub->GetBallPointInTrajectoryForZ(CHitRegionInUse::Instance().m_RegionPerfect.Middle()).m_time;
    if (now + SimulatedFrameTimer::SecondsSinceSimulatedFrame < best + NextTimingError - 1.0f / 120) return;
    HasPlayedStrokeThisBall = true;
    const Stroke stroke = ChooseStroke();
    const Vec3 way = DirectionAtAngle(stroke.Direction);
    const auto page = BareMatch::FindOpenPage(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
    page->JoystickDirection = CCameraSetting::m_SwitchInGameCamera ? Vec2(way.x, way.z) : Vec2(-way.x, -way.z);
    stroke.IsLofted ? page->OnLoftButtonClicked() : page->OnStrokeButtonClicked();
}
// Calls runs as a user would: judges by the ball's path and the nearest fielder whether there is enough time.
void SimulatedPlayer::CallRuns() {
    const auto hub = CGameModuleHandler::Instance();
    if (!S::m_bBallHit || !S::m_canBatsmenRun || !S::IsPlayerBatting || !hub->GetNonStriker()) {
        FramesSinceHit = RunsCalled = 0;
        return;
    }
    const auto decision = hub->GetFieldingAIData();
    if (++FramesSinceHit < 30 || FramesSinceHit % 6 || !decision) return;
    const auto batting = hub->BatsmanModuleHandler();
    if (RunsCalled > batting->m_ProvisionalRuns) return; // the last called run is not completed yet
    batting->CalculateRunningBetweenWicketsTime();
    constexpr float Throw = 2.1f, Caution = 0.5f;
    const float left = decision->CollisionTime + Throw - static_cast<float>(FramesSinceHit) / 60;
    const bool isBoundary = decision->IsFour || decision->IsSix;
    if (isBoundary ? RunsCalled > 0 : left < std::max(batting->m_SingleRunTime, 0.5f) + NormalRandom(Caution, 0.3f)) return;
    ++RunsCalled;
    hub->BatsmenRunningModuleHandler()->RegisterInput(BatsmenInputEnum::Run);
}
// Sets the field in the same way as the page on which users edit it.
void SimulatedPlayer::SetField() const {
    constexpr std::array<float, 7> Ring{-72, -45, 45, 68, 20, -20, 90};
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    auto& setting = *fielding->m_fieldSetting;
    const bool isPowerPlay = CGameModuleHandler::Instance()->IsPowerPlayOn();
    CFieldingPreset own = setting.GetPresetForFieldSetID(fielding->m_ifieldsetID);
    auto& men = own.m_FieldersPosition;
    const size_t count = men.size();
    men.clear();
    const auto add = [&](float turn, ERulesOfYards yard) {
        const auto off = [&](const CFielderPosition& place) {
            const Vec3 way = place.m_Position - Vec3(0, 0, 9);
            return Angle(DirectionAtAngle(turn), way) +
                   (yard == ERulesOfYards::Outside30yard ? 0 : 2 * std::abs(glm::length(way) - 26));
        };
        const CFielderPosition* best = nullptr;
        for (const auto& place : setting.m_ListOfFielderPosition)
            if (place.m_Yard == yard && !std::ranges::count(men, place.m_FieldingPresetName) &&
                (!best || off(place) < off(*best)))
                best = &place;
        if (best && men.size() < count) men.push_back(best->m_FieldingPresetName);
    };
    const size_t deep = std::min<size_t>(DeepFielderAngles.size(), isPowerPlay ? 2 : 5);
    for (size_t i = 0; i < deep; ++i) add(DeepFielderAngles[i], ERulesOfYards::Outside30yard);
    for (size_t i = deep; i < DeepFielderAngles.size(); ++i) add(DeepFielderAngles[i], ERulesOfYards::Inside30yards);
    for (const float turn : Ring) add(turn, ERulesOfYards::Inside30yards);
    if (!CRuleSystem().IsFieldAllowed(own, setting, isPowerPlay)) return ADD_FAILURE() << "nobody may set this field", void();
    setting.ReplaceAndInsertWithCustomPreset(fielding->m_ifieldsetID, own);
    S::IsCustomPresetActive = true;
    fielding->SetFielderPosition();
}
void SimulatedPlayer::Bowl() const {
    const auto bowler = CBowlingFSM::Instance()->m_currentState;
    if (!bowler || bowler->m_stateEvent != CBowlingState_EStateEvents::BowlingIdleState) return;
    if (!DeepFielderAngles.empty()) SetField();
    float x = -0.1f, z = 5.2f, turn = 0, pace = 0.8f, release = std::clamp(NormalRandom(95, 6), 50.0f, 100.0f);
    if (BowlingStyle == Balls::Varied) {
        const float kind = Between(0, 1);
        z = kind < 0.5f ? Between(4.6f, 6) : kind < 0.8f ? Between(7.2f, 8.4f) : Between(2, 3.4f);
        x = Between(-0.35f, 0.1f);
        turn = Between(-1, 1);
        pace = Between(0.3f, 1);
    } else if (BowlingStyle == Balls::Bad) {
        z = Between(1, 9.5f);
        x = Between(-0.8f, 0.5f);
        turn = Between(-1, 1);
        pace = Between(0.1f, 1);
        release = Between(20, 90);
    }
    const auto page = BareMatch::FindOpenPage(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
    page->ApproxPitchPosition = {x, 0, z};
    page->DragHorizontal = turn;
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    const float slowest = CBowlingModuleHandler::GetSpeedRange(S::CurrentBowlerType).Min;
    page->mBowlingData->bowlingAttributes.Speed = static_cast<int16_t>(Lerp(slowest, bowling->MaxDeliverySpeed(), pace));
    CBowlingPrecisionMeter::OnPrecisionPointerStop(release, BowlingPrecisionRegion::Perfect);
}
