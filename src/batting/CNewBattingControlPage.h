#pragma once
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

// The player's bat: he gets ready, moves along the crease, aims and strikes, on the ground or in the air. With BattingControlType
// Touch a swipe is the stroke and its direction; with D_Pad he aims on the map of the field and presses a button.
class CNewBattingControlPage : public VQ_UIPage {
public:
    enum class ShotType { None, Grounded, Lofted }; // what a drill allows; none: both

    Vec3 m_vDirectionalSwipe{0};     // where to, on the ground
    bool m_UserClickOnArrow = false; // ready for this ball
    float m_GroundRadius = 490, m_MiniMapRadius = 500;
    int m_CameraDirection = 1; // -1: the view from behind the batsman turns the map round
    Ref<CBattingControlState> BattingControlState;
    bool swipeDone = false;                                      // the stroke has been made
    Vec2 JoystickDirection{0, 1};                                // on the map; the first stroke goes straight down the ground
    float m_OneSideDistance3d = 1.4f, m_OneSideDistance2d = 390; // metres along the crease, and units on the page
    float m_FielderPositionLerpTime = 0.3f;
    std::function<void()> OnMovementTutorialCompleteCallback;

    Ref<SceneObject> m_TapToContinueButton, TapToContinueText, m_ReadyButton, m_SwipeHint;
    Ref<SceneObject> HitBtn, LoftBtn, m_ButtonsParents;
    Ref<Button> m_StrokeButton, m_LoftButton;
    Ref<SceneObject> m_NormalLoftImage, m_PressLoftImage; // to be had, and chosen
    Ref<TouchArea> m_DragArea;
    Ref<SceneObject> m_DragObject, ArrowParent;
    Ref<Rectangle> parentCanvas;
    Ref<FixedJoystickBatting> m_Joystick;
    Ref<SceneObject> Arrow; // on the map, from the striker to where he aims
    Ref<SceneObject> MoveBatsmanButtonControls, MoveBatsmanSwipeControls, strikerMovements;
    Ref<Rectangle> Ground;       // the map
    Ref<Rectangle> m_StraightOn; // says where the bowler comes from
    Ref<SceneObject> m_BallSprite, m_BallTransform;
    std::vector<Ref<SceneObject>> m_FielderSpriteList, m_FielderTransformList;
    Ref<Picture> m_Bowler, m_Wicketkeeper;
    Ref<Rectangle> m_BatsManIcon, m_BatsManIconForSwitchInGameCamera;
    Ref<SceneObject> m_AssistToggle, m_AssistToggleOnState, m_AssistToggleOffState;
    Ref<Rectangle> m_riskFeedbackkObj;
    Ref<CBattingPrecisionMeter> m_BattingPrecisionMeterPage;
    Ref<Slider> m_slider; // the striker's power, for developers

    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    // Readiness
    void OnTapToContinueClicked();
    void NoteReady(); // no further touch calls the bowler back
    void PrepareForNextDelivery();
    void OnReadyClicked(); // the bowler need not wait any more

    // Direction and stroke
    void OnPointerDown(const Touch& touch);
    void OnPointerDrag(const Touch& touch);
    void OnJoystickDrag(Vec2 direction);
    void JoystickLogic();
    void OnStrokeButtonClicked() { JoystickLogic(); }
    void OnLoftButtonClicked();
    void OnLoftPress();
    void OnLoftShotSelection();
    void OnGroundShotSelection();
    void EnableStrokeButton(); // the ball waits for a new player's first stroke
    void OnBowlingProjectileStateEnter();
    void SetGroundButton(bool isShown);
    void SetLoftButton(bool isShown);
    void SetControlsVisibility(bool isShown);
    void EnableSwipeMovementControl(bool isOn);
    void ShowLoftRiskNotification();

    // CNewBattingControlPage_Lessons.cpp: a new player's first two balls
    enum class Lesson { None, Guard, Aim, Stroke, Ready, Loft, Done };
    Lesson m_Lesson = Lesson::None;
    Ref<SceneObject> DummyTutorialArrow; // where he is to aim
    void StartBatsmanMovementTutorial();
    void StartLoftedHitTutorial();
    bool IsMovementTutorialComplete() const { return m_Lesson > Lesson::Guard; }

    // The map and the coach
    void DisplayFieldSetOnUI(); // the fielders go to a new field
    void OnToggleBattingAssist();
    void SetSliderValueToBattingPower(float power);

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    void ShowStrokesOf(ShotType allowed);
    void Strike(bool isGrounded);
    void FollowSwipe();
    bool CanStrike() const;
    Vec3 OnField(Vec2 direction) const; // from the screen to the ground
    void ShowArrowControls(bool isOn);
    Vec3 OnMap(Vec3 place) const;
    void PlaceMarkers();
    void PlaceFielders();
    void PlaceStriker();
    void ShowAssist();
    void HideDebugPage();
    void WriteForDevelopers() const;
    void BeginLesson(); // as the page comes up
    void Teach();       // each frame
    void FollowGuard();
    void FollowAim();
    void TeachStroke();
    void EndLesson(bool isGrounded); // he has struck
    std::optional<Vec2> GuardRange;  // how far he has been along the crease
    bool HasMoved[2] = {};           // towards either side
    CBattingControlState* ControlState();
    float _tapToContCounter = 0;
    int ProjectileListener = 0;
    std::map<int, std::optional<Vec2>> Swipes; // by finger, of those beside the buttons: where it was as the ball came
    bool AimsFromBowlersEnd = false;           // whence the map was seen when he aimed
    Vec2 RiskPlace{0};
};
