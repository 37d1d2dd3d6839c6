#include "foundation/activePopupScript.h"

#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"

void activePopupScript::popUp(std::string_view text, Ref<SceneObject> toast, Ref<Label> label, Ref<Picture> shadow, Vec3 from,
                              Vec3 to, float seconds) {
    constexpr Colour white{1, 1, 1, 1}, clear{1, 1, 1, 0};
    constexpr float shadowAlpha = 110 / 255.0f;
    CancelTweens(toast); // stops the animation of the previous text
    toast->SetActive(true);
    label->Text = text;
    label->Tint = white;
    const auto whole = toast->Get<Group>();
    if (whole) whole->Alpha = 1;
    if (shadow) shadow->Tint = {1, 1, 1, shadowAlpha};
    toast->SetLocalScale(Vec3(0.8f));
    toast->SetLocalPosition(from);
    TweenValue(toast, 0.8f, 1.0f, 0.4f, [toast](float scale) { toast->SetLocalScale(Vec3(scale)); }).Eased(Ease::OutQuad);
    const auto fade = [=] {
        TweenValue(toast, white, clear, seconds, [label, whole](Colour tint) {
            if (whole)
                whole->Alpha = tint.A;
            else
                label->Tint = tint;
        }).Then([toast] { toast->SetActive(false); });
        if (shadow) TweenValue(toast, shadow->Tint, clear, seconds, [shadow](Colour tint) { shadow->Tint = tint; });
    };
    TweenValue(toast, from, to, seconds, [toast](Vec3 place) { toast->SetLocalPosition(place); }).Eased(Ease::OutQuad).Then(fade);
}

DESCRIBE(activePopupScript)
