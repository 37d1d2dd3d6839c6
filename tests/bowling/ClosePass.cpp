#include "bowling/ClosePass.h"
#include "GameTest.h"
#include "batting/CBatsman.h"
#include "platform/assets/Assets.h"
#include "platform/core/StepInterpolation.h"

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
