#include "netmatch/MPUIBattingInputPage.h"

#include "netmatch/PlayerStates.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace tAvmo::CricketGame {
DESCRIBE(MPUIBattingInputPage, m_GroundShotButton, m_LoftShotButton, Arrow, m_StrikerMovement, m_Joystick, m_BatsManIcon,
         m_OneSideDistance3d, m_OneSideDistance2d)
DESCRIBE_ACTIONS(MPUIBattingInputPage, OnClick_Ground, OnClick_Loft, OnClick_MoveLeft, OnClick_MoveRight)
DESCRIBE(MPUIRunningInputPage, m_RunButton, m_CancelRunButton)
DESCRIBE_ACTIONS(MPUIRunningInputPage, OnClick_Run, OnClick_CancelRun)

void MPUIBattingInputPage::Awake() {
    m_Joystick->Dragged.Add(Ref<Behaviour>(this), [this](Vec2 direction) { OnJoystickDrag(direction); });
}
void MPUIBattingInputPage::Init() {
    IsBallReleased = IsShotInputEnabled = false;
    ShowControls(true);
    SetShotInputEnabled(false);
}
void MPUIBattingInputPage::ShowControls(bool areShown) {
    m_GroundShotButton->Object().SetActive(areShown);
    m_LoftShotButton->Object().SetActive(areShown);
    m_Joystick->Object().SetActive(areShown);
    m_StrikerMovement->SetActive(areShown);
    Arrow->SetActive(areShown);
}

// A shot is possible once the ball has left the bowler's hand and the match accepts a shot.
void MPUIBattingInputPage::EnableInput() {
    IsBallReleased = true;
    SetShotInputEnabled(IsShotInputEnabled);
}
void MPUIBattingInputPage::SetShotInputEnabled(bool isEnabled) {
    IsShotInputEnabled = isEnabled;
    for (const auto& button : {m_GroundShotButton, m_LoftShotButton}) button->IsUsable = IsShotInputEnabled && IsBallReleased;
}
void MPUIBattingInputPage::PlayShot(bool isGroundShot) {
    ShowControls(false);
    // For a left-handed striker, the match mirrors the direction of the shot. It is mirrored here, too, so that the ball flies
    // where the arrow points.
    const auto striker = Striker();
    const bool isLeftHanded = striker && striker->PlayerData.BattingHand == Data::PlayerHand::Left;
    if (OnShot) OnShot(isGroundShot, isLeftHanded ? 1 - shotAngle : shotAngle);
}
void MPUIBattingInputPage::StepSideways(int direction) {
    const auto striker = Striker();
    const float step = Entities::States::StrikerAlertState::MoveByMeters * static_cast<float>(direction);
    // the striker must stay within this distance from the middle of the pitch
    if (striker && std::abs(striker->Position().x + step) > m_OneSideDistance3d) return;
    if (OnMoveSideways) OnMoveSideways(direction);
}

void MPUIBattingInputPage::OnJoystickDrag(Vec2 direction) { shotAngle = TurnAimArrow(direction, *Arrow).value_or(shotAngle); }
std::optional<float> MPUIBattingInputPage::TurnAimArrow(Vec2 direction, SceneObject& arrow) {
    if (glm::length(direction) < 0.1f) return std::nullopt;
    const float degrees = glm::degrees(std::atan2(direction.y, direction.x)); // counter-clockwise from the right
    arrow.SetLocalRotation(FromEuler({0, 0, degrees}));
    const float turn = std::fmod(270 - degrees + 360, 360.0f) / 360;
    return turn > 0 ? turn : 1;
}

Ref<Entities::PlayerEntity> MPUIBattingInputPage::Striker() const {
    for (const auto& player : FindAllInScenes<Entities::PlayerEntity>(Search::Active))
        if (player->m_Bats && player->Position().z > 0) return player;
    return {};
}
void MPUIBattingInputPage::Update() {
    if (const auto striker = Striker())
        m_BatsManIcon->Place.x = striker->Position().x * m_OneSideDistance2d / m_OneSideDistance3d;
}

void MPUIRunningInputPage::ShowButtons(bool mayRun, bool mayTurnBack) {
    for (const auto& [button, isShown] : {std::pair(m_RunButton, mayRun), std::pair(m_CancelRunButton, mayTurnBack)}) {
        button->Object().SetActive(isShown);
        button->IsUsable = isShown;
    }
}
void MPUIRunningInputPage::OnClick_Run() {
    ShowButtons(false, true);
    if (OnRun) OnRun();
}
void MPUIRunningInputPage::OnClick_CancelRun() {
    ShowButtons(true, false);
    if (OnCancelRun) OnCancelRun();
}
} // namespace tAvmo::CricketGame
