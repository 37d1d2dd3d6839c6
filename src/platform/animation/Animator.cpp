#include "platform/animation/Animator.h"

#include "platform/animation/Clips.h"
#include "platform/animation/Controllers.h"
#include "platform/animation/Limbs.h"
#include "platform/animation/PoseMixer.h"
#include "platform/core/DeferredTransforms.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

DESCRIBE(Animator, Controller, Speed, RootMotion)

static const int rootJoint = JointNumber("Root");

// A body is only posed when the game asks for the position of a joint, or when it is drawn. In most frames this saves the work
// for most bodies.
struct Animator::Implementation final : DeferredTransforms {
    struct Parameter {
        float Value = 0;
        uint64_t ParameterRequestNumber = 0; // a higher number is a newer request; 0: none is pending
        bool IsTriggerParameter = false;
    };
    struct LimbTarget {
        std::optional<Vec3> Point;
        float Weight = 0;
    };
    struct PoseTargets { // where hands, feet and eyes should go, for inverse kinematics
        std::array<LimbTarget, 4> Limbs;
        std::optional<Vec3> LookPoint;
        LookWeights Look;
        bool HasLimbOrLookTarget() const {
            return (LookPoint && Look.All > 0) ||
                   std::ranges::any_of(Limbs, [](const LimbTarget& goal) { return goal.Point && goal.Weight > 0; });
        }
    };
    struct PoseInputs { // everything that a pose depends on, so that it can be calculated later
        const Clip *First = nullptr, *Second = nullptr;
        float FirstClipFrame = 0, SecondClipFrame = 0, SecondClipWeight = 0;
        bool IsMirrored = false, KeepsRootMovementInPose = false;
        std::optional<float> Fade;
        PoseTargets Targets;
        Vec3 Place{0}, Size{1}; // the object's transform when the targets were set
        Quat Turn{1, 0, 0, 0};
    };

    explicit Implementation(Animator& owner) : Owner(owner) {}
    Animator& Owner;
    std::shared_ptr<const AnimationController> BoundController;
    std::shared_ptr<const CompiledAnimationController> Compiled;
    std::optional<PoseMixer> Mixer;
    std::unordered_map<int, Parameter> Parameters;
    uint64_t ParameterRequestCount = 0;
    bool AreTransitionsChecked = false; // no parameter has changed since the last search for a new state
    int CurrentState = -1;
    float Seconds = 0; // position in the state's clip, at the clip's normal speed
    size_t NextAnimationEventIndex = 0;
    // Counts the changes of state that the game has asked for. After such a change, events of the old state that are still due
    // are dropped. Those of a state that has ended by itself are still called.
    uint64_t RequestedStateChangeCount = 0;
    float PoseFadeTimeLeft = 0, PoseFadeDuration = 0;
    std::optional<Vec3> GroundPositionInLastFixedStep; // the position in the last fixed step; only for states with a `Stride`
    float MeasuredGroundSpeed = 0;                     // metres per second
    std::optional<Vec3> LastPosedPosition; // the object's position when it was last posed; empty if there is no pose to fade from
    bool IsPageElement = false;            // the object belongs to a page, so it also moves while the game is paused
    std::vector<std::pair<const std::string*, uint64_t>> DueAnimationEvents;
    PoseTargets RequestedTargets; // set by components in `OnPose`
    PoseInputs CurrentPose;       // this frame's pose, which may not have been calculated yet
    // earlier poses from which the current one fades; they are only calculated if the current pose is needed
    std::vector<PoseInputs> PosesToFadeFrom;
    bool IsCurrentPoseSavedForFade = false; // `CurrentPose` is already in `PosesToFadeFrom`, and must not be added again
    bool HasPosedWholeBody = false;         // a clip has posed the whole body, so all its joints are known

    const CompiledAnimationState* State() const {
        return CurrentState < 0 ? nullptr : &Compiled->States[static_cast<size_t>(CurrentState)];
    }
    void Bind();
    void Enter(int state, float from, bool hasFade);
    void Play(AnimationName state, float from, bool hasFade);
    void UpdateState();
    float Value(int name) const {
        const auto parameter = Parameters.find(name);
        return parameter == Parameters.end() ? 0 : parameter->second.Value;
    }
    void Request(AnimationName name, float value, bool isTrigger) {
        Parameters[name.Hash] = {value, ++ParameterRequestCount, isTrigger};
        AreTransitionsChecked = false;
    }
    void ClearParameter(int name) {
        const auto parameter = Parameters.find(name);
        if (parameter != Parameters.end()) parameter->second = {};
        AreTransitionsChecked = false;
    }
    void Advance(float seconds);
    void MeasureObjectGroundSpeed(float step);
    void ApplyRootMotion(float from, float to);
    void UpdatePose();
    void ApplyPose(const PoseInputs& pose);
    void ApplyInverseKinematics(const PoseInputs& pose);
    void ComputeTransforms() override;
    using DeferredTransforms::UpdateNow;
    void CallPoseHooks();
    void CallDueAnimationEvents();
    // The two clips that the state blends at the moment. `SecondClipWeight`: weight of the second one, 0 to 1.
    struct ClipBlend {
        const CompiledAnimationState::BlendedClip *First = nullptr, *Second = nullptr;
        float SecondClipWeight = 0;
    };
    ClipBlend CurrentClipBlend() const;
};

Animator::Animator() : Impl(std::make_unique<Implementation>(*this)) {}
Animator::~Animator() = default;

void Animator::Implementation::Bind() {
    UpdateNow();
    HasPosedWholeBody = false;
    BoundController = Owner.Controller;
    Compiled = CompiledAnimationController::Compile(BoundController);
    Mixer.emplace(Owner.Object());
    Parameters.clear();
    AreTransitionsChecked = false;
    CurrentState = -1;
    PoseFadeTimeLeft = 0;
    LastPosedPosition.reset();
    ++RequestedStateChangeCount;
    if (Compiled && Compiled->FirstState >= 0) Enter(Compiled->FirstState, 0, false);
}

void Animator::Implementation::Enter(int state, float from, bool hasFade) {
    CurrentState = state;
    const CompiledAnimationState& plan = *State();
    Seconds = from * plan.Seconds();
    NextAnimationEventIndex = 0;
    while (NextAnimationEventIndex < plan.Calls().size() && plan.Calls()[NextAnimationEventIndex].Seconds < Seconds)
        ++NextAnimationEventIndex;
    PoseFadeDuration = PoseFadeTimeLeft = hasFade && LastPosedPosition ? plan.State->Fade : 0;
    if (PoseFadeTimeLeft <= 0) return;
    if (!AreTransformsPending())
        Mixer->SavePoseForFade();
    else if (!std::exchange(IsCurrentPoseSavedForFade, true))
        PosesToFadeFrom.push_back(CurrentPose);
}

void Animator::Implementation::Play(AnimationName state, float from, bool hasFade) {
    if (Owner.Controller != BoundController) Bind();
    const int found = Compiled ? Compiled->Find(state.Hash) : -1;
    if (found < 0) return;
    for (auto& [name, parameter] : Parameters) parameter.ParameterRequestNumber = 0;
    ++RequestedStateChangeCount;
    Enter(found, from, hasFade);
    // Poses the object at once. The animators may already have been updated in this frame, and the old pose would be visible.
    if (!hasFade && !Owner.IsPosedByDirector) UpdatePose();
}

// Enters the state that the newest valid request leads to. All older requests are dropped.
void Animator::Implementation::UpdateState() {
    if (Owner.Controller != BoundController) Bind();
    if (!Compiled || AreTransitionsChecked) return;
    AreTransitionsChecked = true;
    uint64_t newest = 0;
    int state = -1;
    for (const StateTransitionRule& entry : Compiled->Transitions) {
        const auto parameter = Parameters.find(entry.Trigger);
        if (parameter == Parameters.end() || parameter->second.ParameterRequestNumber <= newest) continue;
        if (entry.RequiredAnimatorParameterValue &&
            static_cast<float>(*entry.RequiredAnimatorParameterValue) != parameter->second.Value)
            continue;
        if (entry.Condition && Value(entry.Condition) == 0) continue;
        newest = parameter->second.ParameterRequestNumber;
        state = entry.State;
    }
    if (state < 0) return;
    for (auto& [name, parameter] : Parameters)
        if (parameter.ParameterRequestNumber <= newest) parameter.ParameterRequestNumber = 0;
    if (state == CurrentState) return;
    ++RequestedStateChangeCount;
    Enter(state, 0, true);
}

void Animator::Implementation::ApplyRootMotion(float from, float to) {
    const CompiledAnimationState& plan = *State();
    if (!plan.State->RootMotion || !Owner.RootMotion || from == to) return;
    const ClipBlend mix = CurrentClipBlend();
    if (!mix.First) return;
    const auto way = [&](const CompiledAnimationState::BlendedClip& part) {
        const float scale = plan.Seconds() > 0 ? part.Clip->Frames / plan.Seconds() : 0;
        const bool isMirrored = plan.State->Mirrored;
        return PoseMixer::RootMovementAt(*part.Clip, to * scale, isMirrored)
            .RelativeTo(PoseMixer::RootMovementAt(*part.Clip, from * scale, isMirrored));
    };
    PoseMixer::RootMovement step = way(*mix.First);
    if (mix.Second) {
        const PoseMixer::RootMovement other = way(*mix.Second);
        step = {Lerp(step.Place, other.Place, mix.SecondClipWeight), Slerp(step.Turn, other.Turn, mix.SecondClipWeight)};
    }
    SceneObject& object = Owner.Object();
    object.SetLocalPosition(object.LocalPosition() + object.LocalRotation() * (step.Place * object.LocalScale()));
    object.SetLocalRotation(object.LocalRotation() * step.Turn);
}

void Animator::Implementation::MeasureObjectGroundSpeed(float step) {
    constexpr float fastest = 15; // metres per second; a faster object has not run, but was moved by the game
    if (!State() || State()->State->Stride <= 0) {
        GroundPositionInLastFixedStep.reset();
        return;
    }
    const Vec3 place = Owner.Object().Position() * Vec3(1, 0, 1);
    const float pace = GroundPositionInLastFixedStep ? glm::distance(place, *GroundPositionInLastFixedStep) / step : 0;
    if (pace < fastest) MeasuredGroundSpeed = pace;
    GroundPositionInLastFixedStep = place;
}

void Animator::Implementation::Advance(float seconds) {
    const float stride = State()->State->Stride;
    float left = seconds * (stride > 0 ? MeasuredGroundSpeed / stride * State()->Seconds() : Owner.Speed);
    PoseFadeTimeLeft = std::max(0.0f, PoseFadeTimeLeft - seconds);
    DueAnimationEvents.clear();
    for (int passes = 0; passes < 100; ++passes) { // a short clip may end several times in one frame
        const CompiledAnimationState& plan = *State();
        const float length = plan.Seconds(), speed = plan.State->Speed;
        const float until = std::min(Seconds + left * speed, length);
        ApplyRootMotion(Seconds, until);
        while (NextAnimationEventIndex < plan.Calls().size() && plan.Calls()[NextAnimationEventIndex].Seconds <= until)
            DueAnimationEvents.emplace_back(&plan.Calls()[NextAnimationEventIndex++].Name, RequestedStateChangeCount);
        if (speed <= 0 || Seconds + left * speed < length) {
            Seconds = until;
            return;
        }
        left -= (length - Seconds) / speed;
        Seconds = length;
        if (plan.State->Loop && length > 0) {
            Seconds = 0;
            NextAnimationEventIndex = 0;
        } else if (plan.NextStateIndex >= 0)
            Enter(plan.NextStateIndex, 0, true);
        else
            return;
    }
}

Animator::Implementation::ClipBlend Animator::Implementation::CurrentClipBlend() const {
    const CompiledAnimationState& plan = *State();
    const auto& parts = plan.BlendedClips();
    if (parts.empty()) return {};
    if (parts.size() == 1 || !plan.BlendParameter) return {&parts.front(), nullptr, 0};
    const float at = Value(plan.BlendParameter);
    if (at <= parts.front().ParameterValueAtFullWeight) return {&parts.front(), nullptr, 0};
    for (size_t i = 1; i < parts.size(); ++i) {
        if (at == parts[i].ParameterValueAtFullWeight) return {&parts[i], nullptr, 0};
        if (at < parts[i].ParameterValueAtFullWeight)
            return {&parts[i - 1], &parts[i],
                    (at - parts[i - 1].ParameterValueAtFullWeight) /
                        (parts[i].ParameterValueAtFullWeight - parts[i - 1].ParameterValueAtFullWeight)};
    }
    return {&parts.back(), nullptr, 0};
}

void Animator::Implementation::UpdatePose() {
    const CompiledAnimationState& plan = *State();
    const ClipBlend mix = CurrentClipBlend();
    if (!mix.First) return;
    const float progress = plan.Seconds() > 0 ? Seconds / plan.Seconds() : 0;
    const auto root = HasPosedWholeBody ? Mixer->Find(rootJoint) : Ref<SceneObject>();
    const bool isLate = root && mix.First->Clip->IsWholeBodyClip && (!mix.Second || mix.Second->Clip->IsWholeBodyClip);
    if (!isLate) UpdateNow();
    const Vec3 place = Owner.Object().Position();
    // no fade without an earlier pose, or if the game has moved the object by more than a metre
    if (!LastPosedPosition || glm::distance(*LastPosedPosition, place) > 1) PoseFadeTimeLeft = 0;
    LastPosedPosition = place;
    if (PoseFadeTimeLeft <= 0) PosesToFadeFrom.clear();
    IsCurrentPoseSavedForFade = false;
    CurrentPose = {.First = mix.First->Clip.get(),
                   .FirstClipFrame = progress * mix.First->Clip->Frames,
                   .IsMirrored = plan.State->Mirrored,
                   .KeepsRootMovementInPose = !plan.State->RootMotion};
    if (mix.Second) {
        CurrentPose.Second = mix.Second->Clip.get();
        CurrentPose.SecondClipFrame = progress * mix.Second->Clip->Frames;
        CurrentPose.SecondClipWeight = mix.SecondClipWeight;
    }
    if (PoseFadeTimeLeft > 0) CurrentPose.Fade = SmoothStep(1, 0, PoseFadeTimeLeft / PoseFadeDuration);
    if (isLate)
        DeferTransforms(*root);
    else
        ApplyPose(CurrentPose);
    HasPosedWholeBody = HasPosedWholeBody || mix.First->Clip->IsWholeBodyClip;
}

void Animator::Implementation::ApplyPose(const PoseInputs& pose) {
    Mixer->BeginPose();
    Mixer->BlendInClip(*pose.First, pose.FirstClipFrame, 1, pose.IsMirrored, pose.KeepsRootMovementInPose);
    if (pose.Second)
        Mixer->BlendInClip(*pose.Second, pose.SecondClipFrame, pose.SecondClipWeight, pose.IsMirrored,
                           pose.KeepsRootMovementInPose);
    if (pose.Fade) Mixer->FadeFromSavedPose(*pose.Fade);
    Mixer->Apply();
    if (pose.Targets.HasLimbOrLookTarget()) ApplyInverseKinematics(pose);
}

void Animator::Implementation::ApplyInverseKinematics(const PoseInputs& pose) {
    SceneObject& object = Owner.Object();
    const Vec3 place = object.LocalPosition(), size = object.LocalScale();
    const Quat turn = object.LocalRotation();
    const auto stand = [&](Vec3 at, Quat turned, Vec3 sized) {
        if (at == object.LocalPosition() && turned == object.LocalRotation() && sized == object.LocalScale()) return;
        object.SetLocalPosition(at);
        object.SetLocalRotation(turned);
        object.SetLocalScale(sized);
    };
    stand(pose.Place, pose.Turn, pose.Size);
    const PoseTargets& aim = pose.Targets;
    if (aim.LookPoint && aim.Look.All > 0) TurnHeadTowards(*Mixer, object, *aim.LookPoint, aim.Look);
    for (size_t limb = 0; limb < aim.Limbs.size(); ++limb) // a limb with a weight but no target stays where the clip has put it
        if (aim.Limbs[limb].Point && aim.Limbs[limb].Weight > 0)
            BendLimb(*Mixer, static_cast<Limb>(limb), *aim.Limbs[limb].Point, aim.Limbs[limb].Weight);
    stand(place, turn, size);
}

void Animator::Implementation::ComputeTransforms() {
    for (const PoseInputs& pose : std::exchange(PosesToFadeFrom, {})) {
        ApplyPose(pose);
        Mixer->SavePoseForFade();
    }
    if (!IsCurrentPoseSavedForFade) ApplyPose(CurrentPose);
}

void Animator::Implementation::CallPoseHooks() {
    RequestedTargets = {};
    const SceneObject& object = Owner.Object();
    for (const auto& component : object.AllComponents()) {
        if (component.get() != &Owner && component->IsActiveAndEnabled()) Engine::CallOnPose(*component, Owner);
    }
    if (!RequestedTargets.HasLimbOrLookTarget()) return;
    CurrentPose.Targets = RequestedTargets;
    CurrentPose.Place = object.LocalPosition();
    CurrentPose.Turn = object.LocalRotation();
    CurrentPose.Size = object.LocalScale();
    if (!AreTransformsPending()) ApplyInverseKinematics(CurrentPose);
}

void Animator::Implementation::CallDueAnimationEvents() {
    const Ref<Animator> self(&Owner);
    const auto controller = Compiled; // kept alive, because an event may set another controller
    const auto due = std::exchange(DueAnimationEvents, {});
    if (!Owner.IsActiveAndEnabled()) return; // an event of another animator has disabled this one
    // An object that is about to be destroyed gets no more events: what they need may already be gone, such as the ball at the
    // end of a match.
    if (Engine::IsMarkedForDestruction(Owner.Object())) return;
    for (const auto& [name, entered] : due) {
        if (!self || RequestedStateChangeCount != entered) return;
        try {
            bool isKnown = false;
            const auto& components = Owner.Object().AllComponents();
            for (size_t i = 0; !isKnown && i < components.size(); ++i) isKnown = Types::CallAction(*components[i], *name);
        } catch (...) { LogCaughtException("clip event " + *name, &Owner); }
    }
}

// Updates all enabled animators once in each frame.
struct AnimatorUpdater {
    static std::vector<Ref<Animator>>& All() {
        static std::vector<Ref<Animator>> all;
        return all;
    }
    static void MeasureGroundSpeedsOfAnimatedObjects(float step) {
        for (const Ref<Animator>& animator : All())
            if (animator) animator->Impl->MeasureObjectGroundSpeed(step);
    }
    static void Step(float seconds) {
        std::erase_if(All(), [](const auto& animator) { return !animator; });
        const auto animators = All(); // a copy, because events may enable or disable animators
        for (const Ref<Animator>& animator : animators) {
            if (!animator || !animator->IsActiveAndEnabled()) continue;
            Animator::Implementation& in = *animator->Impl;
            in.UpdateState();
            // a director may pose the body far away from its object, so the next state must not fade from that pose
            if (animator->IsPosedByDirector) in.LastPosedPosition.reset();
            if (animator->IsPosedByDirector || !in.State()) continue;
            in.Advance(in.IsPageElement ? Time::RealDelta() : seconds);
            in.UpdatePose();
            in.CallPoseHooks();
        }
        // Events are called after all animators have moved, because they may depend on positions. They follow the order in which
        // the animators were enabled.
        for (const Ref<Animator>& animator : animators)
            if (animator && !animator->Impl->DueAnimationEvents.empty()) animator->Impl->CallDueAnimationEvents();
    }
};
static const bool UpdatesAnimators = OnFramePhase(FramePhase::Animators, 0, &AnimatorUpdater::Step),
                  MeasuresGroundSpeeds =
                      OnFramePhase(FramePhase::FixedStep, 1, &AnimatorUpdater::MeasureGroundSpeedsOfAnimatedObjects);

void Animator::OnEnable() {
    Impl->IsPageElement = static_cast<bool>(Object().InParents<Rectangle>());
    if (Impl->IsPageElement) { // elements of a page start again whenever they are shown; characters continue what they were doing
        Impl->Bind();
        // The animators may already have been updated in this frame, and the page would appear in its old pose.
        if (Impl->State() && !IsPosedByDirector) Impl->UpdatePose();
    }
    AnimatorUpdater::All().push_back(this);
}

void Animator::OnDisable() {
    std::erase(AnimatorUpdater::All(), Ref<Animator>(this));
    Impl->UpdateNow();
}

void Animator::SetController(std::shared_ptr<const AnimationController> controller) {
    Controller = std::move(controller);
    Impl->Bind();
}

void Animator::Rebind() { Impl->Bind(); }

void Animator::SetFloat(AnimationName name, float value) {
    float& now = Impl->Parameters[name.Hash].Value;
    if (now != value) Impl->AreTransitionsChecked = false;
    now = value;
}
void Animator::SetInt(AnimationName name, int value) { Impl->Request(name, static_cast<float>(value), false); }
void Animator::SetTrigger(AnimationName name) { Impl->Request(name, 1, true); }
void Animator::ResetTrigger(AnimationName name) { Impl->ClearParameter(name.Hash); }
bool Animator::GetBool(AnimationName name) const { return Impl->Value(name.Hash) != 0; }

void Animator::SetBool(AnimationName name, bool value) {
    if (value)
        Impl->Request(name, 1, false);
    else
        Impl->ClearParameter(name.Hash);
}

void Animator::ResetTriggers() {
    for (auto& [name, parameter] : Impl->Parameters)
        if (parameter.IsTriggerParameter) parameter = {};
    Impl->AreTransitionsChecked = false;
}

void Animator::Play(AnimationName state, float from) { Impl->Play(state, std::clamp(from, 0.0f, 1.0f), false); }
void Animator::FadeTo(AnimationName state) { Impl->Play(state, 0, true); }

const AnimationState* Animator::State() {
    Impl->UpdateState();
    return Impl->State() ? Impl->State()->State : nullptr;
}

float Animator::Progress() const {
    const CompiledAnimationState* state = Impl->State();
    return state && state->Seconds() > 0 ? Impl->Seconds / state->Seconds() : 0;
}

float Animator::Length() {
    Impl->UpdateState();
    const CompiledAnimationState* state = Impl->State();
    return state ? state->Seconds() / std::max(state->State->Speed, 0.001f) : 0;
}

std::optional<float> Animator::TimeUntilEvent(const std::string& call) {
    Impl->UpdateState();
    const CompiledAnimationState* state = Impl->State();
    const float speed = state ? state->State->Speed * Speed : 0;
    if (speed <= 0) return {};
    for (size_t i = Impl->NextAnimationEventIndex; i < state->Calls().size(); ++i)
        if (state->Calls()[i].Name == call) return (state->Calls()[i].Seconds - Impl->Seconds) / speed;
    return {};
}

int Animator::BlendedClipCount() {
    Impl->UpdateState();
    if (!Impl->State()) return 0;
    const auto mix = Impl->CurrentClipBlend();
    return (mix.First ? 1 : 0) + (mix.Second ? 1 : 0);
}

void Animator::SetLimbTarget(Limb limb, Vec3 point) { Impl->RequestedTargets.Limbs[static_cast<size_t>(limb)].Point = point; }
void Animator::SetLimbWeight(Limb limb, float weight) { Impl->RequestedTargets.Limbs[static_cast<size_t>(limb)].Weight = weight; }
void Animator::LookAt(Vec3 point) { Impl->RequestedTargets.LookPoint = point; }
void Animator::SetLookWeights(float all, float body, float head, float eyes, float clamp) {
    Impl->RequestedTargets.Look = {all, body, head, eyes, clamp};
}
