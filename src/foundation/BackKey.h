#pragma once

class Button;

// Lets the key for "back" press the button that this component is attached to. Pages with a header do not need it, because the
// header handles the key for its own button.
class BackKey : public Behaviour {
public:
    bool IsFree() const; // whether the button can be used and nothing covers it

protected:
    void Update() override;

private:
    static Routine Press(Ref<Button> button);
};
