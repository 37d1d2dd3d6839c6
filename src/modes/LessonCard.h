#pragma once

class Label;
class Rectangle;

// Shows what the coach says during a new user's first match, and puts a ring around the control to touch. All pages share this
// card. Its skip button ends the lessons.
class LessonCard : public Behaviour {
public:
    enum class Face { Neutral, Happy, Angry };
    static inline Ref<LessonCard> Instance;

    Ref<SceneObject> m_Card, m_NeutralExpression, m_HappyExpression, m_AngryExpression, m_GoOnButton, m_SkipButton;
    Ref<Label> m_Text, m_GoOnText;
    Ref<Rectangle> m_Ring, m_Hand;

    // All these functions do nothing if the layout has no card. With `goOn`, the user reads the text and then continues with a
    // button.
    static void ShowText(std::string text, Face face = Face::Neutral, std::function<void()> goOn = {},
                         std::string button = "GO ON");
    static void Highlight(const Ref<SceneObject>& control); // puts a ring around a control; null removes the ring
    static void DemonstrateSwipe();
    static void Hide();

    void OnGoOnClicked();
    void OnSkipClicked();

protected:
    void Awake() override { Instance = this; }
    void Update() override;

private:
    void UpdateHighlight();
    std::function<void()> OnContinue;
    Ref<SceneObject> Target;
    bool IsDemonstratingSwipe = false;
};
