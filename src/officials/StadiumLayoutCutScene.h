#pragma once

class Director;
class Label;
class Picture;

// Flies over the stadium before the toss, with both sides' names and waving flags.
class StadiumLayoutCutScene : public Behaviour {
public:
    Ref<Director> _stadiumLayoutCutscene;
    Ref<Picture> userTeamFlag, oppTeamFlag;
    Ref<Label> userTeamName, oppTeamName;
    float _tossDelay = 29.5f;      // seconds from its beginning to the toss
    int16_t rows = 8, columns = 6; // of the sheet of flags
    int16_t speed = 20;            // its pictures a second

    bool NeedToShowCutscene();
    void ShowCutscene(float& tossDelay); // 0: nothing is shown
    void SkipCutscene();
    void DisableCutsceneCamera();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine WavingFlagAnimation();
    int SkipListener = 0;
};
