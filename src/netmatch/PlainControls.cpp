#include "netmatch/PlainControls.h"

#include "netmatch/MPUIBattingInputPage.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace tAvmo::CricketGame {
DESCRIBE(BattingControls, m_ShotAngleSlider, m_GroundShotButton, m_LoftShotButton, m_RunButton, m_CancelRunButton)
DESCRIBE(BowlingControls, m_DistanceSlider, m_HorizontalSlider, m_PrecisionSlider, m_DragOffsetSlider, m_DragSpeedSlider)

void BattingControls::SetShotInputEnabled(bool isEnabled) {
    m_GroundShotButton->IsUsable = m_LoftShotButton->IsUsable = isEnabled;
}
void BattingControls::SetRunInputEnabled(bool isEnabled) { m_RunButton->IsUsable = isEnabled; }

GameLogic::BowlerInput BowlingControls::CurrentInput() const {
    return {{m_HorizontalSlider->Value(), m_DistanceSlider->Value()},
            0.25f,
            m_DragSpeedSlider->Value(),
            m_DragOffsetSlider->Value(),
            static_cast<uint16_t>(m_PrecisionSlider->Value()),
            GameLogic::BowlingPrecisionRegion::Cancel}; // these controls have no precision meter, which would set the region
}

namespace Match::Batting {
DESCRIBE(BattingInputView)
DESCRIBE_ACTIONS(BattingInputView, OnClick_Loft, OnClick_Ground, OnClick_Run, OnClick_CancelRun, OnClick_MoveLeft,
                 OnClick_MoveRight)

void BattingInputView::PlayShot(bool isGroundShot) {
    if (OnShot) OnShot(isGroundShot, m_ShotAngleSlider->Value());
}
void BattingInputView::RequestSidewaysMove(int direction) {
    if (OnMoveSideways) OnMoveSideways(direction);
}
void BattingInputView::OnClick_Run() {
    if (OnRun) OnRun();
}
void BattingInputView::OnClick_CancelRun() {
    if (OnCancelRun) OnCancelRun();
}
} // namespace Match::Batting

namespace Match::Bowling {
DESCRIBE(BowlingInputView)
DESCRIBE_ACTIONS(BowlingInputView, OnClick_DoBowling)

void BowlingInputView::OnClick_DoBowling() {
    if (OnDoBowling) OnDoBowling(CurrentInput());
}
} // namespace Match::Bowling

namespace GameUI {
DESCRIBE(UIBattingInput, m_Joystick, Arrow)
DESCRIBE_ACTIONS(UIBattingInput, OnLoftShot, OnGroundShot, OnRun, OnCancelRun, OnMoveLeft, OnMoveRight)
DESCRIBE(UIBowlingInput)
DESCRIBE_ACTIONS(UIBowlingInput, OnExecuteBowling)

namespace {
template <class S> void FireSignal(const S& signal) { ProjectInstaller::Get().Signals->Fire(signal); }
} // namespace

void UIBattingInput::Start() {
    if (m_Joystick) m_Joystick->Dragged.Add(Ref<Behaviour>(this), [this](Vec2 direction) { OnJoystickDrag(direction); });
    m_ShotAngleSlider->Changed.Add(Ref<Behaviour>(this), [this](float) { OnInputUpdated(); });
    OnInputUpdated();
}
void UIBattingInput::OnInputUpdated() { FireSignal(StrikerInputUpdatedSignal{m_ShotAngleSlider->Value()}); }
void UIBattingInput::PlayShot(bool isGroundShot) { FireSignal(StrikerInputSignal{isGroundShot, m_ShotAngleSlider->Value()}); }
void UIBattingInput::OnRun() { FireSignal(BatsmanRunInputSignal{}); }
void UIBattingInput::OnCancelRun() { FireSignal(BatsmanRunCancelInputSignal{}); }
void UIBattingInput::OnMoveLeft() { FireSignal(StrikerMoveLeftSignal{}); }
void UIBattingInput::OnMoveRight() { FireSignal(StrikerMoveRightSignal{}); }
void UIBattingInput::OnJoystickDrag(Vec2 direction) {
    if (const auto turn = MPUIBattingInputPage::TurnAimArrow(direction, *Arrow)) m_ShotAngleSlider->Set(*turn);
}

void UIBowlingInput::Start() {
    for (const auto& slider : {m_DistanceSlider, m_HorizontalSlider, m_PrecisionSlider, m_DragOffsetSlider, m_DragSpeedSlider})
        slider->Changed.Add(Ref<Behaviour>(this), [this](float) { OnInputUpdated(); });
    OnInputUpdated();
}
void UIBowlingInput::OnInputUpdated() { FireSignal(BowlerInputUpdatedSignal{CurrentInput()}); }
void UIBowlingInput::OnExecuteBowling() { FireSignal(BowlerInputFinishedSignal{CurrentInput()}); }
} // namespace GameUI
} // namespace tAvmo::CricketGame
