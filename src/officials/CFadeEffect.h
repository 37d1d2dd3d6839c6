#pragma once

class Group;
class Picture;

// The black cover over the whole screen. `m_FaderImage` fades in real time. In the nets `m_FaderCanvasGroup` fades instead, in
// game time.
class CFadeEffect : public Behaviour {
public:
    using Callback = std::function<void()>;
    static Ref<CFadeEffect> Instance;

    float FadeTime = 0, Delay = 0;
    Ref<Picture> m_FaderImage;
    Ref<Group> m_FaderCanvasGroup;
    float m_TransitionTime = 0.4f;

    void Initialize();
    void FadeOut(float inTime, float delay = 0); // fades the picture to black
    void FadeIn(float inTime, float delay = 0);  // fades the picture in from black
    void StopAllEffects();
    void GameModeChange() { IsNetsMode(); }
    // Returns whether the match is played in the nets. Also resets the cover's opacity to the initial value for the mode.
    bool IsNetsMode();
    void NetsFadeIn();
    void NetsFadeOut(Callback callback = {});
    void FadeInAndOut(Callback callback);  // the callback is called when the picture is clear again
    void ChangeWhileDark(Callback change); // in the nets, this darkens the screen, calls `change`, and shows the picture again
    void Cancel();                         // cancels a running fade together with its callback

protected:
    void Awake() override;
    void Start() override;

private:
    Routine StartFadeOut();
    Routine StartFadeIn();
    Routine Fade(float from, float to);
    Routine FadeCanvasGroup(Ref<Group> group, float start, float end, float lerpTime, Callback callback);
    Routine FadeToBlackAndBack(Callback callback);
    Routine DarkenAndChange(Callback change);
    void SetImageOpacity(float alpha);
};
