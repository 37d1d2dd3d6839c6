#include "batting/StrikerCreaseMovementUI.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"

void StrikerCreaseMovementUI::OnMove(const Touch& touch) {
    _swipeMagnitude = (touch.Pixel.x - _prevPosX) * Time::Delta() * Device::DotsPerInch();
    ProcessInput();
    _prevPosX = touch.Pixel.x;
}
void StrikerCreaseMovementUI::Send(bool isMoving) const {
    if (!MoveControlPath.empty()) SetControl(MoveControlPath, isMoving ? 1.0f : 0.0f);
}

DESCRIBE(StrikerMoveLeftAtCrease, minThreshold, MoveControlPath)
DESCRIBE(StrikerMoveRightAtCrease, minThreshold, MoveControlPath)
