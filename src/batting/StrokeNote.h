#pragma once

class Label;
class CGameModuleHandler;
enum class CGameSettings_EConnectedBallType;

// Why a stroke of the player's came to nothing. It is found out as he strikes and told once the ball is over, whatever banner
// or scene comes then. Strokes that bring something need no reason, but for a perfect loft that drops before his feet.
// A dropped catch is told as it falls.
class StrokeNote : public Behaviour {
public:
    static inline Ref<StrokeNote> Instance;
    Ref<SceneObject> m_Panel;
    Ref<Label> m_Text;

    // How bat and ball met, and how much of its power the stroke lost by its direction.
    static void Judge(CGameModuleHandler& hub, CGameSettings_EConnectedBallType contact, float lostPercentage);
    static void TellIfFailed();     // the ball that has just ended
    static void TellDroppedCatch(); // by either side: nothing else on the screen says why nobody is out
    void Hide();

protected:
    void Awake() override { Instance = this; }

private:
    void Show(const std::string& text);
    std::string Reason, AboutLoft, IfDropped; // the latter two go before the first
    Vec3 Aim{0};
    bool IsAboutFielder = false, IsOnlyForCatch = false; // the latter: the ball went far enough for a run
};
