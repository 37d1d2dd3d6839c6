#pragma once
#include "data/ResettableVariables.h"
#include "foundation/VQ_UIPage.h"
#include "platform/core/Tween.h"
#include "platform/maths/Maths.h"

class Button;
class CBattingControlState;
class CBattingPrecisionMeter;
class FixedJoystickBatting;
class Picture;
class Rectangle;
class Slider;
class TouchArea;
struct Touch;

// The page with the user's batting controls: get ready, move along the crease, aim, and play a grounded or lofted stroke. With
// BattingControlType Touch a swipe gives both the stroke and its direction; with D_Pad the user aims on the map of the field and
// presses a button.
class CNewBattingControlPage : public VQ_UIPage {
public:
    enum class ShotType { None, Grounded, Lofted }; // the strokes that a drill allows; None allows both

    Vec3 m_vDirectionalSwipe{0};     // direction of the stroke on the ground
    bool m_UserClickOnArrow = false; // true once the user is ready for this ball
    float m_GroundRadius = 490, m_MiniMapRadius = 500;
    // 1 for the view from the bowler's end, -1 for the view from behind the batsman, which turns the map round
    int m_CameraDirection = 1;
    Ref<CBattingControlState> BattingControlState;
    bool swipeDone = false; // true once the user has played the stroke for this ball
    const PerBallVariables ResetForEachBall{swipeDone};
    Vec2 JoystickDirection{0, 1}; // direction on the map; the default is straight down the ground
    // the greatest distance of the striker's icon from the middle of the crease: in metres, and in units of the page
    float m_OneSideDistance3d = 1.4f, m_OneSideDistance2d = 390;
    float m_FielderPositionLerpTime = 0.3f;
    std::function<void()> OnMovementTutorialCompleteCallback;

    Ref<SceneObject> m_TapToContinueButton, TapToContinueText, m_ReadyButton, m_SwipeHint;
    Ref<SceneObject> HitBtn, LoftBtn, m_ButtonsParents;
    Ref<Button> m_StrokeButton, m_LoftButton;
    Ref<SceneObject> m_NormalLoftImage, m_PressLoftImage; // the two looks of the loft button: available and chosen
    Ref<TouchArea> m_DragArea;
    Ref<SceneObject> m_DragObject, ArrowParent;
    Ref<Rectangle> parentCanvas;
    Ref<FixedJoystickBatting> m_Joystick;
    // This arrow on the map leads from the striker in the direction of the aim.
    Ref<SceneObject> Arrow;
    Ref<SceneObject> MoveBatsmanButtonControls, MoveBatsmanSwipeControls, strikerMovements;
    Ref<Rectangle> Ground;       // the map of the field
    Ref<Rectangle> m_StraightOn; // the label BOWLER, beside the map at the bowler's end
    Ref<SceneObject> m_BallSprite, m_BallTransform;
    std::vector<Ref<SceneObject>> m_FielderSpriteList, m_FielderTransformList;
    Ref<Picture> m_Bowler, m_Wicketkeeper;
    Ref<Rectangle> m_BatsManIcon, m_BatsManIconForSwitchInGameCamera;
    Ref<SceneObject> m_AssistToggle, m_AssistToggleOnState, m_AssistToggleOffState;
    Ref<Rectangle> m_riskFeedbackkObj;
    Ref<CBattingPrecisionMeter> m_BattingPrecisionMeterPage;
    Ref<Slider> m_slider; // sets the striker's power, for developers only

    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    // Functions that get the user ready for the next ball
    void OnTapToContinueClicked();
    // marks the user as ready, so that another touch does not restart the bowler
    void MarkUserReady();
    void PrepareForNextDelivery();
    void OnReadyClicked(); // the READY button: the bowler starts the run-up at once, instead of after a short wait

    // Functions that aim and play the stroke
    void OnPointerDown(const Touch& touch);
    void OnPointerDrag(const Touch& touch);
    void OnJoystickDrag(Vec2 direction);
    void JoystickLogic();
    void OnStrokeButtonClicked() { JoystickLogic(); }
    void OnLoftButtonClicked();
    void OnLoftPress();
    void OnLoftShotSelection();
    void OnGroundShotSelection();
    // Called when the tutorial has stopped the ball in the air: the user can now press the button for a stroke.
    void EnableStrokeButton();
    void OnBowlingProjectileStateEnter();
    void SetGroundButton(bool isShown);
    void SetLoftButton(bool isShown);
    void SetControlsVisibility(bool isShown);
    void EnableSwipeMovementControl(bool isOn);
    void ShowLoftRiskNotification();

    // Defined in CNewBattingControlPage_Lessons.cpp: the tutorial, which takes a new user's first two balls
    enum class Lesson { None, Guard, Aim, Stroke, Ready, Loft, Done };
    Lesson m_CurrentLesson = Lesson::None;
    Ref<SceneObject> DummyTutorialArrow; // shows the direction in which the user should aim
    void StartBatsmanMovementTutorial();
    void StartLoftedHitTutorial();
    bool IsMovementTutorialComplete() const { return m_CurrentLesson > Lesson::Guard; }

    // Functions for the map of the field and for the coach
    void DisplayFieldSetOnUI(); // moves the fielders' markers to a newly chosen field
    void OnToggleBattingAssist();
    void SetSliderValueToBattingPower(float power);

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    void ShowStrokeButtons(ShotType allowed);
    void PlayStroke(bool isGrounded);
    void UpdateSwipe();
    bool CanStrike() const;
    Vec3 ToFieldDirection(Vec2 direction) const; // converts a direction on the screen to one on the ground
    void ShowArrowControls(bool isOn);
    Vec3 ToMapPosition(Vec3 place) const;
    void UpdateMapMarkers();
    void PlaceFielderMarkers();
    void PlaceStrikerIcon();
    void UpdateAssistToggle();
    void HideDebugPage();
    void ShowDebugTexts() const;
    void BeginLesson(); // called when the page opens
    void UpdateLesson();
    void UpdateGuardLesson();
    void UpdateAimLesson();
    void ShowStrokeLesson();
    void EndLesson(bool isGrounded); // called when the user has played the stroke
    // the striker's lowest and highest x since the lesson began
    std::optional<Vec2> VisitedCreaseRange;
    bool HasStrikerMovedToSide[2] = {}; // left, then right
    CBattingControlState* ControlState();
    float _tapToContCounter = 0;
    int BallBowledSubscription = 0;
    // Where each finger was when the ball was released, in pixels. For a finger put down later: where it touched the screen.
    // Fingers that touch a button are left out.
    std::map<int, std::optional<Vec2>> SwipeStartByFinger;
    bool WasMapSeenFromBowlersEnd = false; // true if the page showed the view from the bowler's end when it opened last
    Vec2 RiskNoticePosition{0};
};
