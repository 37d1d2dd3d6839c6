#pragma once

class Label;
class CGameModuleHandler;
enum class CGameSettings_EConnectedBallType;

// A note that tells the user what went wrong with a ball: the stroke or the running. In a drill it is the drill's hint, even
// after a good stroke. It is shown once the ball is over; only a dropped catch is reported at once.
class StrokeNote : public Behaviour {
public:
    static inline Ref<StrokeNote> Instance;
    Ref<SceneObject> m_Panel;
    Ref<Label> m_Text;

    // contact tells how bat and ball met; lostPercentage is the power that the stroke lost by its direction.
    static void FindFailureReason(CGameModuleHandler& hub, CGameSettings_EConnectedBallType contact, float lostPercentage);
    static void ShowReasonIfFailed(); // called at the end of each ball
    // shown to both teams, because nothing else on the screen explains why nobody is out
    static void ShowDroppedCatch();
    void Hide();

protected:
    void Awake() override { Instance = this; }

private:
    void Show(const std::string& text);
    // LoftTimingAdvice and ShortLoftAdvice take precedence over StrokeFailureReason
    std::string StrokeFailureReason, LoftTimingAdvice, ShortLoftAdvice;
    Vec3 AimedDirection{0};
    // AppliesOnlyIfCaught: the ball went far enough for a run, so the note only explains a catch
    bool IsFielderInShotDirection = false, AppliesOnlyIfCaught = false;
    bool IsContactExpected = false; // at the moment of the tap
};
