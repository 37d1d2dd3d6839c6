#pragma once

class Button;

// On a button: the key that leads back presses it. Where a page has a header, that does the same for its own.
class BackKey : public Behaviour {
public:
    bool IsFree() const; // nothing lies over its button

protected:
    void Update() override;

private:
    static Routine Press(Ref<Button> button);
};
