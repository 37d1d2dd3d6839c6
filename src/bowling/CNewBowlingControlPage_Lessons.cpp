// The tutorial during a new user's first ball teaches length, line and release. The user practises with the real controls; each
// step ends when the user has done it.
#include "bowling/CNewBowlingControlPage.h"
#include "bowling/MinipitchBowlingControl.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Screens.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "modes/LessonCard.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "services/GenericAnalyticsEvents.h"

using MatchPages::Show;
using Face = LessonCard::Face;
using Control = MinipitchBowlingControl::ControlState;

namespace {
constexpr const char* tutorialTxt[] = {
    "PICK YOUR DELIVERY LENGTH: TAP LENGTH TO STOP THE YELLOW BAR WHERE THE BALL IS TO PITCH.",
    "CHOOSE YOUR LINE BY SWIPING FROM THE BOWLER'S END TO THE BATSMAN'S END. THE PACE DEPENDS ON HOW FAST YOU SWIPE.",
    "LINE AND LENGTH - THE BEST BOWLERS KEEP IT ACCURATE. TAP TO STOP THE ACCURACY BAR IN THE GREEN ZONE.",
    "BRILLIANT! YOU MIGHT EVEN GET AS GOOD AS OL' COACHY ONE DAY! BEST OF LUCK OUT THERE, MATE.",
    "TOO WIDE FOR HIM TO REACH. DRAW YOUR NEXT LINE AT THE STUMPS. BEST OF LUCK OUT THERE, MATE.",
    "A LITTLE EARLY. LET GO IN THE GREEN, AND THE BALL GOES WHERE YOU WANT IT. BEST OF LUCK OUT THERE, MATE.",
    "A LITTLE LATE. LET GO IN THE GREEN, AND THE BALL GOES WHERE YOU WANT IT. BEST OF LUCK OUT THERE, MATE.",
    "WELL BOWLED! HE GOT HIS BAT TO IT, SO HE IS STILL IN. BEST OF LUCK OUT THERE, MATE.",
    "WELL BOWLED! IT WENT PAST THE STUMPS, SO HE IS STILL IN. BEST OF LUCK OUT THERE, MATE."};
void Report(const char* step) {
    GenericAnalyticsEvents::TutorialEvent("c_tutorial_bowling_complete", CGameSettings::GetUserGameName(), step);
    CGameModuleHandler::Instance()->Tutorial_skipId = step;
}
} // namespace

void CNewBowlingControlPage::StartTutorial() {
    currentTutorialState = TutorialState::None;
    CGameSettings::TutorialWrappedUp = false; // the flag may still be set by another account on this device
    ShowFieldSelection(false);
    Show(sideChangeObject, false);
    if (_MinipitchBowlingControl) {
        _MinipitchBowlingControl->SetActive(false);
        // the feedback would be hidden behind the coach's speech bubble
        _MinipitchBowlingControl->IsBowlingFeedbackEnabled = false;
    }
    LessonCard::ShowText("NOW THEY BAT, AND YOU BOWL. HIT THE THREE STUMPS BEHIND THE BATSMAN, AND HE IS OUT.", Face::Happy,
                         [self = Ref<CNewBowlingControlPage>(this)] {
                             if (self) self->OnBowlingWelcomePopup1ContinueClick();
                         });
}
void CNewBowlingControlPage::OnBowlingWelcomePopup1ContinueClick() {
    LessonCard::ShowText("A BALL TAKES THREE TOUCHES. I WILL SHOW YOU.", Face::Neutral,
                         [self = Ref<CNewBowlingControlPage>(this)] {
                             if (self) self->OnBowlingWelcomePopup2ContinueClick();
                         });
}
void CNewBowlingControlPage::OnBowlingWelcomePopup2ContinueClick() {
    if (_MinipitchBowlingControl) {
        _MinipitchBowlingControl->SetActive(true);
        _MinipitchBowlingControl->GetInput();
    }
    ShowFieldSelection(false);
    EnterTutorialStep(TutorialState::TapPitchForLength);
}
void CNewBowlingControlPage::EnterTutorialStep(TutorialState lesson) {
    currentTutorialState = lesson;
    const auto& small = *_MinipitchBowlingControl;
    switch (lesson) {
    case TutorialState::TapPitchForLength:
        LessonCard::ShowText(tutorialTxt[0]);
        LessonCard::Highlight(small.PointerStopButtonObj);
        return Report("5");
    case TutorialState::SwipePitchForLine:
        LessonCard::ShowText(tutorialTxt[1]);
        // starts the animated hand that shows how to draw the line
        _MinipitchBowlingControl->UpdateLineDrawingHelp(small.wrongdrawLimit);
        return Report("6");
    case TutorialState::TapForPrecision:
        LessonCard::ShowText(tutorialTxt[2]);
        LessonCard::Highlight(small.m_PrecisionMeterButton);
        return Report("7");
    case TutorialState::TutorialComplete:
        LessonCard::Hide();
        CGameSettings::isBowlingTutorials = true; // makes `SetGameReadyForReset` call `TutorialCompleted` after this ball
        return;
    case TutorialState::None: return;
    }
}
void CNewBowlingControlPage::UpdateTutorial() {
    if (!_MinipitchBowlingControl) return;
    const Control control = _MinipitchBowlingControl->GetCurrentControlState();
    using enum TutorialState;
    if (currentTutorialState == TapPitchForLength && Pointer::WasReleased() && !IsTouchableElementAt(Pointer::Pixel()))
        _MinipitchBowlingControl->OnPointerStop(); // a tap beside the button counts, too
    if (currentTutorialState == TapPitchForLength && control == Control::LineDrawing) EnterTutorialStep(SwipePitchForLine);
    if (currentTutorialState == SwipePitchForLine && control == Control::MovePrecisionPointer) EnterTutorialStep(TapForPrecision);
    if (currentTutorialState == TapForPrecision && control == Control::Finish) EnterTutorialStep(TutorialComplete);
}

void CNewBowlingControlPage::TutorialCompleted() {
    constexpr float SeenSeconds = 1; // seconds in which the user sees the result of the ball
    if (!std::exchange(CGameSettings::TutorialWrappedUp, true)) Invoke(&CNewBowlingControlPage::FinishTutorial, SeenSeconds);
}
void CNewBowlingControlPage::FinishTutorial() {
    CGameSettings::isBowlingTutorials = false; // otherwise `SetGameReadyForReset` would not continue the match
    Time::SetScale(0);
    const bool isWide = CGameSettings::m_EBallType == CGameSettings::EBallType::WIDE_BALL;
    const int release = _MinipitchBowlingControl ? _MinipitchBowlingControl->ReleaseTimingSign : 0;
    // a wicket is praised even if the release was not perfect
    const bool isBowled = CGameSettings::WicketType == CGameSettings::EWicketType::BOWLED;
    const int words = isBowled ? 3 : isWide ? 4 : release < 0 ? 5 : release > 0 ? 6 : CGameSettings::m_bBallHit ? 7 : 8;
    const bool isWell = isBowled || words > 6;
    LessonCard::ShowText(tutorialTxt[words], isWell ? Face::Happy : Face::Neutral, [self = Ref<CNewBowlingControlPage>(this)] {
        if (self) self->OnTapToContinueClicked();
    });
    Report("8");
}
void CNewBowlingControlPage::OnTapToContinueClicked() {
    Time::SetScale(1);
    CGameModuleHandler::Instance()->SetGameReadyForReset(false);
}
