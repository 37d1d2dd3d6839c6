#include "bowling/BowlingAssist.h"
#include "batting/CBatsman.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingSimulation.h"
#include "data/CQBModelPlayer.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"

namespace {
constexpr float Wicket = 10;
// The striker can reach a ball that passes the wicket between these two x (metres, for a right-handed striker).
constexpr float LegStumpX = 0.1f, OffSideReachX = -0.85f;
constexpr float MaxSpinCorrectionDegrees = 8; // in degrees; a ball's turn is changed by this much at most
float AngleFromHandToLanding(Vec3 landing, CBowlingData_EBowlingSide side) {
    const auto bowler = CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler();
    if (!bowler || !bowler->QBPlayer()) return 0;
    const Vec3 hand = BallPositionForMultiplayer::GetBowlDetachPostion(side, bowler->QBPlayer()->BowlingStyle());
    return std::atan2(landing.x - hand.x, landing.z - hand.z);
}
} // namespace

float BowlingAssist::BallXAtWicket(Vec3 landing, CBowlingData_EBowlingSide side, float turn) {
    return landing.x + std::tan(AngleFromHandToLanding(landing, side) + glm::radians(turn)) * std::max(Wicket - landing.z, 0.0f);
}
float BowlingAssist::TurnCorrectedTowardsWicket(Vec3 landing, CBowlingData_EBowlingSide side, float turn, float release) {
    const auto drills = CCareerModeManager::InstanceIfInNets();
    // a swing drill counts how far the user swings the ball, so the turn must not be corrected
    if (drills && drills->IsSwingDrill()) return turn;
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const bool isLeftHanded = striker && striker->IsLeftHanded();
    const float least = isLeftHanded ? -LegStumpX : OffSideReachX, most = isLeftHanded ? -OffSideReachX : LegStumpX;
    // Metres beside leg stump: a ball that lands farther out is not corrected, because the user means to bowl there.
    constexpr float besideLeg = 0.25f;
    if (landing.x < least - (isLeftHanded ? besideLeg : 0) || landing.x > most + (isLeftHanded ? 0 : besideLeg)) return turn;
    const float passes = BallXAtWicket(landing, side, turn), wanted = std::clamp(passes, least, most);
    if (passes == wanted || landing.z > Wicket - 0.5f) return turn;
    const float straight =
        glm::degrees(std::atan((wanted - landing.x) / (Wicket - landing.z)) - AngleFromHandToLanding(landing, side));
    return turn + std::clamp(straight - turn, -MaxSpinCorrectionDegrees, MaxSpinCorrectionDegrees) * release;
}
