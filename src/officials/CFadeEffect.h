#pragma once

class Group;
class Picture;

// The black cover over the whole picture. Net practice fades the cover's group in game time, everything else its image in real
// time.
class CFadeEffect : public Behaviour {
public:
    using Callback = std::function<void()>;
    static Ref<CFadeEffect> Instance;

    float FadeTime = 0, Delay = 0;
    Ref<Picture> m_FaderImage;
    Ref<Group> m_FaderCanvasGroup;
    float m_TransitionTime = 0.4f;

    void Initialize();
    void FadeOut(float inTime, float delay = 0); // to black
    void FadeIn(float inTime, float delay = 0);  // from black
    void StopAllEffects();
    void GameModeChange() { IsNetsMode(); }
    bool IsNetsMode(); // puts the cover's look for the mode in force, too
    void NetsFadeIn();
    void NetsFadeOut(Callback callback = {});
    void FadeInAndOut(Callback callback);  // called once the picture is clear again
    void ChangeInTheDark(Callback change); // in the nets
    void BreakOff();                       // nobody waits for the change any more

protected:
    void Awake() override;
    void Start() override;

private:
    Routine StartFadeOut();
    Routine StartFadeIn();
    Routine Fade(float from, float to);
    Routine FadeCanvasGroup(Ref<Group> group, float start, float end, float lerpTime, Callback callback);
    Routine DipToBlack(Callback callback);
    Routine DarkenAndChange(Callback change);
    void SetImage(float alpha);
};
