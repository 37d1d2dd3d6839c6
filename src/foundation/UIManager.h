#pragma once
#include "foundation/Singletons.h"

class Label;
class Picture;
class CDebugHUD;

// Interface objects that many pages share.
class UIManager : public MBSingleton<UIManager> {
public:
    Ref<Label> actionReplayText; // shown while replays and run-out reviews play
    std::vector<Ref<SceneObject>> coinAnimation;
    Ref<SceneObject> coinDestination, tutorialSkipButton, tutorialFadeImage;
    Ref<SceneObject> activePopupScriptRef, textAnimationObject; // the floating text
    Ref<Picture> shadowRef;
    Ref<Label> boughtText;
    Ref<SceneObject> coinTargetObj, cashTargetObj; // where rewards fly to
    Ref<SceneObject> GcParticle, PcParticle;
    bool isWaitForCoinAndCashUpdate = false; // coins are on their way: the header waits with its count
    Ref<SceneObject> m_ScreenTransitionEffect;
    Ref<CDebugHUD> cDebugHUD;

    void ShowTextAnim(std::string_view text, int fontSize, Vec3 from, Vec3 to, float speed, float scaleX, float scaleY);
    Ref<CDebugHUD> GetDebugPage() const { return cDebugHUD; }
    Ref<SceneObject> Get_tutorialFadeImage() const { return tutorialFadeImage; }
    void Set_tutorialFadeImage(Ref<SceneObject> image) { tutorialFadeImage = image; }
};
