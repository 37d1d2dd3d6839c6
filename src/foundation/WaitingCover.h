#pragma once

class SceneObject;

// Covers the whole screen while the game waits for an answer that decides how it goes on, such as that to a payment. Until then
// neither a touch nor the back key has an effect, except on a dialog that lies above the cover. A sign appears if it takes long.
class WaitingCover : public Behaviour {
public:
    Ref<SceneObject> m_Cover, m_Sign;

    // The screen is covered until the returned pointer is released. Most answers are so fast that a sign would only flicker.
    static std::shared_ptr<void> Hold(double secondsUntilSign = 0.4);
    static bool IsHeld() { return !Current.expired(); }

protected:
    void Awake() override { Instance = this; }
    void Update() override;

private:
    struct Wait {
        double Start, SignTime;
    };
    static std::weak_ptr<Wait> Current; // shared by everything that the game waits for at the same time
    static Ref<WaitingCover> Instance;
};
