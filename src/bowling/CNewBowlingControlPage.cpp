#include "bowling/CNewBowlingControlPage.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingAssist.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingPitch.h"
#include "bowling/CBowlingPrecisionMeter.h"
#include "bowling/MinipitchBowlingControl.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CCustomFieldingPage.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/Singletons.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchScoreManager.h"

using MatchPages::Show;
namespace S = CGameSettings;
using Bowling = CBowlingState_EStateEvents;

namespace {
bool Uses(BowlingControlType control) { return S::BowlingControlType == control; }
bool IsBowlerInState(std::initializer_list<Bowling> states) {
    const auto machine = CBowlingFSM::Instance();
    const auto now = machine ? machine->m_currentState : Ref<CBowlingState>();
    return now && std::ranges::count(states, now->m_stateEvent);
}
} // namespace

// The page listens to all three controls at once, because only the active one raises events.
void CNewBowlingControlPage::Awake() {
    VQ_UIPage::Awake();
    CBowlingModuleHandler::OnBowlerDataLoaded.Add(this, [this] { OnBowlerDataLoaded(); });
    CBowlingPrecisionMeter::OnPrecisionPointerStop.Add(
        this, [this](float percentage, BowlingPrecisionRegion region) { OnPrecisionPointerStop(percentage, region); });
    CBowlingPitch::OnPitchLoaded.Add(this, [this](Ref<CBowlingPitch> pitch) { BowlingPitch = pitch; });
    CBowlingPitch::OnPitchDragBegin.Add(this, [this](Vec3 place) { OnBowlingLineDrawingBegin(place); });
    const auto end = [this](Vec3 place, Vec3 from, Vec3 to, float speed) { OnBowlingLineDrawingEnd(place, from, to, speed); };
    CBowlingPitch::OnPitchDragEnd.Add(this, end);
    MinipitchBowlingControl::OnMinipitchBowlingInputComplete.Add(this, end);
    CBowlingInput_DPad::OnMeterStart.Add(this, [this] {
        Show(sideChangeObject, false);
        ShowFieldSelection(false);
    });
    CBowlingInput_DPad::OnInputComplete.Add(
        this, [this](Vec3 place, float swing, float speed) { OnDPadInputComplete(place, swing, speed); });
}

void CNewBowlingControlPage::Init() {
    VQ_UIPage::Init();
    const auto hub = CGameModuleHandler::Instance();
    if (!hub) return; // without a match the page is open in the settings, where the user chooses a control
    if (m_slider) m_slider->Object().SetActive(S::m_EnableSliderForDebugging);
    if (!BowlingPitch) BowlingPitch = FindFirstInScenes<CBowlingPitch>();
    OnBowlerDataLoaded();
    DisableLineRenderer();
    switchOffBowlingControls = true;
    S::m_isFieldingPresetsSetOnUI = false;
    Show(leftArrowObj, true);
    Show(rightArrowObj, true);
    ShowFieldSelection(true);
    m_FielderTransformList = hub->getFieldersTransform();
    auto& game = *CGameFSM::S_FSM;
    const auto scores = game.MatchScoreManager;
    if (scores && scores->m_CurrentOverData && scores->m_CurrentOverData->empty())
        game.startDtTime = game.matchTotalTime = DateTime::Utc();
    ShowControls();
    if (CDebugSettings::IsOn(&CDebugSettings::isEnable)) VQ_UIManager::Instance()->ShowPage(EUIPageId::DEBUG_PAGE);
    m_GroundRadius = S::m_BoundaryCheck;
    if (m_MiniPitchGround) m_MiniMapRadius = m_MiniPitchGround->Extent().x / 2;
    UpdateFieldMap();
    if (mBowlingData) ChangeBowlerSide(mBowlingData->bowlingSide);
    if (!S::m_userPlayedTutorial) StartTutorial();
}
void CNewBowlingControlPage::ShowControls() {
    IsPrecisionMeterRunning = false;
    if (_PrecisionMeter) _PrecisionMeter->SetActive(Uses(BowlingControlType::Touch_BowlingPitch));
    if (_DPadBowlingControl) _DPadBowlingControl->SetActive(Uses(BowlingControlType::D_Pad));
    if (_MinipitchBowlingControl) _MinipitchBowlingControl->SetActive(Uses(BowlingControlType::Touch_MiniPitch));
    // on the small pitch no button is needed: the line that the user draws also chooses the side
    Show(sideChangeObject, !Uses(BowlingControlType::Touch_MiniPitch));
    Show(PrecisionMeterButtonObj, false);
    Show(SwipeHint, Uses(BowlingControlType::Touch_BowlingPitch));
    ShowFieldMap(true);
    if (_PrecisionBar) _PrecisionBar->EnablePrecisionBar(false);
    // It marks a delivery that the user had begun to choose before a pause. Now the user begins anew, perhaps with another
    // control.
    if (IsBowlerInState({Bowling::BowlingIdleState})) GameplayManager::Instance()->EnableBowlingMarker(false);
    if (Uses(BowlingControlType::Touch_BowlingPitch) && BowlingPitch) BowlingPitch->GetInput();
    if (Uses(BowlingControlType::Touch_MiniPitch)) StartMiniPitchInput();
}
void CNewBowlingControlPage::ShowFieldMap(bool isShown) {
    if (m_MiniPitchGround) m_MiniPitchGround->Object().SetActive(isShown);
}
void CNewBowlingControlPage::StartMiniPitchInput() {
    if (!_MinipitchBowlingControl) return;
    _MinipitchBowlingControl->GetInput();
    if (!IsBowlerInState({Bowling::BowlingIdleState, Bowling::BowlerCutSceneState})) _MinipitchBowlingControl->DisableInput();
}
void CNewBowlingControlPage::DeInit() {
    VQ_UIPage::DeInit();
    if (m_IsAFKTimerShowing) OnPrecisionMeterClicked();
    IsLineRendererUpdating = false;
    DisableLineRenderer();
    if (BowlingPitch) BowlingPitch->EnableInput = false;
    if (_MinipitchBowlingControl) _MinipitchBowlingControl->ResetState();
}
void CNewBowlingControlPage::OnEnable() {
    ResetIdleTimer();
    if (Uses(BowlingControlType::D_Pad) && _DPadBowlingControl && GameplayManager::Instance()) _DPadBowlingControl->StartMeter();
    SuggestCustomFielding();
}
void CNewBowlingControlPage::OnDisable() { IsLineRendererUpdating = false; }

void CNewBowlingControlPage::OnBowlerDataLoaded() {
    const auto hub = CGameModuleHandler::Instance();
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    const auto bowler = bowling ? bowling->Bowler() : Ref<CBowler>();
    if (!bowler || !bowler->QBPlayer()) return;
    mBowlingData = hub->BowlingData();
    BowlingAttributes = bowler->QBPlayer()->m_PlayerAttributes.m_Bowling;
    if (_PrecisionBar) {
        _PrecisionBar->AttachToBowler(bowler);
        _PrecisionBar->SetSide(mBowlingData->bowlingSide == EBowlingSide::OverTheWicket);
    }
    if (_PrecisionMeter) _PrecisionMeter->m_BowlerPrecision = BowlingAttributes.Precision;
    if (_MinipitchBowlingControl) _MinipitchBowlingControl->BowlerPrecision = BowlingAttributes.Precision;
}
void CNewBowlingControlPage::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    if (_DPadBowlingControl && m_CustomFielding) // the meter's time stands still while the user edits the field
        _DPadBowlingControl->SetEnabled(!m_CustomFielding->Object().IsActive());
    const auto hub = CGameModuleHandler::Instance();
    const auto& game = *CGameFSM::S_FSM;
    if (switchOffBowlingControls && CBallFSM::Instance() &&
        CBallFSM::Instance()->IsInState(CBallState_StateEvents::ThirdProjectile)) {
        switchOffBowlingControls = false;
        if (_PrecisionMeter) _PrecisionMeter->SetActive(false);
        if (_DPadBowlingControl) _DPadBowlingControl->SetActive(false);
    }
    if (game.IsOfflineGame() && !CurrentMode().IsPractice &&
        hub->GetStrikerFSMCurrentState() == CBatsmanState_StateEvents::Alert) {
        ShowFieldSelection(false);
        Show(sideChangeObject, false);
    }
    const auto small = _MinipitchBowlingControl;
    if (Uses(BowlingControlType::Touch_MiniPitch) && small && !small->MainPanel->IsActive() &&
        small->GetCurrentControlState() == MinipitchBowlingControl::ControlState::MovePointer &&
        IsBowlerInState({Bowling::BowlingIdleState}))
        small->GetInput(); // shows the control, which stays hidden if the bowler was not ready when the page opened
    if (!S::m_userPlayedTutorial) UpdateTutorial();
    UpdateIdleTimer(a_fDeltaTime);
    UpdateFieldMap();
    if (OwnFieldButton) OwnFieldButton->IsUsable = CanSetOwnField();
}

// The buttons are named for a right-arm bowler. For a left-arm bowler, over and round the wicket are on opposite sides.
void CNewBowlingControlPage::ChangeBowlerSide(EBowlingSide side) {
    const auto bowler = CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler();
    const auto player = bowler ? bowler->QBPlayer() : nullptr;
    const bool isLeftArmer =
        player && player->PlayerModelDetail && player->PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Left;
    const bool isOver = (side == EBowlingSide::OverTheWicket) != isLeftArmer;
    Show(bowlerRightSide, !isOver);
    Show(bowlerLeftSide, isOver);
    CGameModuleHandler::Instance()->SetBowlerSide();
}
void CNewBowlingControlPage::OnClickChangeBowlerSide() {
    if (!mBowlingData) return;
    const bool isOver = mBowlingData->bowlingSide != EBowlingSide::OverTheWicket;
    mBowlingData->bowlingSide = isOver ? EBowlingSide::OverTheWicket : EBowlingSide::RoundTheWicket;
    ChangeBowlerSide(mBowlingData->bowlingSide);
    if (_PrecisionBar) _PrecisionBar->SetSide(isOver);
    CGameModuleHandler::Instance()->SaveChoiceBetweenBalls();
}
float CNewBowlingControlPage::GetSliderValueForBowlingDebugging() const { return m_slider ? m_slider->Value() : 0; }

// --- Swipe on the pitch, shown as a line

void CNewBowlingControlPage::DisableLineRenderer() {
    if (!LineRenderer) return;
    LineRenderer->Points.clear();
    LineRenderer->SetEnabled(false);
}
void CNewBowlingControlPage::OnBowlingLineDrawingBegin(Vec3 place) {
    Show(SwipeHint, false);
    if (!LineRenderer) return;
    CancelInvoke(&CNewBowlingControlPage::DisableLineRenderer);
    LineRenderer->SetEnabled(true);
    LineRenderer->Points = {{place.x, 0.2f, place.z}};
    IsLineRendererUpdating = true;
    Stop(SwipeLineRoutine);
    SwipeLineRoutine = Run(UpdateLineRenderer());
}
Routine CNewBowlingControlPage::UpdateLineRenderer() {
    while (IsLineRendererUpdating && BowlingPitch) {
        if (BowlingPitch->IsInputCancelled()) {
            IsLineRendererUpdating = false;
            DisableLineRenderer();
            Show(SwipeHint, true);
            co_return;
        }
        Vec3 finger = BowlingPitch->GetCurrentPitchDragPosition();
        finger.y = 0.2f;
        if (glm::distance(finger, LineRenderer->Points.back()) > 0.2f) LineRenderer->Points.push_back(finger);
        co_await NextFrame();
    }
}
void CNewBowlingControlPage::MarkLandingPoint(Vec3 place) {
    ApproxPitchPosition = place;
    auto& play = *GameplayManager::Instance();
    if (play.bowlingMarkerObject) play.bowlingMarkerObject->SetPosition({place.x, std::max(place.y, 0.1f), place.z});
    play.EnableBowlingMarker(true);
}
void CNewBowlingControlPage::OnBowlingLineDrawingEnd(Vec3 place, Vec3 swipeBegin, Vec3 swipeEnd, float speed) {
    DragHorizontal = Normalised(swipeEnd - swipeBegin).x;
    DragSpeed = speed;
    MarkLandingPoint(place);
    if (Uses(BowlingControlType::Touch_MiniPitch)) {
        const auto [region, percentage, isFromLeft] = _MinipitchBowlingControl->GetValue();
        S::m_BowlingPrecisionRegion = region;
        mBowlingData->bowlingSide = isFromLeft ? EBowlingSide::OverTheWicket : EBowlingSide::RoundTheWicket;
        StartOrCancelDelivery(region, region == BowlingPrecisionRegion::NoBall ? 100 : percentage);
        return;
    }
    IsLineRendererUpdating = false;
    Stop(SwipeLineRoutine);
    if (LineRenderer && !LineRenderer->Points.empty()) {
        LineRenderer->Points = {{place.x, 0.2f, place.z}, LineRenderer->Points.back()};
        Invoke(&CNewBowlingControlPage::DisableLineRenderer, 1);
    }
    SetPace(speed);
    _PrecisionMeter->SetMeterRunning(true);
    if (_PrecisionBar) _PrecisionBar->EnablePrecisionBar(true);
    IsPrecisionMeterRunning = true;
    Show(PrecisionMeterButtonObj, true);
    ShowFieldSelection(false); // any touch now releases the ball, even one on these buttons
    Show(sideChangeObject, false);
}
void CNewBowlingControlPage::OnPrecisionPointerStop(float percentage, BowlingPrecisionRegion region) {
    CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03);
    OnClickStopPrecisionMeter();
    Show(PrecisionMeterButtonObj, false);
    if (_PrecisionBar) _PrecisionBar->EnablePrecisionBar(false);
    StartOrCancelDelivery(S::m_userPlayedTutorial ? region : BowlingPrecisionRegion::Perfect, percentage);
}
void CNewBowlingControlPage::OnDPadInputComplete(Vec3 place, float swing, float speed) {
    constexpr float fastestFair = 0.8f;
    DragHorizontal = swing;
    DragSpeed = speed;
    MarkLandingPoint(place);
    SetPace(std::min(speed / fastestFair, 1.0f));
    S::SweetSpotPct_BowlingPrecisionMeter = speed > fastestFair ? 0 : 100 * speed / fastestFair;
    UpdateAttributeBasedOnPrecisionMeter(BowlingAttributes.Precision, BowlingAttributes.Speed, BowlingAttributes.Swing,
                                         BowlingAttributes.Accuracy);
    if (speed > fastestFair) {
        S::m_EBallType = S::EBallType::NO_BALL;
        mBowlingData->isNoBall = true;
    }
    StartRunUp(BowlingPrecisionRegion::None);
}

// --- The delivery, from the values of any control

void CNewBowlingControlPage::SetPace(float effort) {
    const auto slowest = CBowlingModuleHandler::GetSpeedRange(S::CurrentBowlerType).Min;
    const float fastest = CGameModuleHandler::Instance()->BowlingModuleHandler()->MaxDeliverySpeed();
    mBowlingData->bowlingAttributes.Speed = static_cast<int16_t>(CUtilities::NormaliseInRange(effort, 0.1f, 1, slowest, fastest));
}
void CNewBowlingControlPage::CancelDelivery() {
    const auto hub = CGameModuleHandler::Instance();
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) return hub->CancelBall();
    S::m_EBallType = S::EBallType::DEAD_BALL;
    hub->BowlingModuleHandler()->ChangeStateTo(Bowling::BowlingCancelState);
}
void CNewBowlingControlPage::StartOrCancelDelivery(BowlingPrecisionRegion region, float percentage) {
    const auto hub = CGameModuleHandler::Instance();
    const bool isOnline = CGameFSM::S_FSM->IsMultiplayerOnlineGame();
    if (region == BowlingPrecisionRegion::Cancel) {
        CancelDelivery();
    } else {
        S::SweetSpotPct_BowlingPrecisionMeter = region == BowlingPrecisionRegion::NoBall ? 0 : percentage;
        UpdateAttributeBasedOnPrecisionMeter(percentage, BowlingAttributes.Speed, BowlingAttributes.Swing,
                                             BowlingAttributes.Accuracy);
        if (region == BowlingPrecisionRegion::NoBall) {
            if (isOnline) hub->NoBall();
            S::m_EBallType = S::EBallType::NO_BALL;
            hub->BowlingData()->isNoBall = true;
        }
    }
    StartRunUp(region);
    // `StartRunUp` has started the run-up, which must be cancelled again
    if (region == BowlingPrecisionRegion::Cancel && !isOnline)
        hub->BowlingModuleHandler()->ChangeStateTo(Bowling::BowlingCancelState);
}
void CNewBowlingControlPage::UpdateAttributeBasedOnPrecisionMeter(float precisionPercentage, int16_t, int16_t, int16_t accuracy) {
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    const float turn = bowling->GetSwingToAngle(BowlingAttributes.Swing, DragHorizontal);
    mBowlingData->SetSpinAngle(GetPrecisiedValue(turn, precisionPercentage));
    bowling->ProcessAngleAsPerThePitchType(*mBowlingData);
    const auto reached = static_cast<int16_t>(GetPrecisiedValue(accuracy, precisionPercentage));
    mBowlingData->bowlingAttributes.Accuracy = reached;
    mBowlingData->SetBouncePosition(bowling->GetFinalPitchPosition(reached, ApproxPitchPosition));
    if (!Uses(BowlingControlType::D_Pad)) // the D-pad control has no precision zones
        mBowlingData->SetSpinAngle(BowlingAssist::TurnCorrectedTowardsWicket(
            mBowlingData->BouncePosition(), mBowlingData->bowlingSide, mBowlingData->SpinAngle(), precisionPercentage / 100));
}
void CNewBowlingControlPage::StartRunUp(BowlingPrecisionRegion region) {
    if (CGameFSM::S_FSM->IsMultiplayerGame()) OnPrecisionMeterClicked();
    const auto hub = CGameModuleHandler::Instance();
    ShowFieldMap(false); // the map would cover a part of the field during the delivery
    ShowFieldSelection(false);
    Show(sideChangeObject, false);
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) // the other device must confirm the delivery before the run-up starts
        return hub->InitiateBowlingDataSetupForMultiplayerMaster(ApproxPitchPosition, region == BowlingPrecisionRegion::Cancel);
    hub->SetBowlerSide();
    GameplayManager::Instance()->BowlingInputDone();
}

DESCRIBE(CNewBowlingControlPage, _MinipitchBowlingControl, _DPadBowlingControl, _PrecisionMeter, _PrecisionBar, LineRenderer,
         bowlerLeftSide, bowlerRightSide, sideChangeObject, PrecisionMeterButtonObj, SwipeHint, m_slider, m_FielderSpriteList,
         m_Wicketkeeper, m_Bowler, m_Ball, m_FielderPositionLerpTime, m_MiniPitchGround, m_FieldSetLabel, fieldPresetObj,
         leftArrowObj, rightArrowObj, OwnFieldButton, m_CustomFielding, m_CFTTransparentImage, m_CFTHandImage)
DESCRIBE_ACTIONS(CNewBowlingControlPage, OnClickChangeBowlerSide, OnClickNextFieldPosition, OnClickPreviousFieldPosition,
                 OnClickStopPrecisionMeter, ToggleCustomFielding)
