#include "bowling/CBallVisuals.h"
#include "bowling/BallSight.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/ModeInfo.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

void CBallShadow::OnStart() {
    CObjectBehaviour::OnStart();
    DisableShadow();
}
void CBallShadow::Show(bool isSeen) {
    updatePosition = isSeen;
    if (const auto renderer = Object().Get<Renderer>()) renderer->SetEnabled(isSeen);
}
void CBallShadow::FollowBall() {
    if (!updatePosition || !BallTransform) return;
    UpdateSizeOfShadow();
    UpdatePositionOfShadow();
}
void CBallShadow::EnableShadow() {
    Show(true);
    FollowBall();
}
void CBallShadow::DisableShadow() { Show(false); }
void CBallShadow::OnLateGameUpdate(float a_fDeltaTime) {
    CObjectBehaviour::OnLateGameUpdate(a_fDeltaTime);
    FollowBall();
}
void CBallShadow::UpdateSizeOfShadow() {
    const float size =
        std::max(CUtilities::NormaliseInRange(BallTransform->Position().y, MinHeightToTest, MaxHeightToTest, MinSize, MaxSize),
                 1.4f * BallSight::DrawnBallWidth());
    Object().SetLocalScale({size, Object().LocalScale().y, size});
}
void CBallShadow::UpdatePositionOfShadow() {
    const Vec3 ball = BallTransform->Position();
    Object().SetPosition({ball.x, 0, ball.z});
}

void CBallTextureUpdater::Awake() {
    const bool isTest = CurrentMode().IsTestMatch;
    if (const auto renderer = Object().Get<Renderer>()) renderer->Materials = {isTest ? redBallMaterial : whiteBallMaterial};
}

DESCRIBE(CBallShadow, updatePosition, MaxSize, MinSize, MaxHeightToTest, MinHeightToTest)
DESCRIBE(CBallTextureUpdater, whiteBallMaterial, redBallMaterial)
