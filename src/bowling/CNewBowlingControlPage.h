#pragma once
#include "data/CPlayerAttributes.h"
#include "foundation/VQ_UIPage.h"

class CBowlingData;
class CBowlingInput_DPad;
class CBowlingPitch;
class CBowlingPrecisionBar;
class CBowlingPrecisionMeter;
class CCustomFieldingPage;
class Label;
class Line;
class MinipitchBowlingControl;
class Picture;
class Rectangle;
class Slider;
enum class BowlingPrecisionRegion;
enum class CBowlingData_EBowlingSide;
struct CFieldingPreset;

// The player bowls. Three ways to do it come to the same: a place, a turn, a precision and a side, which make the delivery; then
// the bowler runs in. Beside them the map of the field, where he chooses another one.
class CNewBowlingControlPage : public VQ_UIPage {
public:
    using EBowlingSide = CBowlingData_EBowlingSide;

    std::shared_ptr<CBowlingData> mBowlingData;
    CPlayerAttributes::Bowling BowlingAttributes; // the current bowler's
    Vec3 ApproxPitchPosition{0};                  // where he aims
    float DragHorizontal = 0, DragSpeed = 0;      // -1 to 1, and 0.1 to 1
    bool IsPrecisionMeterRunning = false, IsLineRendererUpdating = false;
    bool switchOffBowlingControls = false; // once the ball is on its way back

    Ref<MinipitchBowlingControl> _MinipitchBowlingControl;
    Ref<CBowlingInput_DPad> _DPadBowlingControl;
    Ref<CBowlingPrecisionMeter> _PrecisionMeter;
    Ref<CBowlingPrecisionBar> _PrecisionBar;
    Ref<CBowlingPitch> BowlingPitch;
    Ref<Line> LineRenderer; // of the swipe, on the pitch
    Ref<SceneObject> bowlerLeftSide, bowlerRightSide, sideChangeObject, PrecisionMeterButtonObj;
    Ref<SceneObject> SwipeHint; // until he has begun
    Ref<Slider> m_slider;       // the speed, for developers

    // The map
    std::vector<Ref<SceneObject>> m_FielderSpriteList, m_FielderTransformList;
    Ref<Picture> m_Wicketkeeper, m_Bowler, m_Ball;
    float m_GroundRadius = 490, m_MiniMapRadius = 600, m_FielderPositionLerpTime = 0.3f;
    int m_CameraDirection = 1;
    Ref<Rectangle> m_MiniPitchGround;
    Ref<Label> m_FieldSetLabel;
    Ref<SceneObject> fieldPresetObj, leftArrowObj, rightArrowObj;
    Ref<CCustomFieldingPage> m_CustomFielding;
    Ref<SceneObject> m_CFTTransparentImage, m_CFTHandImage; // point a player to it who has never used it

    // CNewBowlingControlPage.cpp
    void Init() override;
    void DeInit() override;
    void Re_Init() { Init(); }
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnBowlerDataLoaded();
    void ChangeBowlerSide(EBowlingSide side);
    void OnClickChangeBowlerSide();
    void StartRunUp(BowlingPrecisionRegion region);
    void UpdateAttributeBasedOnPrecisionMeter(float precisionPercentage, int16_t speed, int16_t swing, int16_t accuracy);
    static float GetPrecisiedValue(float value, float precisionPercentage) { return value * precisionPercentage / 100; }
    float GetSliderValueForBowlingDebugging() const;
    void OnClickStopPrecisionMeter() { IsPrecisionMeterRunning = false; }
    void DisableLineRenderer();

    // CNewBowlingControlPage_Field.cpp
    static bool HasFieldChoice(); // the nets have none, unless a drill asks for a field
    void ShowField();
    void SetFielderSpritePosition();
    void SetFieldingLable();
    void OnClickNextFieldPosition() { StepField(true); }
    void OnClickPreviousFieldPosition() { StepField(false); }
    void SetFielderSpritePositionForCustomPreset(bool isBatmanLeftHanded);
    Vec3 GetFieldersSpritePosition(Vec3 place) const;
    void ToggleCustomFielding();
    void DisableCustomFielding();
    Ref<CCustomFieldingPage> GetCustomFieldingPage() const { return m_CustomFielding; }
    void StartCustomFieldingTutorial();

    // CNewBowlingControlPage_Online.cpp: whoever does not bowl loses an online match in the end
    float m_PrimaryTimeToStartTimer = 10, m_SecondaryTimeToStartTimer = 5,
          m_CutoffTimeToStartCountdown = 10; // seconds; below 0: over
    float m_TimerTime = 30;
    bool m_IsAFKTimerShowing = false, m_HasPlayerDoneAnyBowlingAction = false;
    void OnBowlingControlTouched();
    void OnPrecisionMeterClicked();                                                              // the ball is on its way
    bool HasReleased() const { return m_HasPlayerDoneAnyBowlingAction && !m_IsAFKTimerShowing; } // and waits for the run-up
    void TimerPage_TimerEnded();

    // CNewBowlingControlPage_Lessons.cpp: a new player's first ball
    enum class TutorialState { None, TapPitchForLength, SwipePitchForLine, TapForPrecision, TutorialComplete };
    TutorialState currentTutorialState = TutorialState::None;
    void OnBowlingWelcomePopup1ContinueClick();
    void OnBowlingWelcomePopup2ContinueClick();
    void TutorialCompleted(); // the ball has been played
    void EndLessons();
    void OnTapToContinueClicked();

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ResetIdleTimer();
    void WatchIdleBowler(float seconds);
    void ShowControls();
    void ShowMap(bool isShown);
    void ShowFieldChoice(bool isWanted);
    void BeginMiniPitch();
    void OnBowlingLineDrawingBegin(Vec3 place);
    void OnBowlingLineDrawingEnd(Vec3 place, Vec3 swipeBegin, Vec3 swipeEnd, float speed);
    void OnPrecisionPointerStop(float percentage, BowlingPrecisionRegion region);
    void OnDPadInputComplete(Vec3 place, float swing, float speed);
    void MarkLandingPoint(Vec3 place);
    void SetPace(float effort); // 0.1 to 1
    void Release(BowlingPrecisionRegion region, float percentage);
    void CancelDelivery();
    Routine UpdateLineRenderer();
    RoutineHandle Following;
    void StepField(bool isNext);
    const CFieldingPreset* FieldInUse() const;
    void PlaceMarkers();
    void PointToCustomFielding();
    void ShowFieldToEditor();
    void BeginLesson();
    void Teach();
    void EnterLesson(TutorialState lesson);
};
