#include "foundation/UIManager.h"

#include "devtools/CDebugHUD.h"
#include "foundation/activePopupScript.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"

void UIManager::ShowTextAnim(std::string_view text, int fontSize, Vec3 from, Vec3 to, float speed, float scaleX, float scaleY) {
    if (!textAnimationObject || !boughtText) return;
    if (shadowRef) shadowRef->Object().SetLocalScale({scaleX, scaleY, 0});
    // only prices have a scale below 1, and they are shown without a background
    if (const auto card = textAnimationObject->Get<Picture>()) card->SetEnabled(scaleX >= 1);
    boughtText->Size = static_cast<float>(fontSize);
    activePopupScript::popUp(text, textAnimationObject, boughtText, shadowRef, from, to, speed);
}

DESCRIBE(UIManager, actionReplayText, coinAnimation, coinDestination, tutorialSkipButton, tutorialFadeImage, activePopupScriptRef,
         textAnimationObject, shadowRef, boughtText, coinTargetObj, cashTargetObj, GcParticle, PcParticle,
         m_ScreenTransitionEffect, cDebugHUD)
