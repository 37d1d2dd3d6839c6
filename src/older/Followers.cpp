/*
 * Turns one object towards the current camera, and keeps another at a player's x and z.
 */
#include "older/Followers.h"
#include "officials/CCameraFSM.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

void BallRingLookAtCamera::LateUpdate() {
    const auto camera = CCameraFSM::Instance ? CCameraFSM::Instance->CameraRef : Ref<Camera>();
    if (camera) Object().SetRotation(LookRotation(camera->Object().Position() - Object().Position()));
}
void FollowPlayer::LateUpdate() {
    if (!parentObj) return;
    const Vec3 place = parentObj->Position();
    // `height` replaces the player's y, so the object does not rise when the player does.
    Object().SetPosition({place.x, height, place.z});
}

DESCRIBE(BallRingLookAtCamera)
DESCRIBE(FollowPlayer, height, parentObj)
