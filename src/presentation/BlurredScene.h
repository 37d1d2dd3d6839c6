// Beside a Picture that fills a page: shows the match softly behind it, where the device draws effects. Elsewhere there is no
// picture.
#pragma once

class BlurredScene : public Behaviour {
protected:
    void OnEnable() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    void Tell(bool isPaused);
};
