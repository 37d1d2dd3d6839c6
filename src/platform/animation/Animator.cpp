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
        uint64_t RequestedAt = 0; // requests are numbered; 0: none is pending
        bool IsTrigger = false;
    };
    struct Goal {
        std::optional<Vec3> Point;
        float Weight = 0;
    };
    struct Aims { // where hands, feet and eyes should go, for inverse kinematics
        std::array<Goal, 4> Goals;
        std::optional<Vec3> LookPoint;
        LookWeights Look;
        bool AreSome() const {
            return (LookPoint && Look.All > 0) ||
                   std::ranges::any_of(Goals, [](const Goal& goal) { return goal.Point && goal.Weight > 0; });
        }
    };
    struct Shown { // everything that a pose depends on, so that it can be calculated later
        const Clip *First = nullptr, *Second = nullptr;
        float FirstFrame = 0, SecondFrame = 0, Share = 0;
        bool IsMirrored = false, HasWay = false;
        std::optional<float> Fade;
        Aims Aim;
        Vec3 Place{0}, Size{1}; // the transform of the object when its targets were set
        Quat Turn{1, 0, 0, 0};
    };

    explicit Implementation(Animator& owner) : Owner(owner) {}
    Animator& Owner;
    std::shared_ptr<const AnimationController> Bound;
    std::shared_ptr<const ControllerPlan> Plan;
    std::optional<PoseMixer> Body;
    std::unordered_map<int, Parameter> Parameters;
    uint64_t Requests = 0;
    bool IsSettled = false; // no parameter has changed since the last search for a new state
    int Now = -1;
    float Seconds = 0;    // time since the beginning of the state, at its normal speed
    size_t NextCall = 0;  // the index of the state's next event
    uint64_t Entered = 0; // counts the entered states, so that events of an earlier one are dropped
    float FadeLeft = 0, FadeWhole = 0;
    std::optional<Vec3> Stood;  // the position in the last fixed step; only for states with a `Stride`
    float Pace = 0;             // speed over the ground, in metres per second
    std::optional<Vec3> SeenAt; // the object's position when it was last posed; empty if there is no pose to fade from
    bool IsInterface = false;   // an element of a page, which also moves while game time stands still
    std::vector<std::pair<const std::string*, uint64_t>> Due;
    Aims Wanted; // set by components in `OnPose`
    Shown Asked; // the pose of this frame
    // earlier poses from which the current one fades; they are only calculated if the current pose is needed
    std::vector<Shown> From;
    bool IsKept = false;      // `CurrentPose` has already been added to `FadeSources`
    bool KnowsJoints = false; // a clip has posed the whole body, so all its joints are known

    const StatePlan* State() const { return Now < 0 ? nullptr : &Plan->States[static_cast<size_t>(Now)]; }
    void Bind();
    void Enter(int state, float from, bool hasFade);
    void Play(AnimationName state, float from, bool hasFade);
    void Settle();
    float Value(int name) const {
        const auto parameter = Parameters.find(name);
        return parameter == Parameters.end() ? 0 : parameter->second.Value;
    }
    void Request(AnimationName name, float value, bool isTrigger) {
        Parameters[name.Hash] = {value, ++Requests, isTrigger};
        IsSettled = false;
    }
    void Withdraw(int name) {
        const auto parameter = Parameters.find(name);
        if (parameter != Parameters.end()) parameter->second = {};
        IsSettled = false;
    }
    void Advance(float seconds);
    void TakePace(float step);
    void Move(float from, float to);
    void Pose();
    void Show(const Shown& pose);
    void ApplyInverseKinematics(const Shown& pose);
    void ComputeTransforms() override;
    using DeferredTransforms::UpdateNow;
    void CallHooks();
    void CallEvents();
    // The two clips that the state blends at the moment, and the weight of the second one.
    struct Mix {
        const StatePlan::Part *First = nullptr, *Second = nullptr;
        float Share = 0;
    };
    Mix Mixed() const;
};

Animator::Animator() : In(std::make_unique<Implementation>(*this)) {}
Animator::~Animator() = default;

void Animator::Implementation::Bind() {
    UpdateNow();
    KnowsJoints = false;
    Bound = Owner.Controller;
    Plan = ControllerPlan::Of(Bound);
    Body.emplace(Owner.Object());
    Parameters.clear();
    IsSettled = false;
    Now = -1;
    FadeLeft = 0;
    SeenAt.reset();
    ++Entered;
    if (Plan && Plan->First >= 0) Enter(Plan->First, 0, false);
}

void Animator::Implementation::Enter(int state, float from, bool hasFade) {
    Now = state;
    const StatePlan& plan = *State();
    Seconds = from * plan.Seconds();
    NextCall = 0;
    while (NextCall < plan.Calls().size() && plan.Calls()[NextCall].Seconds < Seconds) ++NextCall;
    FadeWhole = FadeLeft = hasFade && SeenAt ? plan.State->Fade : 0;
    if (FadeLeft <= 0) return;
    if (!ArePending())
        Body->KeepForFade();
    else if (!std::exchange(IsKept, true))
        From.push_back(Asked);
}

void Animator::Implementation::Play(AnimationName state, float from, bool hasFade) {
    if (Owner.Controller != Bound) Bind();
    const int found = Plan ? Plan->Find(state.Hash) : -1;
    if (found < 0) return;
    for (auto& [name, parameter] : Parameters) parameter.RequestedAt = 0;
    ++Entered;
    Enter(found, from, hasFade);
    // all animators may have been updated already: without this, the old pose would be visible for a frame
    if (!hasFade && !Owner.IsLed) Pose();
}

// Enters the state that the newest valid request leads to. All older requests are dropped.
void Animator::Implementation::Settle() {
    if (Owner.Controller != Bound) Bind();
    if (!Plan || IsSettled) return;
    IsSettled = true;
    uint64_t newest = 0;
    int state = -1;
    for (const EntryPlan& entry : Plan->Entries) {
        const auto parameter = Parameters.find(entry.By);
        if (parameter == Parameters.end() || parameter->second.RequestedAt <= newest) continue;
        if (entry.Is && static_cast<float>(*entry.Is) != parameter->second.Value) continue;
        if (entry.While && Value(entry.While) == 0) continue;
        newest = parameter->second.RequestedAt;
        state = entry.State;
    }
    if (state < 0) return;
    for (auto& [name, parameter] : Parameters)
        if (parameter.RequestedAt <= newest) parameter.RequestedAt = 0;
    if (state == Now) return;
    ++Entered;
    Enter(state, 0, true);
}

void Animator::Implementation::Move(float from, float to) {
    const StatePlan& plan = *State();
    if (!plan.State->RootMotion || !Owner.RootMotion || from == to) return;
    const Mix mix = Mixed();
    if (!mix.First) return;
    const auto way = [&](const StatePlan::Part& part) {
        const float scale = plan.Seconds() > 0 ? part.Clip->Frames / plan.Seconds() : 0;
        const bool isMirrored = plan.State->Mirrored;
        return PoseMixer::RootAt(*part.Clip, to * scale, isMirrored)
            .Since(PoseMixer::RootAt(*part.Clip, from * scale, isMirrored));
    };
    PoseMixer::Step step = way(*mix.First);
    if (mix.Second) {
        const PoseMixer::Step other = way(*mix.Second);
        step = {Lerp(step.Place, other.Place, mix.Share), Slerp(step.Turn, other.Turn, mix.Share)};
    }
    SceneObject& object = Owner.Object();
    object.SetLocalPosition(object.LocalPosition() + object.LocalRotation() * (step.Place * object.LocalScale()));
    object.SetLocalRotation(object.LocalRotation() * step.Turn);
}

void Animator::Implementation::TakePace(float step) {
    constexpr float fastest = 15; // metres per second; a faster object has not run, but was moved by the game
    if (!State() || State()->State->Stride <= 0) {
        Stood.reset();
        return;
    }
    const Vec3 place = Owner.Object().Position() * Vec3(1, 0, 1);
    const float pace = Stood ? glm::distance(place, *Stood) / step : 0;
    if (pace < fastest) Pace = pace;
    Stood = place;
}

void Animator::Implementation::Advance(float seconds) {
    const float stride = State()->State->Stride;
    float left = seconds * (stride > 0 ? Pace / stride * State()->Seconds() : Owner.Speed);
    FadeLeft = std::max(0.0f, FadeLeft - seconds);
    Due.clear();
    for (int passes = 0; passes < 100; ++passes) { // a short clip may end several times in one frame
        const StatePlan& plan = *State();
        const float length = plan.Seconds(), speed = plan.State->Speed;
        const float until = std::min(Seconds + left * speed, length);
        Move(Seconds, until);
        while (NextCall < plan.Calls().size() && plan.Calls()[NextCall].Seconds <= until)
            Due.emplace_back(&plan.Calls()[NextCall++].Name, Entered);
        if (speed <= 0 || Seconds + left * speed < length) {
            Seconds = until;
            return;
        }
        left -= (length - Seconds) / speed;
        Seconds = length;
        if (plan.State->Loop && length > 0) {
            Seconds = 0;
            NextCall = 0;
        } else if (plan.Next >= 0)
            Enter(plan.Next, 0, true);
        else
            return;
    }
}

Animator::Implementation::Mix Animator::Implementation::Mixed() const {
    const StatePlan& plan = *State();
    const auto& parts = plan.Parts();
    if (parts.empty()) return {};
    if (parts.size() == 1 || !plan.BlendBy) return {&parts.front(), nullptr, 0};
    const float at = Value(plan.BlendBy);
    if (at <= parts.front().At) return {&parts.front(), nullptr, 0};
    for (size_t i = 1; i < parts.size(); ++i) {
        if (at == parts[i].At) return {&parts[i], nullptr, 0};
        if (at < parts[i].At) return {&parts[i - 1], &parts[i], (at - parts[i - 1].At) / (parts[i].At - parts[i - 1].At)};
    }
    return {&parts.back(), nullptr, 0};
}

void Animator::Implementation::Pose() {
    const StatePlan& plan = *State();
    const Mix mix = Mixed();
    if (!mix.First) return;
    const float progress = plan.Seconds() > 0 ? Seconds / plan.Seconds() : 0;
    const auto root = KnowsJoints ? Body->Find(rootJoint) : Ref<SceneObject>();
    const bool isLate = root && mix.First->Clip->IsOfBody && (!mix.Second || mix.Second->Clip->IsOfBody);
    if (!isLate) UpdateNow();
    const Vec3 place = Owner.Object().Position();
    // there is no pose to fade from, or the object was moved far away
    if (!SeenAt || glm::distance(*SeenAt, place) > 1) FadeLeft = 0;
    SeenAt = place;
    if (FadeLeft <= 0) From.clear();
    IsKept = false;
    Asked = {.First = mix.First->Clip.get(),
             .FirstFrame = progress * mix.First->Clip->Frames,
             .IsMirrored = plan.State->Mirrored,
             .HasWay = !plan.State->RootMotion};
    if (mix.Second) {
        Asked.Second = mix.Second->Clip.get();
        Asked.SecondFrame = progress * mix.Second->Clip->Frames;
        Asked.Share = mix.Share;
    }
    if (FadeLeft > 0) Asked.Fade = SmoothStep(1, 0, FadeLeft / FadeWhole);
    if (isLate)
        Defer(*root);
    else
        Show(Asked);
    KnowsJoints = KnowsJoints || mix.First->Clip->IsOfBody;
}

void Animator::Implementation::Show(const Shown& pose) {
    Body->Begin();
    Body->Add(*pose.First, pose.FirstFrame, 1, pose.IsMirrored, pose.HasWay);
    if (pose.Second) Body->Add(*pose.Second, pose.SecondFrame, pose.Share, pose.IsMirrored, pose.HasWay);
    if (pose.Fade) Body->Fade(*pose.Fade);
    Body->Apply();
    if (pose.Aim.AreSome()) ApplyInverseKinematics(pose);
}

void Animator::Implementation::ApplyInverseKinematics(const Shown& pose) {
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
    const Aims& aim = pose.Aim;
    if (aim.LookPoint && aim.Look.All > 0) TurnTowards(*Body, object, *aim.LookPoint, aim.Look);
    for (size_t limb = 0; limb < aim.Goals.size(); ++limb) // a limb with a weight but no target stays where the clip has put it
        if (aim.Goals[limb].Point && aim.Goals[limb].Weight > 0)
            Bend(*Body, static_cast<Limb>(limb), *aim.Goals[limb].Point, aim.Goals[limb].Weight);
    stand(place, turn, size);
}

void Animator::Implementation::ComputeTransforms() {
    for (const Shown& pose : std::exchange(From, {})) {
        Show(pose);
        Body->KeepForFade();
    }
    if (!IsKept) Show(Asked);
}

void Animator::Implementation::CallHooks() {
    Wanted = {};
    const SceneObject& object = Owner.Object();
    for (const auto& component : object.AllComponents()) {
        if (component.get() != &Owner && component->IsActiveAndEnabled()) Engine::Pose(*component, Owner);
    }
    if (!Wanted.AreSome()) return;
    Asked.Aim = Wanted;
    Asked.Place = object.LocalPosition();
    Asked.Turn = object.LocalRotation();
    Asked.Size = object.LocalScale();
    if (!ArePending()) ApplyInverseKinematics(Asked);
}

void Animator::Implementation::CallEvents() {
    const Ref<Animator> self(&Owner);
    const auto controller = Plan; // kept alive, because an event may set another controller
    const auto due = std::exchange(Due, {});
    if (!Owner.IsActiveAndEnabled()) return; // an event of another animator has disabled this one
    // the object is about to be destroyed, for example at the end of a match, and what its events use, such as the ball, may
    // already be gone
    if (Engine::IsDoomed(Owner.Object())) return;
    for (const auto& [name, entered] : due) {
        if (!self || Entered != entered) return;
        try {
            bool isKnown = false;
            const auto& components = Owner.Object().AllComponents();
            for (size_t i = 0; !isKnown && i < components.size(); ++i) isKnown = Types::Call(*components[i], *name);
        } catch (...) { LogCaught("clip event " + *name); }
    }
}

// Updates all enabled animators once in each frame.
struct Animators {
    static std::vector<Ref<Animator>>& All() {
        static std::vector<Ref<Animator>> all;
        return all;
    }
    static void TakePaces(float step) {
        for (const Ref<Animator>& animator : All())
            if (animator) animator->In->TakePace(step);
    }
    static void Step(float seconds) {
        std::erase_if(All(), [](const auto& animator) { return !animator; });
        const auto animators = All(); // a copy, because events may enable or disable animators
        for (const Ref<Animator>& animator : animators) {
            if (!animator || !animator->IsActiveAndEnabled()) continue;
            Animator::Implementation& in = *animator->In;
            in.Settle();
            // a director may move the body away from its object, so that no later pose can fade from there
            if (animator->IsLed) in.SeenAt.reset();
            if (animator->IsLed || !in.State()) continue;
            in.Advance(in.IsInterface ? Time::RealDelta() : seconds);
            in.Pose();
            in.CallHooks();
        }
        // Events are called after all animators have moved, because they may depend on positions. They follow the order in which
        // the animators were enabled.
        for (const Ref<Animator>& animator : animators)
            if (animator && !animator->In->Due.empty()) animator->In->CallEvents();
    }
};
static const bool hasTurn = OnTurn(Turn::Animators, 0, &Animators::Step),
                  hasSteps = OnTurn(Turn::FixedStep, 1, &Animators::TakePaces);

void Animator::OnEnable() {
    In->IsInterface = static_cast<bool>(Object().InParents<Rectangle>());
    if (In->IsInterface) { // elements of a page start again whenever they are shown; characters continue what they were doing
        In->Bind();
        // all animators may have been updated already: without this, the old pose would be visible for a frame
        if (In->State() && !IsLed) In->Pose();
    }
    Animators::All().push_back(this);
}

void Animator::OnDisable() {
    std::erase(Animators::All(), Ref<Animator>(this));
    In->UpdateNow();
}

void Animator::SetController(std::shared_ptr<const AnimationController> controller) {
    Controller = std::move(controller);
    In->Bind();
}

void Animator::Rebind() { In->Bind(); }

void Animator::SetFloat(AnimationName name, float value) {
    float& now = In->Parameters[name.Hash].Value;
    if (now != value) In->IsSettled = false;
    now = value;
}
void Animator::SetInt(AnimationName name, int value) { In->Request(name, static_cast<float>(value), false); }
void Animator::SetTrigger(AnimationName name) { In->Request(name, 1, true); }
void Animator::ResetTrigger(AnimationName name) { In->Withdraw(name.Hash); }
bool Animator::Bool(AnimationName name) const { return In->Value(name.Hash) != 0; }

void Animator::SetBool(AnimationName name, bool value) {
    if (value)
        In->Request(name, 1, false);
    else
        In->Withdraw(name.Hash);
}

void Animator::ResetTriggers() {
    for (auto& [name, parameter] : In->Parameters)
        if (parameter.IsTrigger) parameter = {};
    In->IsSettled = false;
}

void Animator::Play(AnimationName state, float from) { In->Play(state, std::clamp(from, 0.0f, 1.0f), false); }
void Animator::FadeTo(AnimationName state) { In->Play(state, 0, true); }

const AnimationState* Animator::State() {
    In->Settle();
    return In->State() ? In->State()->State : nullptr;
}

float Animator::Progress() const {
    const StatePlan* state = In->State();
    return state && state->Seconds() > 0 ? In->Seconds / state->Seconds() : 0;
}

float Animator::Length() {
    In->Settle();
    const StatePlan* state = In->State();
    return state ? state->Seconds() / std::max(state->State->Speed, 0.001f) : 0;
}

std::optional<float> Animator::TimeUntil(const std::string& call) {
    In->Settle();
    const StatePlan* state = In->State();
    const float speed = state ? state->State->Speed * Speed : 0;
    if (speed <= 0) return {};
    for (size_t i = In->NextCall; i < state->Calls().size(); ++i)
        if (state->Calls()[i].Name == call) return (state->Calls()[i].Seconds - In->Seconds) / speed;
    return {};
}

int Animator::ClipCount() {
    In->Settle();
    if (!In->State()) return 0;
    const auto mix = In->Mixed();
    return (mix.First ? 1 : 0) + (mix.Second ? 1 : 0);
}

void Animator::Reach(Limb limb, Vec3 point) { In->Wanted.Goals[static_cast<size_t>(limb)].Point = point; }
void Animator::SetReachWeight(Limb limb, float weight) { In->Wanted.Goals[static_cast<size_t>(limb)].Weight = weight; }
void Animator::LookAt(Vec3 point) { In->Wanted.LookPoint = point; }
void Animator::SetLookWeights(float all, float body, float head, float eyes, float clamp) {
    In->Wanted.Look = {all, body, head, eyes, clamp};
}
