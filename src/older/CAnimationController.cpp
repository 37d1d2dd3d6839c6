#include "older/CAnimationController.h"
#include "loading/CDownloadManager.h"
#include "platform/animation/Clips.h"
#include "platform/animation/PoseMixer.h"
#include "platform/core/Describe.h"

float AnimationClipState::Length() const { return Animation ? Animation->Seconds() : 0; }

int CAnimationStatus::CompareTo(const CAnimationStatus& other) const {
    const auto order = std::tie(m_count, m_timeStep) <=> std::tie(other.m_count, other.m_timeStep);
    return order < 0 ? -1 : order > 0;
}

CAnimationGetter::CAnimationGetter(std::string name, eAnimationType type, WrapMode mode, float crossFade, float weight)
    : m_animNameWaiting4(std::move(name)), m_Type(type), m_CrossFadeTime(crossFade), m_Weight(weight), m_mode(mode) {
    if (const auto downloads = CDownloadManager::Instance()) downloads->GetAnimationClip(m_animNameWaiting4);
}
void CAnimationGetter::GameUpdate() {
    const auto& clips = CDownloadManager::GetClips();
    const auto clip = std::ranges::find(clips, m_animNameWaiting4, &CDownloadManager::LoadedAnimationClip::Name);
    if (clip == clips.end()) return;
    m_clipRecived = clip->Animation;
    m_bWaiting4Animation = false;
    CDownloadManager::Instance()->RemoveClipFromList(m_animNameWaiting4);
}

CAnimationController::CAnimationController() = default;
CAnimationController::~CAnimationController() = default;

std::string CAnimationController::ClipNameOf(const std::type_info& names, int64_t member) {
    return Types::EnumName(names, member);
}
bool CAnimationController::PresentInList(const std::string& name) {
    std::ranges::stable_sort(m_lstOfAnimationStatus, [](const auto& a, const auto& b) { return a.CompareTo(b) < 0; });
    const auto held = std::ranges::find(m_lstOfAnimationStatus, name, &CAnimationStatus::m_name);
    if (held == m_lstOfAnimationStatus.end()) return false;
    ++held->m_count;
    held->m_timeStep = Time::RealNow();
    return true;
}
void CAnimationController::AddToDownloadList(const std::string& name, eAnimationType type, WrapMode mode, float fade,
                                             float weight) {
    CAnimationGetter request(name, type, mode, fade, weight);
    if (!std::ranges::count(m_lstOfAniamtionToDownload, name, &CAnimationGetter::m_animNameWaiting4))
        m_lstOfAniamtionToDownload.push_back(std::move(request));
}

std::shared_ptr<AnimationClipState> CAnimationController::CreateClipState(const std::string& name, WrapMode mode) {
    const auto held = std::ranges::find(m_lstOfAnimationStatus, name, &CAnimationStatus::m_name);
    if (held == m_lstOfAnimationStatus.end()) return nullptr;
    return std::make_shared<AnimationClipState>(AnimationClipState{name, held->m_clip, mode, 0, m_speedOfAnimation});
}
void CAnimationController::PlayLoadedClip(const std::string& name, WrapMode mode, float fade) {
    const auto state = CreateClipState(name, mode);
    if (!state) return;
    m_ClipFadingOut = fade > 0 ? m_currentAnimation : nullptr;
    if (m_ClipFadingOut) m_ClipFadingOut->TargetWeight = 0;
    if (m_ClipFadingOut) m_ClipFadingOut->Fade = fade;
    state->Fade = fade;
    state->Weight = m_ClipFadingOut ? 0.0f : 1.0f;
    m_currentAnimation = state;
}
void CAnimationController::Blend(const std::string& name, float weight, float fade) {
    const auto added = std::ranges::find(m_currentAnimationAdditional, name, &AnimationClipState::Name);
    if (weight <= 0) {
        if (added != m_currentAnimationAdditional.end()) {
            m_currentAnimationAdditional.erase(added);
        } else if (m_currentAnimation && m_currentAnimation->Name == name) {
            m_currentAnimation = nullptr;
            if (m_currentAnimationAdditional.empty()) return;
            m_currentAnimation = m_currentAnimationAdditional.front();
            m_currentAnimationAdditional.erase(m_currentAnimationAdditional.begin());
        }
        return;
    }
    const auto state = added == m_currentAnimationAdditional.end() ? CreateClipState(name, WrapMode::Once) : *added;
    if (!state) return;
    state->TargetWeight = weight;
    state->Fade = fade;
    if (fade <= 0) state->Weight = weight;
    if (added == m_currentAnimationAdditional.end()) m_currentAnimationAdditional.push_back(state);
}

void CAnimationController::PlayAnimation(const std::string& name, WrapMode mode) {
    if (PresentInList(name))
        PlayLoadedClip(name, mode, 0);
    else
        AddToDownloadList(name, eAnimationType::NormalPlay, mode);
}
void CAnimationController::PlayAnimation(CAnimationEnums_BowlerAnimation animation, WrapMode mode) {
    PlayLoadedClip(NameOf(animation), mode, 0);
}
void CAnimationController::PlayAnimationCrossFade(const std::string& name, float fade, WrapMode mode) {
    if (PresentInList(name))
        PlayLoadedClip(name, mode, fade);
    else
        AddToDownloadList(name, eAnimationType::CrossFade, mode, fade);
}
void CAnimationController::PlayAnimationAdditional(const std::string& name, int percentage, float fade) {
    const int share = 100 / (static_cast<int>(m_currentAnimationAdditional.size()) + 1);
    const float weight = static_cast<float>(percentage) / static_cast<float>(std::max(1, share));
    if (PresentInList(name))
        Blend(name, weight, fade);
    else
        AddToDownloadList(name, eAnimationType::Additional, WrapMode::Once, fade, weight);
}

void CAnimationController::PlayRecivedAnimation(const CAnimationGetter& request) {
    const std::string& name = request.m_animNameWaiting4;
    if (std::ssize(m_lstOfAnimationStatus) >= m_maxAnimationCache) RemoveLastAnimation();
    if (!std::ranges::count(m_lstOfAnimationStatus, name, &CAnimationStatus::m_name))
        m_lstOfAnimationStatus.push_back({request.GetAnimationClip(), 1, Time::RealNow(), name});
    if (request.m_Type == eAnimationType::Additional)
        Blend(name, request.m_Weight, request.m_CrossFadeTime);
    else
        PlayLoadedClip(name, request.m_mode, request.m_CrossFadeTime);
}
void CAnimationController::RemoveLastAnimation() {
    const std::string name = m_lstOfAnimationStatus.back().m_name;
    m_lstOfAnimationStatus.pop_back();
    for (auto& held : m_lstOfAnimationStatus) --held.m_count;
    if (m_currentAnimation && m_currentAnimation->Name == name) m_currentAnimation = nullptr;
    std::erase_if(m_currentAnimationAdditional, [&](const auto& state) { return state->Name == name; });
}

void CAnimationController::SetAnimationUpdateSpeed(float speed) {
    m_speedOfAnimation = speed;
    for (const auto& state : m_currentAnimationAdditional) state->Speed = speed;
    if (m_currentAnimation) m_currentAnimation->Speed = speed;
}
bool CAnimationController::SetAnimationAtTime(float seconds) {
    if (!m_currentAnimation || m_currentAnimation->Length() < seconds) return false;
    m_currentAnimation->Time = seconds;
    return true;
}
void CAnimationController::StopAllAdditionalAnimations() { m_currentAnimationAdditional.clear(); }

void CAnimationController::SampleAnimationOnce() {
    if (!m_animationComponent) m_animationComponent = std::make_unique<PoseMixer>(Object());
    m_animationComponent->BeginPose();
    bool isFirst = true;
    const auto add = [&](const std::shared_ptr<AnimationClipState>& state) {
        if (!state || !state->Animation || state->Weight <= 0) return;
        m_animationComponent->BlendInClip(*state->Animation, static_cast<float>(state->Time) * Clip::AnimationFramesPerSecond,
                                          isFirst ? 1 : std::min(1.0f, state->Weight), false, true);
        isFirst = false;
    };
    add(m_ClipFadingOut);
    add(m_currentAnimation);
    for (const auto& state : m_currentAnimationAdditional) add(state);
    if (!isFirst) m_animationComponent->Apply();
}
void CAnimationController::Update() {
    for (size_t i = 0; i < m_lstOfAniamtionToDownload.size();) {
        m_lstOfAniamtionToDownload[i].GameUpdate();
        if (!m_lstOfAniamtionToDownload[i].IsAnimationReceived()) {
            ++i;
            continue;
        }
        const CAnimationGetter request = m_lstOfAniamtionToDownload[i];
        m_lstOfAniamtionToDownload.erase(m_lstOfAniamtionToDownload.begin() + static_cast<ptrdiff_t>(i));
        PlayRecivedAnimation(request);
    }
    const auto move = [](std::shared_ptr<AnimationClipState>& state) { // returns false once the clip has ended or faded out
        if (!state) return true;
        const float step = Time::Delta();
        state->Time += step * state->Speed;
        if (state->Time > state->Length()) {
            if (state->Mode == WrapMode::Once) return false;
            state->Time =
                state->Mode == WrapMode::Loop && state->Length() > 0 ? std::fmod(state->Time, state->Length()) : state->Length();
        }
        const float change = state->Fade > 0 ? step / state->Fade : 1;
        state->Weight += std::clamp(state->TargetWeight - state->Weight, -change, change);
        return state->TargetWeight > 0 || state->Weight > 0;
    };
    if (!move(m_ClipFadingOut)) m_ClipFadingOut = nullptr;
    if (!move(m_currentAnimation)) m_currentAnimation = nullptr;
    std::erase_if(m_currentAnimationAdditional, [&](auto& state) { return !move(state); });
    SampleAnimationOnce();
}

DESCRIBE(CAnimationController)
DESCRIBE(CAnimationAssets, m_Clips)
