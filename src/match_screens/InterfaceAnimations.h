#pragma once

class Label;
class Rectangle;

// A column of texts that scrolls like the reel of a slot machine until its middle text stops in the centre. It can scroll a
// second time to another text.
class FlipAnimationScript : public Behaviour {
public:
    std::vector<Ref<Rectangle>> TextsArray;
    Ref<Rectangle> MiddleTextRectTransform;
    Ref<Label> MiddleText;
    float startTime = 0, StopTime = 1;        // seconds before the texts scroll, and seconds at full speed
    float upperPosMax = 0, LowerShiftPos = 0; // a text that scrolls above `upperPosMax` comes in again at `LowerShiftPos`
    float Speed = 5;                          // layout units per frame
    bool ShouldRotateForSecondaryRotation = false;
    std::string SecondaryRotationString;

    bool m_StartFlipping = false, m_ShouldRotateForSecondaryRotation = false;
    float m_CurrentTime = 0, m_CurrentSpeed = 0, m_CurrentStopTime = 0;

    void SkipFlipping();

protected:
    void OnEnable() override;
    void Update() override;

private:
    void StartFlippingEffect(float delay, float rolling, bool isSecond);
    Routine StartScrollingAfterDelay(float delay, bool isSecond);
    void StartDeccelerating();
};

// Three panels slide in from above the screen, one after the other.
class MoveInAnimation : public Behaviour {
public:
    Ref<SceneObject> ProfilePanel, PerformmancePanel, ViewMoreButton;
    float animationSpeed = 1; // despite its name, the seconds that each panel takes to slide in
    float height = 0;

protected:
    void OnEnable() override;

private:
    void SlideInPanelsFrom(size_t panel);
};
