#include "officials/CFadeEffect.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"

Ref<CFadeEffect> CFadeEffect::Instance;
constexpr float MaxCoverOpacityInNets = 0.97f;

void CFadeEffect::Awake() {
    if (Instance) return Destroy(&Object());
    Instance = this;
    Initialize();
}
void CFadeEffect::Start() { NetsFadeOut(); }
void CFadeEffect::Initialize() {
    if (!m_FaderCanvasGroup) m_FaderCanvasGroup = Object().Get<Group>();
    if (!m_FaderImage) m_FaderImage = Object().Get<Picture>();
}
void CFadeEffect::SetImageOpacity(float alpha) {
    if (m_FaderImage) m_FaderImage->Tint = {0, 0, 0, alpha};
}

bool CFadeEffect::IsNetsMode() {
    const bool isNets = CurrentMode().IsPractice;
    if (m_FaderCanvasGroup) m_FaderCanvasGroup->Alpha = isNets ? 0 : 1;
    SetImageOpacity(isNets ? 1 : 0);
    return isNets;
}

void CFadeEffect::FadeOut(float inTime, float delay) {
    if (IsNetsMode()) return;
    StopRoutines();
    FadeTime = inTime;
    Delay = delay;
    Run(StartFadeOut());
}
void CFadeEffect::FadeIn(float inTime, float delay) {
    if (IsNetsMode()) return;
    StopRoutines();
    FadeTime = inTime;
    Delay = delay;
    Run(StartFadeIn());
}
void CFadeEffect::StopAllEffects() {
    if (!IsNetsMode()) StopRoutines();
}

Routine CFadeEffect::StartFadeOut() { return Fade(0, 1); }
Routine CFadeEffect::StartFadeIn() { return Fade(1, 0); }
Routine CFadeEffect::Fade(float from, float to) {
    constexpr float Least = 0.01f; // the cover is never quite transparent while it fades
    SetImageOpacity(from);
    co_await Seconds(Delay);
    for (float timer = 0, done = 0; done < 1;) {
        timer += Time::RealDelta();
        done = FadeTime > 0 ? std::min(timer / FadeTime, 1.0f) : 1;
        SetImageOpacity(Lerp(std::max(from, Least), std::max(to, Least), done));
        co_await EndOfFrame();
    }
}

Routine CFadeEffect::FadeCanvasGroup(Ref<Group> group, float start, float end, float lerpTime, Callback callback) {
    const double begun = Time::Now();
    while (group) {
        const float done = lerpTime > 0 ? std::clamp(static_cast<float>(Time::Now() - begun) / lerpTime, 0.0f, 1.0f) : 1;
        group->Alpha = Lerp(start, end, done);
        if (done >= 1) break;
        co_await NextFixedStep();
    }
    if (callback) callback(); // the callback is called even if the cover no longer exists, because the caller waits for it
}
void CFadeEffect::NetsFadeIn() {
    Run(FadeCanvasGroup(m_FaderCanvasGroup, m_FaderCanvasGroup ? m_FaderCanvasGroup->Alpha : 0, MaxCoverOpacityInNets,
                        m_TransitionTime, {}));
}
void CFadeEffect::NetsFadeOut(Callback callback) {
    Run(FadeCanvasGroup(m_FaderCanvasGroup, m_FaderCanvasGroup ? m_FaderCanvasGroup->Alpha : 0, 0, m_TransitionTime,
                        std::move(callback)));
}
void CFadeEffect::FadeInAndOut(Callback callback) { Run(FadeToBlackAndBack(std::move(callback))); }
Routine CFadeEffect::FadeToBlackAndBack(Callback callback) {
    NetsFadeIn();
    co_await Seconds(1.3f * m_TransitionTime);
    NetsFadeOut(std::move(callback));
    co_await Seconds(1.3f * m_TransitionTime);
    StopRoutines();
}
void CFadeEffect::ChangeWhileDark(Callback change) {
    GameModeChange();
    Run(DarkenAndChange(std::move(change)));
}
void CFadeEffect::Cancel() {
    StopRoutines();
    GameModeChange();
}
Routine CFadeEffect::DarkenAndChange(Callback change) {
    NetsFadeIn();
    co_await Seconds(1.3f * m_TransitionTime);
    // `change` may switch the camera, which makes the cover transparent. So the fade below starts from black again.
    if (change) change();
    Run(FadeCanvasGroup(m_FaderCanvasGroup, MaxCoverOpacityInNets, 0, m_TransitionTime, {}));
}

DESCRIBE(CFadeEffect, m_FaderImage, m_FaderCanvasGroup, m_TransitionTime)
