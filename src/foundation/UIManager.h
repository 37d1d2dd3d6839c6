#pragma once
#include "foundation/Singletons.h"

class Label;
class Picture;
class CDebugHUD;

// Interface objects that are shared by many pages
class UIManager : public MBSingleton<UIManager> {
public:
    Ref<Label> actionReplayText; // shown during replays and run-out reviews
    std::vector<Ref<SceneObject>> coinAnimation;
    Ref<SceneObject> coinDestination, tutorialSkipButton, tutorialFadeImage;
    Ref<SceneObject> activePopupScriptRef, textAnimationObject; // the message that `ShowTextAnim` shows
    Ref<Picture> shadowRef;
    Ref<Label> boughtText;
    Ref<SceneObject> coinTargetObj, cashTargetObj; // where the coins and notes of a reward animation fly to
    Ref<SceneObject> GcParticle, PcParticle;
    bool isWaitForCoinAndCashUpdate = false; // true while reward coins fly: the header does not update the balance yet
    Ref<SceneObject> m_ScreenTransitionEffect;
    Ref<CDebugHUD> cDebugHUD;

    void ShowTextAnim(std::string_view text, int fontSize, Vec3 from, Vec3 to, float speed, float scaleX, float scaleY);
    Ref<CDebugHUD> GetDebugPage() const { return cDebugHUD; }
    Ref<SceneObject> Get_tutorialFadeImage() const { return tutorialFadeImage; }
    void Set_tutorialFadeImage(Ref<SceneObject> image) { tutorialFadeImage = image; }
};
