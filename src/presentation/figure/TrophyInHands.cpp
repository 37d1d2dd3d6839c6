#include "presentation/figure/TrophyInHands.h"

void TrophyInHands::Attach(Ref<SceneObject> cup, SceneObject& holder) {
    Cup = cup;
    Left = holder.Find("LeftPalm");
    Right = holder.Find("RightPalm");
}
void TrophyInHands::FollowHands() const {
    constexpr Vec3 stem(0, 0.14f, 0); // where the hands hold the trophy, measured from its foot
    if (IsHeld()) Cup->SetPosition((Left->Position() + Right->Position()) * 0.5f - stem);
}
