// The batting tutorial, which takes a new user's first two balls: moving along the crease, aiming, a grounded stroke and a lofted
// one. The game's clock stops while the user looks for a control, and runs again once the user has touched it.
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "batting/FixedJoystickBatting.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "match_screens/MatchPages.h"
#include "modes/LessonCard.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchScoreManager.h"
#include "services/GenericAnalyticsEvents.h"

using MatchPages::Show;
using Face = LessonCard::Face;

namespace {
constexpr const char* dPadTutorialTxt[] = {
    "TAKE GUARD AT THE CREASE BY TAPPING ON THE LEFT OR RIGHT ARROWS. KEEP AN EYE ON THAT PITCH MARKER!",
    "THE WHITE DOTS ARE FIELDERS. TURN YOUR ARROW INTO THE GAP, ONTO THE BROAD ONE!",
    "TAP THE STROKE BUTTON TO HIT. AND REMEMBER, TIMING IS EVERYTHING FOR A BATSMAN!",
    "SHOW THESE BOWLERS WHO'S BOSS. LET'S FIRE OFF A LOFTED SHOT!",
    "LOFTED SHOTS SEND THE BALL FLYING OVER THE ROPES, BUT CAREFUL YOU DON'T GIFT A CATCH TO A FIELDER!"};
constexpr const char* SwipeLessonText =
    "SWIPE IN THE INDICATED DIRECTION TO HIT THE BALL. SWIPING TOO EARLY OR TOO LATE WILL RESULT IN MISSING THE DELIVERY.";
// metres along the crease that count as a move; the shortest tap moves the batsman by 0.08
constexpr float MinCreaseMovementInLesson = 0.05f;
constexpr float LessonAimTolerance = 20; // how many degrees the user's arrow may differ from the arrow that the lesson shows
// Direction of the arrow that the lesson shows, in degrees on the map as seen from the bowler's end. It points through the wide
// gap on the off side; CBallBatHit sends the ball of this lesson there.
constexpr float LessonAimAngle = 215;

bool HasDPadControls() { return CGameSettings::BattingControlType == BattingControlType::D_Pad; }
void ReportTutorialStep(const char* event, const char* step) {
    GenericAnalyticsEvents::TutorialEvent(event, CGameSettings::GetUserGameName(), step);
    CGameModuleHandler::Instance()->Tutorial_skipId = step;
}
} // namespace

void CNewBattingControlPage::BeginLesson() {
    Show(DummyTutorialArrow, false);
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    if (!score || score->GetTotalBalls() == 0) {
        m_CurrentLesson = Lesson::None;
        return;
    }
    m_CurrentLesson = Lesson::Ready;
    LessonCard::ShowText(dPadTutorialTxt[4]);
    LessonCard::Highlight(m_TapToContinueButton);
}
void CNewBattingControlPage::UpdateLesson() {
    auto& play = *GameplayManager::Instance();
    switch (m_CurrentLesson) {
    case Lesson::None: // starts the lessons; the bowler waits until the user has moved along the crease
        if (m_UserClickOnArrow) break;
        OnTapToContinueClicked();
        ReportTutorialStep("c_tutorial_start", "1");
        Invoke(&CNewBattingControlPage::StartBatsmanMovementTutorial, 1);
        break;
    case Lesson::Guard: UpdateGuardLesson(); break;
    case Lesson::Aim: UpdateAimLesson(); break;
    case Lesson::Stroke:
        if (std::exchange(play.bowlingStoppedForGroundedShotTutorial, false)) ShowStrokeLesson();
        break;
    case Lesson::Ready:
        if (std::exchange(play.bowlingStoppedForLoftedShotTutorial, false)) StartLoftedHitTutorial();
        break;
    case Lesson::Loft:
        if (HasDPadControls() || !CGameSettings::loftOn) break;
        // the user has chosen the lofted shot, and only has to swipe now
        m_CurrentLesson = Lesson::Done;
        ShowStrokeLesson();
        break;
    case Lesson::Done: break;
    }
}

void CNewBattingControlPage::StartBatsmanMovementTutorial() {
    if (m_CurrentLesson != Lesson::None) return;
    m_CurrentLesson = Lesson::Guard;
    VisitedCreaseRange.reset();
    HasStrikerMovedToSide[0] = HasStrikerMovedToSide[1] = false;
    CGameModuleHandler::Instance()->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    LessonCard::ShowText(dPadTutorialTxt[0]);
}
// Watches the batsman instead of the controls, so that every way to move along the crease counts.
void CNewBattingControlPage::UpdateGuardLesson() {
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    if (!striker) return;
    // `x` grows towards the right of the screen.
    const float x = striker->Object().Position().x * static_cast<float>(m_CameraDirection);
    if (!VisitedCreaseRange) VisitedCreaseRange = Vec2(x);
    if (x > VisitedCreaseRange->x + MinCreaseMovementInLesson) HasStrikerMovedToSide[1] = true;
    if (x < VisitedCreaseRange->y - MinCreaseMovementInLesson) HasStrikerMovedToSide[0] = true;
    VisitedCreaseRange = HasStrikerMovedToSide[0] || HasStrikerMovedToSide[1]
                             ? Vec2(std::min(VisitedCreaseRange->x, x), std::max(VisitedCreaseRange->y, x))
                             : *VisitedCreaseRange;
    if (!HasStrikerMovedToSide[0] || !HasStrikerMovedToSide[1])
        return LessonCard::Highlight(HasDPadControls() && MoveBatsmanButtonControls
                                         ? MoveBatsmanButtonControls->Find(HasStrikerMovedToSide[1] ? "Left" : "Right")
                                         : MoveBatsmanSwipeControls);
    m_CurrentLesson = Lesson::Aim;
    ReportTutorialStep("c_tutorial_batting_complete", "2");
    LessonCard::ShowText(HasDPadControls() ? dPadTutorialTxt[1] : SwipeLessonText, Face::Happy);
    if (const auto begin = std::exchange(OnMovementTutorialCompleteCallback, {})) begin();
}
void CNewBattingControlPage::UpdateAimLesson() {
    auto& play = *GameplayManager::Instance();
    const float target = m_CameraDirection > 0 ? LessonAimAngle : LessonAimAngle - 180;
    if (HasDPadControls()) {
        Show(DummyTutorialArrow, true);
        if (DummyTutorialArrow && Arrow) {
            DummyTutorialArrow->SetLocalPosition(Arrow->LocalPosition());
            DummyTutorialArrow->SetLocalRotation(FromEuler({0, 0, target}));
        }
        LessonCard::Highlight(m_Joystick ? Ref<SceneObject>(&m_Joystick->Object()) : Ref<SceneObject>());
        const float turn = glm::degrees(std::atan2(JoystickDirection.y, JoystickDirection.x));
        if (std::abs(std::remainder(turn - target, 360.0f)) > LessonAimTolerance) return;
    }
    // The game's clock has stopped at the beginning of the bowler's run-up. The lesson ends there, and the clock runs again.
    if (!std::exchange(play.bowlerRunupStartedForTutorial, false)) return;
    Time::SetScale(1);
    m_CurrentLesson = Lesson::Stroke;
    Show(DummyTutorialArrow, false);
    if (!HasDPadControls()) return;
    if (m_Joystick) m_Joystick->Object().SetActive(false);
    SetLoftButton(false);
    LessonCard::ShowText(dPadTutorialTxt[2]);
}
void CNewBattingControlPage::ShowStrokeLesson() {
    LessonCard::ShowText(HasDPadControls() ? dPadTutorialTxt[2] : SwipeLessonText);
    HasDPadControls() ? LessonCard::Highlight(HitBtn) : LessonCard::DemonstrateSwipe();
}
void CNewBattingControlPage::StartLoftedHitTutorial() {
    m_CurrentLesson = Lesson::Loft;
    SetGroundButton(false);
    SetLoftButton(true);
    if (m_LoftButton) m_LoftButton->IsUsable = true;
    if (m_StrokeButton) m_StrokeButton->IsUsable = false;
    LessonCard::ShowText(dPadTutorialTxt[3], Face::Happy);
    LessonCard::Highlight(LoftBtn);
}
void CNewBattingControlPage::EndLesson(bool isGrounded) {
    Time::SetScale(1);
    LessonCard::Hide();
    ReportTutorialStep("c_tutorial_batting_complete", isGrounded ? "3" : "4");
    m_CurrentLesson = Lesson::Done;
}
