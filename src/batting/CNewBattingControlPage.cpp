#include "batting/CNewBattingControlPage.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingControlState.h"
#include "batting/CBattingPrecisionMeter.h"
#include "batting/FixedJoystickBatting.h"
#include "bowling/BowlingPhases.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingStates.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "devtools/CDebugHUD.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/GameplayManager.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/TrainingData.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/SoundEnums.h"
#include <fmt/format.h>

using MatchPages::Show;
using BallStateId = CBallState_StateEvents;

namespace {
void Enable(const Ref<Button>& button, bool isUsable) {
    if (button) button->IsUsable = isUsable;
}
bool HasDPadControls() { return CGameSettings::BattingControlType == BattingControlType::D_Pad; }
Ref<CBallModuleHandler> Balls() { return CGameModuleHandler::Instance()->BallModuleHandler(); }
} // namespace

void CNewBattingControlPage::Awake() {
    VQ_UIPage::Awake();
    if (m_DragArea) {
        m_DragArea->Pressed.Add(this, [this](const Touch& touch) { OnPointerDown(touch); });
        m_DragArea->Dragged.Add(this, [this](const Touch& touch) { OnPointerDrag(touch); });
    }
    if (m_Joystick) m_Joystick->Dragged.Add(this, [this](Vec2 direction) { OnJoystickDrag(direction); });
    if (m_riskFeedbackkObj) RiskNoticePosition = m_riskFeedbackkObj->Place;
}
// the ball's state while it flies down the pitch
static Ref<CBallState> DeliveredBallState() {
    return CBallFSM::Instance() ? CBallFSM::Instance()->GetStateByTransitionEvent(BallStateId::BowlingProjectile)
                                : Ref<CBallState>();
}
void CNewBattingControlPage::OnEnable() {
    if (const auto bowled = DeliveredBallState())
        BallBowledSubscription = bowled->OnStateEnter.Add(this, [this](BallStateId) { OnBowlingProjectileStateEnter(); });
    const auto hub = CGameModuleHandler::Instance();
    if (HasDPadControls() && hub && hub->BallModuleHandler() && Balls()->IsBallInBowlingState()) OnBowlingProjectileStateEnter();
}
void CNewBattingControlPage::OnDisable() {
    if (const auto bowled = DeliveredBallState(); BallBowledSubscription && bowled)
        bowled->OnStateEnter.Remove(BallBowledSubscription);
    BallBowledSubscription = 0;
}
CBattingControlState* CNewBattingControlPage::ControlState() {
    if (!BattingControlState && CInGameFSM::InGameFSM())
        BattingControlState = CInGameFSM::InGameFSM()->GetCurrentState<CBattingControlState>();
    return BattingControlState.Get();
}

void CNewBattingControlPage::Init() {
    VQ_UIPage::Init();
    const auto hub = CGameModuleHandler::Instance();
    UpdateAssistToggle();
    m_UserClickOnArrow = false;
    Show(m_slider, CGameSettings::m_EnableSliderForDebugging);
    m_FielderTransformList = hub->getFieldersTransform();
    m_BallTransform = Balls() && Balls()->Ball() ? Ref<SceneObject>(&Balls()->Ball()->Object()) : Ref<SceneObject>();
    Enable(m_StrokeButton, false);
    Enable(m_LoftButton, !HasDPadControls());
    if (!m_BattingPrecisionMeterPage)
        m_BattingPrecisionMeterPage =
            VQ_UIManager::Instance()->GetPage<CBattingPrecisionMeter>(EUIPageId::BATTING_PRECISION_TIMER_PAGE);
    const auto career = CCareerModeManager::Instance;
    ShowStrokeButtons(career ? static_cast<ShotType>(career->currentShotType) : ShotType::None);
    m_CameraDirection = CCameraSetting::m_SwitchInGameCamera ? 1 : -1;
    if (std::exchange(WasMapSeenFromBowlersEnd, CCameraSetting::m_SwitchInGameCamera) != WasMapSeenFromBowlersEnd)
        // The map has been turned round with the camera. The arrow turns too, so that it keeps its direction on the ground.
        JoystickDirection = -JoystickDirection;
    CGameSettings::m_isFieldingPresetsSetOnUI = false;
    m_GroundRadius = CGameSettings::m_BoundaryCheck;
    if (Ground) m_MiniMapRadius = Ground->Extent().x / 2;
    // The label BOWLER stands beside the map, because on the map it would hide fielders' markers.
    if (m_StraightOn)
        m_StraightOn->Place.y = -(m_MiniMapRadius + m_StraightOn->Size.y / 2) * static_cast<float>(m_CameraDirection);
    BattingControlState = {};
    ControlState();
    Show(m_Joystick, true);
    Show(m_TapToContinueButton, !CGameSettings::m_userPlayedTutorial);
    Show(TapToContinueText, !CGameSettings::m_userPlayedTutorial);
    Show(m_NormalLoftImage, false);
    Show(m_PressLoftImage, false);
    if (HasDPadControls()) CGameSettings::loftOn = false; // a loft that was chosen for a swipe outlasts a pause
    if (CBowlingControlState::IsResumingPausedDelivery()) MarkUserReady();
    SwipeStartByFinger.clear();

    EnableSwipeMovementControl(true);
    Show(Arrow, HasDPadControls());
    Show(m_SwipeHint, !HasDPadControls());
    Show(HitBtn, HasDPadControls());
    Show(m_Joystick, HasDPadControls());
    ShowArrowControls(HasDPadControls());
    if (HasDPadControls() && m_Joystick) {
        m_Joystick->SetBackground(Ground);
        m_Joystick->ResetHandle(JoystickDirection);
        const float turn = glm::degrees(std::atan2(JoystickDirection.y, JoystickDirection.x));
        // turns the arrow here, because `OnJoystickDrag` ignores a joystick that is not active yet
        if (Arrow) Arrow->SetLocalRotation(FromEuler({0, 0, turn}));
    }
    if (swipeDone) SetControlsVisibility(false); // a pause after the stroke must not bring the controls back
    if (CDebugSettings::IsOn(&CDebugSettings::isEnable)) VQ_UIManager::Instance()->ShowPage(EUIPageId::DEBUG_PAGE);
    if (m_StrokeButton) m_StrokeButton->IsSelected = false;
    UpdateMapMarkers();
    if (CGameFSM::S_FSM->IsMultiplayerGame()) VQ_UIManager::Instance()->ShowPage(EUIPageId::MP_WAITING_FOR_BOWLER_TEXT);
    if (!CGameSettings::m_userPlayedTutorial) BeginLesson();
}
void CNewBattingControlPage::DeInit() {
    VQ_UIPage::DeInit();
    if (Object().IsActiveInScene()) Invoke(&CNewBattingControlPage::HideDebugPage, 1);
}
void CNewBattingControlPage::HideDebugPage() { VQ_UIManager::Instance()->HidePage(EUIPageId::DEBUG_PAGE); }

// True while the ball is on its way or with a fielder. If the bowler is waiting, a ball with the wicketkeeper is left over from
// the last delivery and does not count.
static bool IsBallInPlay() {
    const auto ball = CBallFSM::Instance();
    if (!ball || !ball->CurrentState() || Balls()->CheckIfBallInBowlersHand()) return false;
    const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
    const bool isBowlerWaiting = bowler && bowler->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState;
    return !isBowlerWaiting || !ball->IsInState(CBallState_StateEvents::WicketKeeperInHandState);
}
// The bowler starts once the user is ready: after a tap, or automatically after a while.
void CNewBattingControlPage::OnTapToContinueClicked() {
    auto& play = *GameplayManager::Instance();
    play.isTutorialHandSwipe = !HasDPadControls();
    play.isTutorialDPad = HasDPadControls();
    if (m_UserClickOnArrow) return;
    MarkUserReady();
    // While the ball is in play, this call would make the fielders leave it and return to their positions.
    if (!IsBallInPlay()) PrepareForNextDelivery();
}
void CNewBattingControlPage::MarkUserReady() {
    if (std::exchange(m_UserClickOnArrow, true)) return;
    Show(m_TapToContinueButton, false);
    Show(TapToContinueText, false);
    Show(m_NormalLoftImage, !CGameSettings::loftOn);
    Show(m_PressLoftImage, CGameSettings::loftOn);
}
void CNewBattingControlPage::OnReadyClicked() {
    OnTapToContinueClicked();
    const auto hub = CGameModuleHandler::Instance();
    const auto bowler = CBowlingFSM::Instance();
    if (!bowler || !bowler->m_currentState || CGameFSM::S_FSM->IsMultiplayerGame()) return;
    hub->CancelInvoke_StartBowling();
    if (bowler->m_currentState->m_stateEvent != CBowlingState_EStateEvents::BowlingRunupState) hub->StartBowling();
    if (const auto runUp = bowler->m_currentState.As<CBowlerBowlingState>()) runUp->SkipWaiting();
}
void CNewBattingControlPage::PrepareForNextDelivery() {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto state = ControlState()) state->OnStartTimer();
    hub->LoadBattingAttributesIfTweaked();
    SetControlsVisibility(true);
    hub->OnBatsmanReadyEvent();
    if (HasDPadControls() && m_Joystick) m_Joystick->ResetHandle(JoystickDirection);
}

Vec3 CNewBattingControlPage::ToFieldDirection(Vec2 direction) const {
    return CCameraSetting::m_SwitchInGameCamera ? Vec3(direction.x, 0, direction.y) : Vec3(-direction.x, 0, -direction.y);
}
void CNewBattingControlPage::OnPointerDown(const Touch& touch) {
    if (!m_UserClickOnArrow && CGameSettings::IsPlayerBatting) OnTapToContinueClicked();
    OnPointerDrag(touch);
}
void CNewBattingControlPage::OnPointerDrag(const Touch& touch) {
    if (!parentCanvas || !m_DragObject) return;
    const Vec2 place = parentCanvas->ScreenToLocal(touch.Pixel);
    m_DragObject->SetLocalPosition(Vec3(place, 0));
    const float angle = glm::degrees(std::atan2(place.y, place.x));
    CGameSettings::m_ShotAngle = angle < 0 ? angle + 360 : angle;
    m_vDirectionalSwipe = Normalised(ToFieldDirection(place));
    if (ArrowParent) ArrowParent->SetLocalRotation(FromEuler({0, 0, CGameSettings::m_ShotAngle}));
}
void CNewBattingControlPage::OnJoystickDrag(Vec2 direction) {
    if (!m_Joystick || !m_Joystick->Object().IsActiveInScene() || glm::length(direction) < 1e-5f) return;
    const float turn = glm::degrees(std::atan2(direction.y, direction.x));
    if (Arrow) Arrow->SetLocalRotation(FromEuler({0, 0, turn}));
    JoystickDirection = direction;
    const float angle = std::abs((turn < 0 ? turn + 360 : turn) - 270);
    CGameSettings::m_BattingAngle = angle > 180 ? 360 - angle : angle;
    CGameSettings::m_IsUserChangedShotDirection = true;
}

bool CNewBattingControlPage::CanStrike() const {
    return Balls() && Balls()->IsBallInBowlingState() &&
           CGameSettings::TimingFeedback != CGameSettings::ETimingFeedback::Missed && !CGameSettings::ReplayMode;
}
// A swipe is the movement of a finger while the ball flies, wherever the finger was put down before. The stroke starts as soon as
// the direction is clear, because waiting until the finger is lifted would nearly always be too late. Touches on buttons and taps
// are no strokes. Each finger is tracked on its own, so that one may rest or hold a button while another swipes.
void CNewBattingControlPage::UpdateSwipe() {
    constexpr float Clear = 70; // layout units that a finger must move for a swipe while it is still down
    // With two fingers on the screen more movement is needed, because a resting thumb slips a little when it is lifted.
    const float least = Pointer::Fingers().size() > 1 ? 35 : 12;
    if (Pointer::WasNonLeftButtonPressed()) SwipeStartByFinger.clear();
    for (const auto& finger : Pointer::Fingers()) {
        if (finger.WasPressed) {
            const auto below = TouchedElementAt(finger.Pixel);
            SwipeStartByFinger.erase(finger.Number);
            if (!below || (!below->InParents<Button>() && !below->InParents<CreaseControl>())) SwipeStartByFinger[finger.Number];
        }
        const auto swipe = SwipeStartByFinger.find(finger.Number);
        if (swipe == SwipeStartByFinger.end() || swipeDone || !CanStrike()) continue;
        if (!swipe->second) swipe->second = finger.Pixel;
        const Vec2 way = finger.Pixel - *swipe->second;
        if (glm::length(way) / Canvas::ScreenScale() < (finger.IsHeld ? Clear : least)) continue;
        m_vDirectionalSwipe = ToFieldDirection(Vec2(Normalised(Vec3(way, 0))));
        // This finger's latency counts for the timing of the stroke, even if another finger has touched the screen since.
        Pointer::Latency = finger.Latency;
        CGameSettings::loftOn ? OnLoftShotSelection() : OnGroundShotSelection();
    }
}
void CNewBattingControlPage::JoystickLogic() {
    if (!CanStrike()) return;
    m_vDirectionalSwipe = ToFieldDirection(JoystickDirection);
    CGameSettings::loftOn ? OnLoftShotSelection() : OnGroundShotSelection();
}
void CNewBattingControlPage::OnLoftPress() {
    if (m_LoftButton && m_LoftButton->IsUsable) Show(m_PressLoftImage, true);
}
void CNewBattingControlPage::OnLoftButtonClicked() {
    CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03);
    if (CGameSettings::m_userPlayedTutorial) Preferences::Set("loftbuttoncounter", Preferences::Get("loftbuttoncounter", 0) + 1);
    if (!m_NormalLoftImage || m_NormalLoftImage->IsActive()) {
        CGameSettings::loftOn = true;
        Show(m_PressLoftImage, true);
        Show(m_NormalLoftImage, false);
    }
    if (HasDPadControls()) JoystickLogic();
}
void CNewBattingControlPage::OnLoftShotSelection() { PlayStroke(false); }
void CNewBattingControlPage::OnGroundShotSelection() { PlayStroke(true); }
void CNewBattingControlPage::PlayStroke(bool isGrounded) {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto coach = hub->GameAssistModuleHandler(); coach && coach->CanAssist())
        coach->ChangeStateTo(CGameAssistState_StateEvents::AssistShotHitState);
    const auto state = ControlState();
    SetControlsVisibility(false);
    if (Balls()->CheckIfBallInBowlersHand()) return;
    swipeDone = true;
    if (!CGameSettings::m_userPlayedTutorial) EndLesson(isGrounded);
    if (state) state->OnStopTimer();
    hub->InitiateBattingInput(isGrounded, m_vDirectionalSwipe);
    Enable(m_StrokeButton, false);
    if (isGrounded || HasDPadControls()) Enable(m_LoftButton, false);
}
void CNewBattingControlPage::EnableStrokeButton() {
    Enable(m_StrokeButton, true);
    Enable(m_LoftButton, false);
}
void CNewBattingControlPage::OnBowlingProjectileStateEnter() {
    if (!CGameSettings::m_userPlayedTutorial) return;
    Enable(m_StrokeButton, true);
    Enable(m_LoftButton, true);
}

void CNewBattingControlPage::ShowStrokeButtons(ShotType allowed) {
    SetGroundButton(allowed != ShotType::Lofted);
    SetLoftButton(allowed != ShotType::Grounded);
}
void CNewBattingControlPage::SetGroundButton(bool isShown) { Show(HitBtn, isShown); }
void CNewBattingControlPage::SetLoftButton(bool isShown) { Show(LoftBtn, isShown); }
void CNewBattingControlPage::SetControlsVisibility(bool isShown) {
    Show(m_ButtonsParents, isShown);
    Show(m_SwipeHint, isShown && !HasDPadControls());
    if (!HasDPadControls()) return;
    Show(m_Joystick, isShown);
    Show(Arrow, isShown);
    ShowArrowControls(isShown);
    EnableSwipeMovementControl(isShown);
}
void CNewBattingControlPage::ShowArrowControls(bool isOn) { Show(MoveBatsmanButtonControls, isOn); }
void CNewBattingControlPage::EnableSwipeMovementControl(bool isOn) { Show(MoveBatsmanSwipeControls, isOn); }
void CNewBattingControlPage::ShowLoftRiskNotification() {
    if (!m_riskFeedbackkObj) return;
    Show(m_riskFeedbackkObj, true);
    const Ref<SceneObject> notice = &m_riskFeedbackkObj->Object();
    const auto slide = [this, notice](Vec2 from, Vec2 to) {
        return TweenValue(notice, from.y, to.y, 1, [rectangle = m_riskFeedbackkObj](float y) { rectangle->Place.y = y; });
    };
    slide({0, 55}, {0, -144});
    slide({0, -144}, {0, 55}).DelayedBy(3);
}

Vec3 CNewBattingControlPage::ToMapPosition(Vec3 place) const {
    const float scale = m_MiniMapRadius / std::max(m_GroundRadius, 1.0f) * static_cast<float>(m_CameraDirection);
    return {place.x * scale, place.z * scale, 0};
}
void CNewBattingControlPage::UpdateMapMarkers() {
    const auto hub = CGameModuleHandler::Instance();
    const auto put = [this](const Ref<SceneObject>& marker, const SceneObject& player) {
        if (const auto spot = marker ? marker->Get<Rectangle>() : Ref<Rectangle>())
            spot->Place = Vec2(ToMapPosition(player.Position()));
    };
    if (const auto striker = hub->GetStriker()) put(Arrow, striker->Object());
    if (m_BallTransform) put(m_BallSprite, *m_BallTransform);
    const auto green = ThemeColour("good");
    const auto putGreen = [&](const Ref<Picture>& marker, const auto& player) {
        if (!marker || !player) return;
        put(&marker->Object(), player->Object());
        marker->Tint = green;
    };
    if (const auto keepers = hub->WicketKeeperModuleHandler()) putGreen(m_Wicketkeeper, keepers->m_WicketKeeperInstance);
    if (const auto bowling = hub->BowlingModuleHandler()) putGreen(m_Bowler, bowling->Bowler());
    if (!CGameSettings::m_isFieldingPresetsSetOnUI) PlaceFielderMarkers();
    PlaceStrikerIcon();
}
void CNewBattingControlPage::PlaceFielderMarkers() {
    MatchPages::PlaceFielderIcons(
        m_FielderSpriteList, m_FielderTransformList, [this](Vec3 place) { return ToMapPosition(place); },
        m_FielderPositionLerpTime, CGameSettings::m_userPlayedTutorial && CGameSettings::m_isFieldingPresetsSetOnUI);
}
void CNewBattingControlPage::PlaceStrikerIcon() {
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    if (!striker) return;
    const bool isTurned = CCameraSetting::m_SwitchInGameCamera;
    const auto icon = isTurned ? m_BatsManIcon : m_BatsManIconForSwitchInGameCamera;
    if (!icon) return;
    const float x = striker->Object().Position().x * m_OneSideDistance2d / m_OneSideDistance3d;
    icon->Place.x = isTurned ? x : -x;
    const bool isLeft =
        striker->m_QBPlayer && striker->m_QBPlayer->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Left;
    icon->Object().SetLocalScale({isLeft == isTurned ? 1 : -1, 1, 1});
}
void CNewBattingControlPage::DisplayFieldSetOnUI() {
    CGameSettings::m_isFieldingPresetsSetOnUI = true;
    m_FielderTransformList = CGameModuleHandler::Instance()->getFieldersTransform();
    PlaceFielderMarkers();
}

void CNewBattingControlPage::Update() {
    const auto hub = CGameModuleHandler::Instance();
    if (!hub || !hub->BallModuleHandler()) return;
    if (!CGameSettings::m_userPlayedTutorial) UpdateLesson();
    if (!HasDPadControls()) UpdateSwipe();
    UpdateMapMarkers();
}
void CNewBattingControlPage::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    ShowDebugTexts();
    if (!CGameSettings::IsPlayerBatting) return;
    auto& automatic = GameplayManager::Instance()->autoTapToContinueOn;
    if (CGameSettings::m_userPlayedTutorial && automatic && (_tapToContCounter += a_fDeltaTime) > 2) {
        _tapToContCounter = 0;
        automatic = false;
        OnTapToContinueClicked();
    }
    const auto running = VQ_UIManager::Instance()->GetPagebyID(EUIPageId::RUNNING_CONTROL_PAGE);
    if (running && running->Object().IsActiveInScene()) {
        ShowArrowControls(false);
        EnableSwipeMovementControl(false);
    }
    const auto& game = *CGameFSM::S_FSM;
    const auto ball = game.GetBallFSMCurrentState();
    const bool mayMove = CGameModuleHandler::Instance()->GetStrikerFSMCurrentState() == CBatsmanState_StateEvents::Alert &&
                         (ball == BallStateId::Idle || ball == BallStateId::InHand);
    Show(strikerMovements, mayMove);
    const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
    const auto runUp = bowler.As<CBowlerBowlingState>();
    Show(m_ReadyButton,
         bowler && CGameSettings::m_userPlayedTutorial && !game.IsMultiplayerGame() && !CGameSettings::ReplayMode &&
             (ball == BallStateId::Idle || ball == BallStateId::InHand) &&
             (runUp ? runUp->IsRunUpWaitingForBatsman() : bowler->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState));
    const bool hasCoach = mayMove && CGameSettings::EnableGameAssist() && CGameSettings::m_userPlayedTutorial;
    Show(m_AssistToggle, hasCoach);
    // the user may have switched the coach on or off on the coach's own page
    if (hasCoach) UpdateAssistToggle();
}
void CNewBattingControlPage::ShowDebugTexts() const {
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const auto panel = UIManager::Instance() ? UIManager::Instance()->GetDebugPage() : Ref<CDebugHUD>();
    if (!striker || !panel || !CDebugSettings::IsOn(&CDebugSettings::isEnable)) return;
    const std::string name = striker->m_QBPlayer ? striker->m_QBPlayer->m_strPlayerName : "";
    panel->SetRightSideLogMessage(fmt::format("Striker Name : {}\nSlider Value : {}\nStriker Power : {}\nNormalized Power : {}",
                                              name, m_slider ? m_slider->Value() : 0, striker->m_Power.NormalizedPowerLoftShot,
                                              striker->m_Power.NormalizedPower));
}
void CNewBattingControlPage::SetSliderValueToBattingPower(float power) {
    if (const auto striker = CGameModuleHandler::Instance()->GetStriker()) striker->m_Power.NormalizedPower = power;
}

void CNewBattingControlPage::UpdateAssistToggle() {
    Show(m_AssistToggleOnState, CGameSettings::shouldAssistGame());
    Show(m_AssistToggleOffState, !CGameSettings::shouldAssistGame());
}
void CNewBattingControlPage::OnToggleBattingAssist() {
    const bool isOn = CGameSettings::shouldAssistGame();
    CGameAssistModuleHandler::LogBattingAssistToggleEvent(
        CGameAssistModuleHandler::AssistAnalytics::AssistAnalytics_Toggle_From_GameScreen, isOn, !isOn);
    CGameSettings::SetShouldAssistGame(!isOn);
    CGameSettings::SetRemindOfGameAssist(false);
    UpdateAssistToggle();
}

DESCRIBE(CNewBattingControlPage, m_PageId, m_TapToContinueButton, TapToContinueText, m_ReadyButton, m_SwipeHint, HitBtn, LoftBtn,
         m_ButtonsParents, m_StrokeButton, m_LoftButton, m_NormalLoftImage, m_PressLoftImage, m_DragArea, m_DragObject,
         ArrowParent, parentCanvas, m_Joystick, Arrow, MoveBatsmanButtonControls, MoveBatsmanSwipeControls, strikerMovements,
         Ground, m_BallSprite, m_FielderSpriteList, m_Bowler, m_Wicketkeeper, m_BatsManIcon, m_BatsManIconForSwitchInGameCamera,
         m_AssistToggle, m_AssistToggleOnState, m_AssistToggleOffState, m_riskFeedbackkObj, m_slider, DummyTutorialArrow,
         m_StraightOn)
DESCRIBE_ACTIONS(CNewBattingControlPage, OnTapToContinueClicked, OnReadyClicked, OnStrokeButtonClicked, OnLoftButtonClicked,
                 OnToggleBattingAssist, ShowLoftRiskNotification, SetSliderValueToBattingPower)
