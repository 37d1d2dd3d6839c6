#include "bowling/ClosePass.h"
#include "GameTest.h"
#include "batting/CBatsman.h"
#include "platform/assets/Assets.h"
#include "platform/core/StepInterpolation.h"
#include "platform/physics/Physics.h"

class ClosePasses : public GameTest {
protected:
    Ref<CBatsman> Striker;
    void SetUp() override {
        GameTest::SetUp();
        Striker = Instantiate(*Load<SceneObject>("MainCharacters/batsman_generic"))->Get<CBatsman>();
        AdvanceFrames(1);
    }
};

TEST_F(ClosePasses, TheBatGivesWayToABallThatItMisses) {
    const auto bat = SceneObject::Create("bat"), tip = SceneObject::Create("tip", bat.Get());
    tip->SetLocalPosition({0, -0.69f, 0});
    Striker->m_BatBoneTip = tip;
    for (const auto& [side, height] : {std::pair(0.0f, 0.5f), {0.04f, 0.35f}, {-0.05f, 0.6f}}) {
        bat->SetPosition({0, 1, 0});
        AdvanceTime(0.2f);
        ClosePass pass;
        std::optional<Vec3> before; // the ball, relative to the drawn bat
        for (float z = -3; z < 3; z += 0.45f) {
            AdvanceFrames(1);
            const Vec3 ball(side, 1 - height, z);
            pass.TurnBatAside(*Striker, ball);
            const ScopedInterpolation asDrawn;
            const Vec3 now = glm::conjugate(bat->Rotation()) * (ball - bat->Position());
            for (float share = 0; before && share < 1; share += 0.01f) {
                const Vec3 there = Lerp(*before, now, share);
                EXPECT_FALSE(std::abs(there.x) < 0.054f && std::abs(there.z) < 0.015f) << "through the blade at " << there.x;
            }
            before = now;
        }
        EXPECT_TRUE(IsSameRotation(bat->Rotation(), Quat(1, 0, 0, 0))) << "only what is drawn gives way";
    }
}

TEST_F(ClosePasses, AStruckBallIsDrawnAroundTheStriker) {
    const Vec3 hips = Striker->m_Box1->Object().Position(), chest = Striker->m_Box2->Object().Position();
    const auto pathAt = [&](float away) {
        return [=](float seconds) { return Lerp(hips, chest, 0.5f) + Vec3(away, 0, -1.5f + 25 * seconds); };
    };
    for (float seconds = 0; seconds < 0.4f; seconds += 0.002f) {
        const auto path = pathAt(0.05f);
        const Vec3 aside = ClosePass::AroundStriker(*Striker, seconds, path), place = path(seconds) + aside;
        EXPECT_GT(glm::length(Vec2(place.x - hips.x, place.z - hips.z)), 0.13f) << "in his body after " << seconds;
        EXPECT_LT(glm::length(aside), 0.25f);
        if (seconds == 0 || seconds > 0.35f) EXPECT_EQ(aside, Vec3(0)) << "it leaves the bat, and returns to its path";
        EXPECT_EQ(ClosePass::AroundStriker(*Striker, seconds, pathAt(1)), Vec3(0)) << "nothing is in its way";
    }
}
