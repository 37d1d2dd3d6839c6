#pragma once

class Label;
class Rectangle;

// What the coach says during a new player's first match, and a ring round what is to be touched. All pages share this one card,
// and while it is there the lessons can be left.
class LessonCard : public Behaviour {
public:
    enum class Face { Neutral, Happy, Angry };
    static inline Ref<LessonCard> Instance;

    Ref<SceneObject> m_Card, m_NeutralExpression, m_HappyExpression, m_AngryExpression, m_GoOnButton, m_SkipButton;
    Ref<Label> m_Text, m_GoOnText;
    Ref<Rectangle> m_Ring, m_Hand;

    // These do nothing where there is no card. With `goOn` the player reads first, and then taps a button.
    static void Say(std::string text, Face face = Face::Neutral, std::function<void()> goOn = {}, std::string button = "GO ON");
    static void PointAt(const Ref<SceneObject>& control); // at nothing: no ring
    static void ShowSwipe();                              // a hand wipes over the field
    static void Hide();

    void OnGoOnClicked();
    void OnSkipClicked();

protected:
    void Awake() override { Instance = this; }
    void Update() override;

private:
    void FollowTarget();
    std::function<void()> GoOn;
    Ref<SceneObject> Target;
    bool IsSwiping = false;
};
