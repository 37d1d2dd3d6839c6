#include "bowling/ClosePass.h"
#include "batting/CBatsman.h"
#include "bowling/BallSight.h"
#include "platform/core/StepInterpolation.h"
#include "platform/core/Time.h"

static constexpr float BallRadius = BallSight::RealBallWidth / 2;

void ClosePass::TurnBatAside(const CBatsman& striker, Vec3 ball) {
    constexpr float ahead = 0.06f, back = 0.15f, most = 0.35f; // seconds to turn the bat aside and back; radians
    constexpr float shoulder = -0.1f, toe = -0.69f;            // the blade's ends, in metres from the hands
    // the four sides of the blade, and how far they are from the line through the handle
    static constexpr std::array<std::pair<Vec3, float>, 4> sides{
        {{{1, 0, 0}, 0.054f}, {{-1, 0, 0}, 0.054f}, {{0, 0, 1}, 0.016f}, {{0, 0, -1}, 0.043f}}};
    const auto bat = striker.m_BatBoneTip ? striker.m_BatBoneTip->Parent() : Ref<SceneObject>();
    const float step = static_cast<float>(Time::Now() - std::exchange(LastFrameTime, Time::Now()));
    if (!bat || step <= 0) return;
    const Vec3 now = glm::conjugate(bat->Rotation()) * (ball - bat->Position()), last = std::exchange(LastBall, now);
    const Vec3 speed = (now - last) / step, before = std::exchange(LastSpeed, speed);
    if (step > 0.1f) { // the first frame of this delivery
        Angle = 0;
        return;
    }
    const Vec3 acceleration = (speed - before) / step; // the bat swings in a curve
    const float secondsPerCentimetre = 0.01f / std::max(glm::length(speed), 1.0f);
    constexpr float through = 0.02f; // seconds for which a contact that has just come in sight is followed, to its end

    std::array<float, 4> angles{}; // by which the bat must be turned if the ball is to pass on this side
    std::optional<float> contact;  // seconds until the ball would touch the blade
    for (float time = -step; time < ahead + through; time += secondsPerCentimetre) {
        const Vec3 there = now + speed * time + acceleration * (time > 0 ? time * (time + step) / 2 : 0);
        std::array<float, 4> depths;
        for (size_t i = 0; i < sides.size(); ++i) depths[i] = sides[i].second + BallRadius - glm::dot(there, sides[i].first);
        if (there.y > shoulder || there.y < toe - BallRadius || std::ranges::min(depths) <= 0) continue;
        if (!contact) contact = std::max(time, 0.0f);
        for (size_t i = 0; i < sides.size(); ++i) angles[i] = std::max(angles[i], depths[i] / -there.y);
    }
    if (contact.value_or(ahead) >= ahead) {
        Angle = std::max(0.0f, Angle - most * step / back);
    } else {
        if (Angle < 0.05f) Side = static_cast<size_t>(std::ranges::min_element(angles) - angles.begin());
        Angle = std::max(Angle, std::min(angles[Side], most) * SmoothStep(1, 0, *contact / ahead));
    }
    if (Angle > 0) TurnDrawnObject(*bat, glm::angleAxis(Angle, glm::cross(Vec3(0, 1, 0), sides[Side].first)));
}
