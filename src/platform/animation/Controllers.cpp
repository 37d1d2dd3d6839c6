#include "platform/animation/Controllers.h"

#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

DESCRIBE(BlendClip, Clip, At)
DESCRIBE(StateEntryCondition, By, Is, While)
DESCRIBE(AnimationState, Name, Clip, BlendBy, Next, Loop, RootMotion, Mirrored, Speed, Fade, Stride, Blends, Enters, Events)
DESCRIBE(AnimationController, Layer, First, Like, Mirrored, States)

void AnimationController::AfterLoad() {
    if (Like.empty()) return;
    const auto other = Load<AnimationController>(Like);
    if (!other) return;
    std::vector<AnimationState> states = other->States;
    for (AnimationState& state : states) state.Mirrored = state.Mirrored != Mirrored;
    for (AnimationState& own : States) {
        const auto same = std::find_if(states.begin(), states.end(), [&](const auto& state) { return state.Name == own.Name; });
        if (same == states.end())
            states.push_back(std::move(own));
        else
            *same = std::move(own);
    }
    States = std::move(states);
    if (First.empty()) First = other->First;
}

namespace {
int HashOf(std::string_view text) { // saved matches contain these hashes, so the function must never change
    uint32_t hash = 2166136261u;
    for (const char letter : text) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return static_cast<int>(hash);
}
std::vector<std::string> ClipNamesOf(const AnimationController& controller) {
    std::vector<std::string> names;
    for (const AnimationState& state : controller.States) {
        if (!state.Clip.empty()) names.push_back(state.Clip);
        for (const BlendClip& blend : state.Blends) names.push_back(blend.Clip);
    }
    return names;
}
int HashOrZero(const std::string& text) { return text.empty() ? 0 : HashOf(text); }
} // namespace

AnimationName::AnimationName(const char* text) : Hash(HashOf(text)) {}
AnimationName::AnimationName(const std::string& text) : Hash(HashOf(text)) {}

void CompiledAnimationState::Load() const {
    if (IsLoaded) return;
    IsLoaded = true;
    const auto add = [&](const std::string& name, float at) {
        if (auto clip = ::Load<Clip>("clips/" + name)) Clips.push_back({std::move(clip), at});
    };
    if (State->Blends.empty()) add(State->Clip, 0);
    for (const BlendClip& blend : State->Blends) add(blend.Clip, blend.At);

    // the game waits for events, so an event after the end of the clip is moved to its end
    const auto addCall = [&](const AnimationEvent& call) {
        const float seconds = std::min(call.Frame / Clip::AnimationFramesPerSecond, Seconds());
        const auto later =
            std::find_if(Events.begin(), Events.end(), [&](const TimedAnimationEvent& other) { return other.Seconds > seconds; });
        Events.insert(later, {seconds, call.Call});
    };
    for (const AnimationEvent& call : State->Events) addCall(call);
    if (!Clips.empty())
        for (const AnimationEvent& call : Clips.front().Clip->Events) addCall(call);
}

const std::vector<CompiledAnimationState::BlendedClip>& CompiledAnimationState::BlendedClips() const {
    Load();
    return Clips;
}

const std::vector<CompiledAnimationState::TimedAnimationEvent>& CompiledAnimationState::Calls() const {
    Load();
    return Events;
}

float CompiledAnimationState::Seconds() const {
    Load();
    return Clips.empty() ? 0 : Clips.front().Clip->Seconds();
}

int CompiledAnimationController::Find(int hash) const {
    for (size_t i = 0; i < States.size(); ++i)
        if (States[i].Name == hash || States[i].Path == hash) return static_cast<int>(i);
    return -1;
}

std::shared_ptr<const CompiledAnimationController>
CompiledAnimationController::Compile(const std::shared_ptr<const AnimationController>& controller) {
    struct CachedController {
        std::weak_ptr<const AnimationController> Controller;
        std::shared_ptr<const CompiledAnimationController> Plan;
    };
    static std::map<const AnimationController*, CachedController> all;
    if (!controller) return nullptr;
    CachedController& known = all[controller.get()];
    if (!known.Controller.expired()) return known.Plan;

    auto plan = std::make_shared<CompiledAnimationController>();
    for (const AnimationState& state : controller->States) {
        CompiledAnimationState& planned = plan->States.emplace_back();
        planned.State = &state;
        planned.Name = HashOf(state.Name);
        planned.Path = HashOf(controller->Layer + "." + state.Name);
        planned.BlendParameter = HashOrZero(state.BlendBy);
        const int number = static_cast<int>(plan->States.size()) - 1;
        for (const StateEntryCondition& entry : state.Enters)
            plan->Transitions.push_back({HashOf(entry.By), HashOrZero(entry.While), number, entry.Is});
    }
    for (CompiledAnimationState& state : plan->States)
        if (!state.State->Next.empty()) state.NextStateIndex = plan->Find(HashOf(state.State->Next));
    QueueClipsToPreload(ClipNamesOf(*controller)); // the first frame that shows a clip must not have to load it
    plan->FirstState = controller->First.empty() ? 0 : plan->Find(HashOf(controller->First));
    if (plan->States.empty()) plan->FirstState = -1;
    known = {controller, plan};
    return plan;
}

namespace {
struct ControllerNameMapping {
    std::string Code, Controller;
};
struct ControllerNamesFile {
    std::vector<ControllerNameMapping> Names;
};
DESCRIBE(ControllerNameMapping, Code, Controller)
DESCRIBE(ControllerNamesFile, Names)
} // namespace

int AnimationHashOf(const std::string& name) {
    static const auto others = [] {
        std::unordered_map<std::string, int> hashes;
        if (const auto file = Load<ControllerNamesFile>("names"))
            for (const ControllerNameMapping& other : file->Names) hashes[other.Code] = HashOrZero(other.Controller);
        return hashes;
    }();
    const auto other = others.find(name);
    return other == others.end() ? HashOf(name) : other->second;
}
void SetFieldsToNameHashes(const TypeInfo& type, void* record) {
    for (const ReflectedFieldInfo& field : type.Fields)
        field.Type().SetInteger(field.GetFieldAddress(record), AnimationHashOf(field.Name));
}
