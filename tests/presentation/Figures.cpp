#include "Play.h"
#include "platform/animation/Animator.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/rendering/Rendering.h"
#include "presentation/figure/Skeleton.h"

class Figures : public Play {};

TEST_F(Figures, stand_as_their_meshes_are_built) {
    const auto figure = Instantiate(*Load<SceneObject>("templates/Figure"));
    for (size_t i = 0; i < BoneCount; ++i) {
        const Bone bone = static_cast<Bone>(i);
        const auto joint = figure->Find(InfoOf(bone).Name);
        ASSERT_TRUE(joint) << InfoOf(bone).Name;
        EXPECT_LT(glm::distance(joint->Position(), PlaceOf(bone)), 0.001f) << joint->Name;
        const bool isGrip = bone == Bone::LeftGrip || bone == Bone::RightGrip;
        EXPECT_TRUE(Same(joint->Rotation(), isGrip ? GripTurn(bone == Bone::RightGrip) : Quat(1, 0, 0, 0))) << joint->Name;
    }
}
