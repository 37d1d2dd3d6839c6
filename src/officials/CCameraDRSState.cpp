/*
 * Films the replay of a reviewed ball and the flight around the pitch that follows. In the replay,
 * FixGameUpdate moves through a fixed sequence as bowler and ball pass certain z positions, and
 * slows time further at each stage until three cameras share the screen at the contact.
 * HawkeyeMode later flies the main camera to the wicket. A second, simpler state holds one view
 * and skips itself after a few seconds.
 */
#include "officials/CCameraDRSState.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Shot.h"
#include "data/GameplayConstants.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"
#include "scoring/DRSPages.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
const Vec3 Wicket{0, 0.78f, 10};
void Fade(bool isIn, float seconds) {
    if (!CFadeEffect::Instance) return;
    if (isIn)
        CFadeEffect::Instance->FadeIn(seconds);
    else
        CFadeEffect::Instance->FadeOut(seconds);
}
} // namespace

void CCameraDRSState::OnEnter() {
    CCameraState::OnEnter();
    const auto pages = VQ_UIManager::Instance();
    Snickometer = pages->GetPage<CDRSSnickometer>(Page::DRS_SNICKOMETER);
    Sequence = CameraSequence::None;
    if (S::IsDRSReplay()) {
        const auto hub = CGameModuleHandler::Instance();
        StartAt = hub->BowlingData()->bowlingSide == CBowlingData_EBowlingSide::RoundTheWicket ? BowlerAtCrease_ShotFromRight
                                                                                               : BowlerAtCrease_ShotFromLeft;
        Bowler = hub->BowlingModuleHandler()->Bowler();
        Ball = hub->BallModuleHandler()->Ball();
        Fade(true, 1);
        // The run-up is played at double speed until the bowler comes near the crease.
        Time::SetScale(2);
        Sequence = CameraSequence::Ready;
        // Remembered so that the split screen can switch it off and OnExit can switch it on again.
        if (CameraRef) MainCam = &CameraRef->Object();
        pages->HidePage(CurrentMode().ScoreDisplayPage);
    } else {
        StartAt = Shot_NormalView;
        pages->HidePage(Page::DRS_SNICKOMETER);
    }
    StartFromView(StartAt);
}

void CCameraDRSState::FixGameUpdate(float a_fDeltaTime) {
    CCameraState::FixGameUpdate(a_fDeltaTime);
    // Bowler and ball are looked up only when a replay begins, so outside a replay nothing happens
    // here.
    if (!S::IsDRSReplay() || !Bowler || !Ball) return;
    const float bowler = Bowler->Object().Position().z;
    switch (Sequence) {
    case CameraSequence::Ready:
        // The bowler must first be at z = -15 or further back. Without this stage, a bowler who
        // still stands further up the pitch would start the slow motion at once.
        if (bowler <= -15) Sequence = CameraSequence::MakeVisible;
        break;
    case CameraSequence::MakeVisible:
        // The run-up leads towards greater z: past -15 time slows to 0.6, and from -10 to 0.25.
        if (bowler <= -15) break;
        Time::SetScale(0.6f);
        Sequence = CameraSequence::BowlerAtCrease;
        break;
    case CameraSequence::BowlerAtCrease:
        if (bowler < -10) break;
        Time::SetScale(0.25f);
        StartFade = false;
        Sequence = CameraSequence::CameraSwitch;
        break;
    case CameraSequence::CameraSwitch:
        if (Ball->Object().Position().z >= 3) CutToContact();
        break;
    case CameraSequence::BallContact:
        // Time stays at a tenth until the ball hits the body.
        if (!S::m_bBallBodyHit) break;
        AnalysisTime = 2;
        if (Snickometer) Snickometer->HitDetected();
        CreateSpot();
        Sequence = CameraSequence::Finalize;
        break;
    case CameraSequence::Finalize:
        // Counted in real time; in game time, the two seconds would last twenty at this speed.
        AnalysisTime -= Time::RealDelta();
        if (AnalysisTime > 0) break;
        Time::SetScale(1);
        Sequence = CameraSequence::None;
        break;
    case CameraSequence::None: break;
    }
}
void CCameraDRSState::CutToContact() {
    StartFade = true;
    Time::SetScale(0.1f);
    CreateCameraAndViews();
    VQ_UIManager::Instance()->ShowPage(Page::DRS_SNICKOMETER);
    if (Snickometer) Snickometer->StartDetection();
    Fade(true, 0.1f);
    Sequence = CameraSequence::BallContact;
}
void CCameraDRSState::CreateCameraAndViews() {
    // Returns before the main camera is switched off, so there is still a picture without the
    // split screen.
    if (!InfraredCameraRef) return;
    const auto make = [this](CCameraProperties view, Rect part) {
        const auto object = Instantiate(*InfraredCameraRef);
        object->SetActive(true);
        object->SetPosition(view.Position);
        object->SetRotation(FromEuler(view.Rotation));
        const auto camera = object->Get<Camera>();
        camera->FieldOfView = view.FOV;
        camera->Viewport = part;
        return camera;
    };
    // Cam2 fills the left half, and the other two share the right half. Together they cover the
    // screen, so the main camera is not needed.
    Cam1 = make({{0, 1, 4.5f}, {7.5f, 0, 0}, 15}, {0.5f, 0.5f, 0.5f, 0.5f});
    Cam2 = make({{-5.5f, 0.7f, 8.75f}, {0, 90, 0}, 25}, {0, 0, 0.5f, 1});
    Cam3 = make({{6, 1.1f, 8.9f}, {6.7f, -90, 0}, 22}, {0.5f, 0, 0.5f, 0.5f});
    if (MainCam) MainCam->SetActive(false);
}
void CCameraDRSState::CreateSpot() {
    if (!SpotMarkerRef || !Ball) return;
    Spot = Instantiate(*SpotMarkerRef);
    Spot->SetActive(true);
    // Marks where the ball is when the hit is noticed.
    Spot->SetPosition(Ball->Object().Position());
}

void CCameraDRSState::SwitchToHawkeyeMode() { Run(HawkeyeMode()); }
Routine CCameraDRSState::HawkeyeMode() {
    if (!CameraRef) co_return;
    const auto fly = [this](std::vector<Vec3> way, float seconds) {
        // repeated, because a path's first and last point only shape its ends
        way.insert(way.begin(), way.front());
        way.push_back(way.back());
        TweenPath(&CameraRef->Object(), std::move(way), seconds).Eased(Ease::Linear);
    };
    co_await Seconds(0.3f);
    VQ_UIManager::Instance()->ShowPage(Page::SKIP_PAGE); // the decision is on the screen now, so the user may skip the rest
    co_await Seconds(1.2f);
    // Half a circle around the pitch, from behind the bowler's end to beyond the wicket.
    // RotateInTime runs beside it and keeps the wicket in the middle; -1 leaves the field of view
    // unchanged.
    fly({{0, 2.5f, -12}, {-12, 2.5f, -4.5f}, {-12, 2.5f, 10.5f}, {0, 2.5f, 18}}, 3);
    coRot = Run(RotateInTime(3, -1));
    // Half a second longer than the flight, so that the camera rests before the next move.
    co_await Seconds(3.5f);
    Stop(std::exchange(coRot, {}));
    // Starts where the first flight ended, then rises and comes closer while the field of view
    // changes to 40 degrees.
    fly({{0, 2.5f, 18}, {0, 4.2f, 16}, {0, 4.5f, 13}}, 2);
    coRot = Run(RotateInTime(2, 40));
    co_await Seconds(3.5f);
    // Ends the sequence in the same way as the user's skip button.
    if (const auto page = VQ_UIManager::Instance()->GetPage<CDRSInfoPage>(Page::DRS_InfoPage)) page->SkipButtonClick();
}
Routine CCameraDRSState::RotateInTime(float seconds, float fieldOfView) {
    const float before = CameraRef->FieldOfView;
    for (float timer = 0; timer < seconds;) {
        timer += Time::Delta();
        // Computed anew in each frame, because the flight keeps changing the camera's position.
        CameraRef->Object().SetRotation(LookRotation(Wicket - CameraRef->Object().Position()));
        if (fieldOfView >= 0) CameraRef->FieldOfView = Lerp(before, fieldOfView, std::min(1.0f, timer / seconds));
        co_await EndOfFrame();
    }
}
void CCameraDRSState::OnExit() {
    CCameraState::OnExit();
    // The three cameras are created together, so the first one stands for all. If the replay ended
    // before the cut, there is nothing to remove.
    if (Cam1) {
        for (const auto& camera : {Cam1, Cam2, Cam3}) Destroy(&camera->Object());
        if (Spot) Destroy(Spot);
        Cam1 = Cam2 = Cam3 = {};
        if (MainCam) MainCam->SetActive(true);
    }
    StopRoutines();
    VQ_UIManager::Instance()->HidePage(Page::DRS_SNICKOMETER);
}

void CCameraHawkeyeState::OnEnter() {
    CCameraState::OnEnter();
    StartFromView(StartAt);
    CGameFSM::S_FSM->AddSkipPage(); // this call also hides the score
    Run(AutoSkipHawkEye());
}
// Does the same as the skip button if the user has not pressed it within five seconds.
Routine CCameraHawkeyeState::AutoSkipHawkEye() {
    co_await Seconds(5);
    CGameFSM::S_FSM->OnHawkeyeSkipButtonClick();
}
void CCameraHawkeyeState::OnExit() {
    CCameraState::OnExit();
    // Ends the timer, so that it does not skip a second time after the user has already left this
    // view.
    StopRoutines();
}

DESCRIBE(CCameraDRSState, InfraredCameraRef, SpotMarkerRef)
DESCRIBE(CCameraHawkeyeState)
