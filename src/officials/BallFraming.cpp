#include "officials/BallFraming.h"
#include "data/CGameSettings_Delivery.h"
#include "fielding/CFielder.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "modes/BattingDrills.h"

namespace {
// Fields of view in degrees. The picture is widened up to the first one to include a fielder and the rope, but up to the second
// one to include the ball and the ground below it.
constexpr float MaxFieldOfViewWithFielder = 27, WidestFieldOfView = 48, AspectRatio = 1.7f;
} // namespace

BallFraming BallFraming::Compute(Vec3 eye, Vec3 ball, float narrowest, bool withRope) {
    const Vec3 below = VectorUtils::OnGround(ball);
    const float heading = std::atan2(below.x - eye.x, below.z - eye.z);
    // Returns the angles from the camera's direction to this position, in degrees to the right and up.
    const auto seen = [&](Vec3 place) {
        const Vec3 way = place - eye;
        return Vec2(glm::degrees(std::remainder(std::atan2(way.x, way.z) - heading, glm::two_pi<float>())),
                    glm::degrees(std::atan2(way.y, glm::length(Vec2(way.x, way.z)))));
    };
    const Vec2 mark = seen(ball);
    Vec2 low = glm::min(mark, seen(below)), high = glm::max(mark, seen(below));
    const auto lensFor = [](Vec2 from, Vec2 to) { return 1.4f * std::max(to.y - from.y, (to.x - from.x) / AspectRatio) + 3; };
    const auto take = [&](Vec3 place) {
        const Vec2 at = seen(place), from = glm::min(low, at), to = glm::max(high, at);
        if (lensFor(from, to) > MaxFieldOfViewWithFielder) return;
        low = from;
        high = to;
    };
    if (CurrentMode().IsPractice)
        for (const auto& board : FindAllInScenes<CHitObject>()) take(board->Object().Position() + Vec3(0, 3.4f, 0));
    Ref<CFielder> nearest;
    const auto distance = [&](const Ref<CFielder>& who) { return glm::distance(who->Object().Position(), below); };
    for (const auto& fielder : CGameModuleHandler::Instance()->GetFieldersList())
        if (fielder && (!nearest || distance(fielder) < distance(nearest))) nearest = fielder;
    if (nearest) take(nearest->Object().Position() + Vec3(0, 1.8f, 0));
    const float away = glm::length(below);
    if (withRope && away > 1 && away > 0.6f * CGameSettings::m_BoundaryCheck)
        take(below * (CGameSettings::m_BoundaryCheck / away));
    const float lens = std::clamp(lensFor(low, high), narrowest, WidestFieldOfView);
    Vec2 aim = (low + high) / 2.0f;
    aim.y = std::max(aim.y, mark.y - 0.38f * lens); // keeps the ball in the picture even if it flies high
    const float turn = heading + glm::radians(aim.x), up = glm::radians(aim.y);
    return {eye + 50.0f * Vec3(std::sin(turn) * std::cos(up), std::sin(up), std::cos(turn) * std::cos(up)), lens};
}
