#pragma once
#include "data/CPlayerAttributes.h"
#include "foundation/VQ_UIPage.h"

class Button;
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

// The page where the user bowls. It offers three controls. Each one gives the landing point, swing, precision and side of the
// wicket for the next ball. A map beside them shows the field, and lets the user change it.
class CNewBowlingControlPage : public VQ_UIPage {
public:
    using EBowlingSide = CBowlingData_EBowlingSide;

    std::shared_ptr<CBowlingData> mBowlingData;
    CPlayerAttributes::Bowling BowlingAttributes;
    Vec3 ApproxPitchPosition{0};             // the landing point that the user has chosen
    float DragHorizontal = 0, DragSpeed = 0; // swing from -1 to 1, and speed from 0.1 to 1
    bool IsPrecisionMeterRunning = false, IsLineRendererUpdating = false;
    bool switchOffBowlingControls = false; // true until the ball has been hit; then the controls are hidden

    Ref<MinipitchBowlingControl> _MinipitchBowlingControl;
    Ref<CBowlingInput_DPad> _DPadBowlingControl;
    Ref<CBowlingPrecisionMeter> _PrecisionMeter;
    Ref<CBowlingPrecisionBar> _PrecisionBar;
    Ref<CBowlingPitch> BowlingPitch;
    Ref<Line> LineRenderer; // shows the swipe on the pitch
    Ref<SceneObject> bowlerLeftSide, bowlerRightSide, sideChangeObject, PrecisionMeterButtonObj;
    Ref<SceneObject> SwipeHint; // hidden as soon as the user begins to swipe
    Ref<Slider> m_slider;       // sets the speed, for debugging only

    // The map of the field
    std::vector<Ref<SceneObject>> m_FielderSpriteList, m_FielderTransformList;
    Ref<Picture> m_Wicketkeeper, m_Bowler, m_Ball;
    float m_GroundRadius = 490, m_MiniMapRadius = 600, m_FielderPositionLerpTime = 0.3f;
    int m_CameraDirection = 1;
    Ref<Rectangle> m_MiniPitchGround;
    Ref<Label> m_FieldSetLabel;
    Ref<SceneObject> fieldPresetObj, leftArrowObj, rightArrowObj;
    Ref<Button> OwnFieldButton; // opens the editor for custom fields
    Ref<CCustomFieldingPage> m_CustomFielding;
    // `m_CFTHandImage` points to the editor for custom fields, until the user has finished the tutorial for it
    Ref<SceneObject> m_CFTTransparentImage, m_CFTHandImage;

    // Defined in CNewBowlingControlPage.cpp: the controls, and the delivery that they yield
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

    // Defined in CNewBowlingControlPage_Field.cpp: the map, and the choice of a field
    static bool CanChooseFieldInMode(); // false in the nets, unless a drill uses a field
    void UpdateFieldMap();
    void SetFielderSpritePosition();
    void SetFieldingLable();
    void OnClickNextFieldPosition() { ChangeFieldPreset(true); }
    void OnClickPreviousFieldPosition() { ChangeFieldPreset(false); }
    void SetFielderSpritePositionForCustomPreset(bool isBatmanLeftHanded);
    Vec3 GetFieldersSpritePosition(Vec3 place) const;
    bool CanSetOwnField() const; // online only between two overs, while the countdown for it runs
    void ToggleCustomFielding();
    void DisableCustomFielding();
    Ref<CCustomFieldingPage> GetCustomFieldingPage() const { return m_CustomFielding; }
    void StartCustomFieldingTutorial();

    // Defined in CNewBowlingControlPage_Online.cpp: a user who does not bowl in time loses an online match. A countdown starts
    // after `m_PrimaryTimeToStartTimer` seconds without a touch. A touch then pauses it for `m_SecondaryTimeToStartTimer`
    // seconds. `m_CutoffTimeToStartCountdown` are the seconds left until it starts or continues.
    float m_PrimaryTimeToStartTimer = 10, m_SecondaryTimeToStartTimer = 5, m_CutoffTimeToStartCountdown = 10;
    float m_TimerTime = 30;
    bool m_IsAFKTimerShowing = false, m_HasPlayerDoneAnyBowlingAction = false;
    void OnBowlingControlTouched();
    void OnPrecisionMeterClicked(); // stops the countdown, because the user has bowled
    bool HasFinishedBowlingInput() const { return m_HasPlayerDoneAnyBowlingAction && !m_IsAFKTimerShowing; }
    void TimerPage_TimerEnded();

    // Defined in CNewBowlingControlPage_Lessons.cpp: the tutorial during a new user's first ball
    enum class TutorialState { None, TapPitchForLength, SwipePitchForLine, TapForPrecision, TutorialComplete };
    TutorialState currentTutorialState = TutorialState::None;
    void OnBowlingWelcomePopup1ContinueClick();
    void OnBowlingWelcomePopup2ContinueClick();
    void TutorialCompleted(); // called when the ball of the tutorial is over
    void FinishTutorial();
    void OnTapToContinueClicked();

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ResetIdleTimer();
    void UpdateIdleTimer(float seconds);
    void ShowControls();
    void ShowFieldMap(bool isShown);
    void ShowFieldSelection(bool isWanted);
    void StartMiniPitchInput();
    void OnBowlingLineDrawingBegin(Vec3 place);
    void OnBowlingLineDrawingEnd(Vec3 place, Vec3 swipeBegin, Vec3 swipeEnd, float speed);
    void OnPrecisionPointerStop(float percentage, BowlingPrecisionRegion region);
    void OnDPadInputComplete(Vec3 place, float swing, float speed);
    void MarkLandingPoint(Vec3 place);
    void SetPace(float effort); // `effort` from 0.1 to 1 is mapped to the speeds that the bowler can reach
    void StartOrCancelDelivery(BowlingPrecisionRegion region, float percentage);
    void CancelDelivery();
    Routine UpdateLineRenderer();
    RoutineHandle SwipeLineRoutine;
    void ChangeFieldPreset(bool isNext);
    const CFieldingPreset* CurrentField() const;
    void UpdateMapMarkers();
    void SuggestCustomFielding();
    void ShowFieldInEditor();
    void StartTutorial();
    void UpdateTutorial();
    void EnterTutorialStep(TutorialState lesson);
};
