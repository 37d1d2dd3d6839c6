#pragma once

class Director;
class Label;
class Picture;

// Camera flight over the stadium before the toss, which shows both teams' names and waving flags.
class StadiumLayoutCutScene : public Behaviour {
public:
    Ref<Director> _stadiumLayoutCutscene;
    Ref<Picture> userTeamFlag, oppTeamFlag;
    Ref<Label> userTeamName, oppTeamName;
    float _tossDelay = 29.5f;      // seconds from the start of the flight to the toss
    int16_t rows = 8, columns = 6; // the texture of a waving flag has this many rows and columns of frames
    int16_t speed = 20;            // frames per second of the waving flag

    bool NeedToShowCutscene();
    void ShowCutscene(float& tossDelay); // sets tossDelay to 0 if nothing is shown
    void SkipCutscene();
    void DisableCutsceneCamera();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine WavingFlagAnimation();
    int CutSceneSkipListenerId = 0;
};
