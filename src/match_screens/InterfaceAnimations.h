// Movements that a page puts on its own objects.
#pragma once

class Label;
class Rectangle;

// A column of texts that rolls like the drum of a counter until its middle one stands in the centre; it can roll once more to
// another value.
class FlipAnimationScript : public Behaviour {
public:
    std::vector<Ref<Rectangle>> TextsArray;
    Ref<Rectangle> MiddleTextRectTransform;
    Ref<Label> MiddleText;
    float startTime = 0, StopTime = 1;        // seconds before it rolls, and at full speed
    float upperPosMax = 0, LowerShiftPos = 0; // a text above the one jumps to the other
    float Speed = 5;                          // a frame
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
    Routine Begin(float delay, bool isSecond);
    void StartDeccelerating();
};

// Three panels come in one after the other, from above the screen.
class MoveInAnimation : public Behaviour {
public:
    Ref<SceneObject> ProfilePanel, PerformmancePanel, ViewMoreButton;
    float animationSpeed = 1; // seconds for each
    float height = 0;

protected:
    void OnEnable() override;

private:
    void MoveIn(size_t panel);
};
