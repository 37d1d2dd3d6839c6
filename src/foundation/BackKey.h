#pragma once

// The key for "back" (Escape, or the back gesture of a phone) presses one button: the one that leads back from the topmost page
// or dialog. It recognises that button by its name: Back, Cancel, Close, Later, No or Ok. This component marks the exceptions: a
// button with another name that leads back, too, or with `Enabled="false"` a button that the key must not press.
class BackKey : public Behaviour {
public:
    std::string Question; // asked before the key presses this button, because leaving the page may cost something
};
