/*
 * Keeps the scenes, the objects in them and their components, and moves them all forward one frame
 * at a time. Objects and components enter through `AddToScene`, which calls Awake and then
 * OnEnable, wait in `NewlyEnabled`, and reach the sorted hook lists when `StartNewComponents` next
 * runs. `StepFrame` sets the order of everything else: input, fixed steps, Update, waits and
 * tweens, LateUpdate, destruction, drawing. Destruction runs the hooks first and frees the memory
 * only in `DestroyMarkedObjects`, so raw pointers stay readable until then. All of this works on
 * the single `EngineState`, while the phase callbacks live in a separate list.
 */
#include "platform/core/Engine.h"

#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/EngineInternals.h"
#include "platform/core/Objects.h"
#include "platform/core/Routine.h"
#include "platform/core/StepInterpolation.h"

// `StepFrame` adds one before any phase or hook runs, so code that runs ahead of the first frame
// sees 1 and the first frame itself is 2.
uint64_t EngineInternals::Frame = 1;

namespace {
struct SceneEntry {
    std::string Name;
    int Index = -1; // the scene's number in scenes/order.xml; -1 if it has none
    // False marks a free slot. Entries are not erased when a scene goes, because the position in
    // `Scenes` is the scene's number in `SceneObject::Scene` and `CurrentScene`.
    bool IsLoaded = true;
    std::vector<std::unique_ptr<SceneObject>> Roots;
};
struct FramePhaseCallback {
    FramePhase When;
    int Order;
    std::function<void(float)> Call;
};
struct EngineState {
    std::vector<SceneEntry> Scenes{1}; // the first scene is `PersistentScene`, whose objects survive a change of scene
    int CurrentScene = 0;
    // Enabled components, sorted by order number, in a list for each hook: FixedUpdate, Update, LateUpdate.
    std::array<std::vector<Behaviour*>, 3> EnabledComponents;
    std::vector<Behaviour*> NewlyEnabled; // not yet in `EnabledComponents`, because its lists must not grow while a hook runs
    // These are `Ref`s, so an entry whose object has been destroyed in the meantime is found empty
    // and skipped.
    std::vector<Ref<SceneObject>> ObjectsToDestroy;
    std::vector<Ref<Behaviour>> ComponentsToDestroy;
    // Destroyed objects are freed only at the end of the frame, because their functions may still be running.
    std::vector<std::unique_ptr<SceneObject>> DestroyedObjects;
    std::vector<std::unique_ptr<Behaviour>> DestroyedComponents;
    // Game seconds that no fixed step has used up yet, and real seconds since the last fixed step
    // began.
    double FixedStepAccumulator = 0, RealTimeSinceFixedStep = 0;
    float SecondsSinceLastDrawnFrame = 0;
};
EngineState& GetEngineState() {
    static EngineState world;
    return world;
}
std::vector<FramePhaseCallback>& FramePhaseCallbacks() { // created on first use, because modules register functions before `main`
    static std::vector<FramePhaseCallback> calls;
    return calls;
}

// An exception ends only the hook that threw it, and the caller carries on as if the hook had
// returned. A component whose Awake throws therefore still counts as awoken and is not given a
// second Awake.
template <class F> void CallAndLogErrors(const Behaviour& component, const char* what, F&& call) {
    try {
        call();
    } catch (...) { LogCaughtException(what, &component); }
}

// The callbacks of all phases share one list sorted by order number, so filtering it by phase
// keeps the order within the phase. The loop walks the list itself, so a callback must not
// register another one.
void RunPhase(FramePhase phase, float seconds) {
    for (const FramePhaseCallback& entry : FramePhaseCallbacks())
        if (entry.When == phase) InvokeCallback("turn of a module", {}, entry.Call, seconds);
}
} // namespace

bool OnFramePhase(FramePhase phase, int order, std::function<void(float seconds)> call) {
    auto& calls = FramePhaseCallbacks();
    // `upper_bound` puts a callback behind those with the same number, so equal numbers run in the
    // order of registration. With 0, 10, 10, 20 in the list, a new 10 goes to index 3, just before
    // the 20.
    const auto place = std::upper_bound(calls.begin(), calls.end(), order,
                                        [](int wanted, const FramePhaseCallback& entry) { return wanted < entry.Order; });
    calls.insert(place, {phase, order, std::move(call)});
    return true;
}

void EngineInternals::RemoveRoutine(Behaviour& owner, const std::shared_ptr<RoutineState>& root) {
    Engine::RemoveRoutine(owner, root);
}
void Engine::RemoveRoutine(Behaviour& owner, const std::shared_ptr<RoutineState>& root) { std::erase(owner.Routines, root); }

std::unique_ptr<SceneObject> Engine::CreateObject(std::string name) {
    std::unique_ptr<SceneObject> object(new SceneObject());
    object->Name = std::move(name);
    return object;
}

SceneObject& Engine::Attach(SceneObject& parent, std::unique_ptr<SceneObject> child) {
    child->ParentObject = &parent;
    // Clearing the flag first lets `MarkWorldMatrixStale` start from an object that counts as up
    // to date, even if the child was already marked under its former place.
    child->IsWorldMatrixStale = false;
    child->MarkWorldMatrixStale();
    parent.ChildObjects.push_back(std::move(child));
    return *parent.ChildObjects.back();
}

Behaviour& Engine::Attach(SceneObject& object, std::unique_ptr<Behaviour> component) {
    component->OwnerObject = &object;
    object.Components.push_back(std::move(component));
    return *object.Components.back();
}

// These overloads only write the fields and call no hook. They are meant for objects that are not
// in a scene yet, where `AddToScene` later works out `ActiveInScene` from them.
void Engine::SetInitialState(SceneObject& object, bool active) { object.Active = active; }
void Engine::SetInitialState(Behaviour& component, bool enabled, int order) {
    component.Enabled = enabled;
    component.Order = order;
}

// The vector is allocated once and never freed, so templates stay valid even while static objects
// are being destroyed at exit. The returned pointer has a deleter that does nothing, because the
// vector remains the owner. Growing the vector moves only the `unique_ptr`s, not the objects.
std::shared_ptr<SceneObject> Engine::StoreTemplate(std::unique_ptr<SceneObject> root) {
    static auto& all = *new std::vector<std::unique_ptr<SceneObject>>;
    all.push_back(std::move(root));
    return {all.back().get(), [](SceneObject*) {}};
}

// A parentless object with a negative scene number is looked up among the roots of scene 0. It
// need not be there, so callers have to handle a search that finds nothing.
std::vector<std::unique_ptr<SceneObject>>& Engine::SiblingsOf(const SceneObject& object) {
    return object.ParentObject ? object.ParentObject->ChildObjects
                               : GetEngineState().Scenes.at(static_cast<size_t>(std::max(0, object.Scene))).Roots;
}

namespace {
// Visits a parent before its children. The loop reads the child list anew at each step, because
// `visit` may run hooks that add or remove children.
void ForEachObject(SceneObject& object, const std::function<void(SceneObject&)>& visit) {
    visit(object);
    for (size_t i = 0; i < Engine::ChildrenOf(object).size(); ++i) ForEachObject(*Engine::ChildrenOf(object)[i], visit);
}
} // namespace

// With a parent, the parent's scene replaces the `scene` argument. Without one, `scene` must be
// the number of an existing entry, or `at` throws.
void Engine::AddToScene(std::vector<std::unique_ptr<SceneObject>> roots, SceneObject* parent, int scene) {
    if (parent) scene = parent->Scene;
    std::vector<Ref<Behaviour>> components;
    std::vector<SceneObject*> entered;
    for (auto& root : roots) {
        SceneObject& object = *root;
        entered.push_back(&object);
        if (parent)
            Attach(*parent, std::move(root));
        else
            GetEngineState().Scenes.at(static_cast<size_t>(scene)).Roots.push_back(std::move(root));
    }
    if (scene < 0) return; // the parent is a template, whose hooks are never called
    for (SceneObject* root : entered)
        ForEachObject(*root, [&](SceneObject& object) {
            object.Scene = scene;
            // This relies on parents being visited first: the parent's `ActiveInScene` is already
            // final here. An active child under an inactive parent gets false, and so does
            // everything below it.
            object.ActiveInScene = object.Active && (!object.ParentObject || object.ParentObject->ActiveInScene);
            for (const auto& component : object.Components) components.emplace_back(component.get());
        });
    // The components of all the new roots are sorted together, so order numbers hold across
    // objects. The stable sort leaves equal numbers in the order of the tree.
    std::stable_sort(components.begin(), components.end(), [](const auto& a, const auto& b) { return a->Order < b->Order; });
    // Every Awake in the batch runs before `UpdateEnabledState` is called for the batch below.
    // Awake also runs for components on inactive objects. The `Ref` test skips components that an
    // earlier Awake has destroyed.
    for (const auto& component : components)
        if (component && !component->Awoken) {
            component->Awoken = true;
            CallAndLogErrors(*component, "Awake", [&] { component->Awake(); });
        }
    for (const auto& component : components)
        if (component) UpdateEnabledState(*component);
}

void Engine::Wake(Behaviour& component) {
    // Awake may destroy its own component, and this `Ref` then turns empty, so the component is
    // not enabled afterwards.
    const Ref<Behaviour> woken(&component);
    component.Awoken = true;
    CallAndLogErrors(component, "Awake", [&] { component.Awake(); });
    if (woken) UpdateEnabledState(component);
}

// Brings `ActiveAndEnabled` in line with the conditions it depends on and calls OnEnable or
// OnDisable only when the result changes. Call it after changing any of those conditions; a call
// without a change does nothing.
void Engine::UpdateEnabledState(Behaviour& component) {
    const bool isLive = component.Awoken && component.Enabled && !component.Destroyed && component.OwnerObject &&
                        component.OwnerObject->ActiveInScene;
    if (isLive == component.ActiveAndEnabled) return;
    // Set before the hook runs, so that a nested call from OnEnable or OnDisable compares against
    // the new state and does not repeat the hook.
    component.ActiveAndEnabled = isLive;
    EngineState& world = GetEngineState();
    if (isLive) {
        world.NewlyEnabled.push_back(&component);
        CallAndLogErrors(component, "OnEnable", [&] { component.OnEnable(); });
    } else {
        // The entry is overwritten with null, not erased, because `CallUpdateHooks` may be walking
        // this list by index and would otherwise skip a component. A set bit in `MissingHooks`
        // means that the component is not in that list: with the value 5 (binary 101) only list 1,
        // Update, is searched.
        for (size_t hook = 0; hook < world.EnabledComponents.size(); ++hook)
            if (!(component.MissingHooks >> hook & 1))
                std::replace(world.EnabledComponents[hook].begin(), world.EnabledComponents[hook].end(), &component,
                             static_cast<Behaviour*>(nullptr));
        std::erase(world.NewlyEnabled, &component);
        CallAndLogErrors(component, "OnDisable", [&] { component.OnDisable(); });
    }
}

// Recomputes `ActiveInScene` from the object's own flag and its parent, then goes down the tree.
// It stops where the value does not change, since nothing below can change either.
void Engine::PropagateActive(SceneObject& object) {
    if (object.Scene < 0) return;
    const bool isActive = object.Active && !object.Destroyed && (!object.ParentObject || object.ParentObject->ActiveInScene);
    if (isActive == object.ActiveInScene) return;
    object.ActiveInScene = isActive;
    const Ref<SceneObject> held(&object);
    for (size_t i = 0; held && i < object.Components.size(); ++i) {
        UpdateEnabledState(*object.Components[i]);
        // Routines stop when the object becomes inactive, after OnDisable has run.
        // `UpdateEnabledState` does not stop them itself. The conditions are tested again because
        // OnDisable may have destroyed the object or shortened its component list.
        if (!isActive && held && i < object.Components.size()) object.Components[i]->StopRoutines();
        // If a hook has called SetActive on this object, SetActive has already updated the other components and the children.
        if (held && object.ActiveInScene != isActive) return;
    }
    for (size_t i = 0; held && i < object.ChildObjects.size(); ++i) PropagateActive(*object.ChildObjects[i]);
}

// Changes only the owner, `ParentObject` and the scene numbers; `ActiveInScene` and the world
// matrix stay as they were. The object goes to the end of its new siblings, even if the parent is
// the same.
void Engine::Reparent(SceneObject& object, SceneObject* parent) {
    // This has to be looked up before `ParentObject` changes, because `SiblingsOf` reads it to
    // find the list that owns the object now.
    auto& siblings = SiblingsOf(object);
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& sibling) { return sibling.get() == &object; });
    if (place == siblings.end()) throw std::logic_error("\"" + EngineInternals::PathForLog(object) + "\" is in no scene");
    std::unique_ptr<SceneObject> taken = std::move(*place);
    siblings.erase(place);
    const int scene = parent ? parent->Scene : std::max(0, object.Scene);
    object.ParentObject = parent;
    if (parent)
        parent->ChildObjects.push_back(std::move(taken));
    else
        GetEngineState().Scenes.at(static_cast<size_t>(scene)).Roots.push_back(std::move(taken));
    ForEachObject(object, [scene](SceneObject& each) { each.Scene = scene; });
}

// Does nothing for an object that has a parent, is already in the scene or is not found among its
// siblings. No hooks run, because being moved does not change whether the object is active.
void Engine::MoveRoot(SceneObject& root, int scene) {
    if (root.ParentObject || root.Scene == scene) return;
    auto& from = SiblingsOf(root);
    const auto place = std::find_if(from.begin(), from.end(), [&](const auto& sibling) { return sibling.get() == &root; });
    if (place == from.end()) return;
    std::unique_ptr<SceneObject> taken = std::move(*place);
    from.erase(place);
    GetEngineState().Scenes.at(static_cast<size_t>(scene)).Roots.push_back(std::move(taken));
    ForEachObject(root, [scene](SceneObject& each) { each.Scene = scene; });
}

int Engine::CurrentScene() { return GetEngineState().CurrentScene; }

int Engine::AddLoadedScene(std::string name, int index) {
    EngineState& world = GetEngineState();
    // The search starts at 1, because slot 0 is the persistent scene. If slot 1 is loaded and slot
    // 2 is free, the new scene becomes number 2; if none is free, it is appended. Either way the
    // other scenes keep their numbers.
    for (size_t i = 1; i < world.Scenes.size(); ++i)
        if (!world.Scenes[i].IsLoaded) {
            world.Scenes[i] = {std::move(name), index, true, {}};
            return static_cast<int>(i);
        }
    world.Scenes.push_back({std::move(name), index, true, {}});
    return static_cast<int>(world.Scenes.size()) - 1;
}

int Engine::FindScene(std::string_view name) {
    const EngineState& world = GetEngineState();
    for (size_t i = 1; i < world.Scenes.size(); ++i)
        if (world.Scenes[i].IsLoaded && world.Scenes[i].Name == name) return static_cast<int>(i);
    return -1;
}

void Engine::RemoveScene(int scene) {
    // `RootsOf` returns a copy, which is needed because each `DestroyNow` takes a root out of the
    // real list. A root that an earlier OnDestroy has already destroyed is still allocated, and
    // destroying it again has no effect.
    for (SceneObject* root : RootsOf(scene)) DestroyNow(Ref<SceneObject>(root));
    EngineState& world = GetEngineState();
    world.Scenes.at(static_cast<size_t>(scene)).IsLoaded = false;
    if (world.CurrentScene == scene) world.CurrentScene = PersistentScene;
}

void Engine::RemoveOtherScenes(int scene) {
    for (int i = 1; i < static_cast<int>(GetEngineState().Scenes.size()); ++i)
        if (i != scene && GetEngineState().Scenes[static_cast<size_t>(i)].IsLoaded) RemoveScene(i);
    // Set after the loop, because `RemoveScene` resets `CurrentScene` to the persistent scene when
    // it removes the current one.
    GetEngineState().CurrentScene = scene;
}

std::vector<SceneObject*> Engine::RootsOf(int scene) {
    std::vector<SceneObject*> roots;
    if (scene >= 0 && scene < static_cast<int>(GetEngineState().Scenes.size()))
        for (const auto& root : GetEngineState().Scenes[static_cast<size_t>(scene)].Roots) roots.push_back(root.get());
    return roots;
}

std::vector<SceneObject*> Engine::AllRoots() {
    std::vector<SceneObject*> roots;
    for (const SceneEntry& scene : GetEngineState().Scenes)
        for (const auto& root : scene.Roots) roots.push_back(root.get());
    return roots;
}

void ForEachBehaviour(Search search, const std::function<void(Behaviour&)>& visit) {
    for (SceneObject* root : Engine::AllRoots()) Engine::ForEachComponent(*root, search, visit);
}
void Engine::ForEachComponent(SceneObject& root, Search search, const std::function<void(Behaviour&)>& visit) {
    root.ForEachComponent(search, visit);
}

// Without a delay the object only joins a queue and stays fully usable until
// `DestroyMarkedObjects` runs. Queuing it twice is harmless, because the second entry is empty by
// the time it is reached.
void Destroy(Ref<SceneObject> object, float seconds) {
    if (!object) return;
    if (seconds <= 0)
        GetEngineState().ObjectsToDestroy.push_back(object);
    else
        Engine::DestroyLater(object, seconds);
}

void Destroy(Ref<Behaviour> component) {
    if (component) GetEngineState().ComponentsToDestroy.push_back(component);
}

bool Engine::IsMarkedForDestruction(const SceneObject& object) {
    const auto& doomed = GetEngineState().ObjectsToDestroy;
    if (doomed.empty()) return false;
    // Destroying an object takes its descendants with it, so an object also counts as marked when
    // one of its ancestors is in the queue.
    for (const SceneObject* each = &object; each; each = each->Parent().Get())
        if (std::ranges::any_of(doomed, [each](const auto& other) { return other.Get() == each; })) return true;
    return false;
}

// Calls OnDisable if the component was live, then OnDestroy if it was ever awoken. Setting
// `Destroyed` first makes `UpdateEnabledState` see it as not live and turns a nested call from
// these hooks into a no-op. References are invalidated last, so they still work inside the hooks.
// The memory is left to the owner.
void Engine::DestroyImmediately(Behaviour& component) {
    if (component.Destroyed) return;
    component.Destroyed = true;
    UpdateEnabledState(component);
    if (component.Awoken) CallAndLogErrors(component, "OnDestroy", [&] { component.OnDestroy(); });
    component.StopRoutines();
    component.InvalidateRefs();
}

void DestroyNow(Ref<SceneObject> object) {
    if (object) Engine::DestroyImmediately(*object);
}

void Engine::DestroyImmediately(SceneObject& object) {
    if (object.Destroyed) return;
    object.Destroyed = true;
    // With `Destroyed` set, this switches the whole subtree off, so the OnDisable hooks run before
    // the loop below starts calling OnDestroy.
    PropagateActive(object);
    ForEachObject(object, [](SceneObject& each) {
        for (size_t i = 0; i < each.Components.size(); ++i) DestroyImmediately(*each.Components[i]);
        each.Destroyed = true;
        each.InvalidateRefs();
    });
    // Looked up only now, because the hooks above may have changed the sibling list. Children stay
    // inside the object and are freed together with it.
    auto& siblings = SiblingsOf(object);
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& sibling) { return sibling.get() == &object; });
    if (place == siblings.end()) return;
    GetEngineState().DestroyedObjects.push_back(std::move(*place));
    siblings.erase(place);
}

void Engine::NotifyContact(Behaviour& component, Collider& other, Contact contact) {
    CallAndLogErrors(component, "contact", [&] {
        if (contact == Contact::Enters)
            component.OnTriggerEnter(other);
        else if (contact == Contact::Leaves)
            component.OnTriggerExit(other);
        else
            component.OnCollision(other);
    });
}
void Engine::CallOnPose(Behaviour& component, Animator& animator) {
    CallAndLogErrors(component, "OnPose", [&] { component.OnPose(animator); });
}

// Adds newly enabled components to `EnabledComponents`, and calls Start on each component that is enabled for the first time.
void Engine::StartNewComponents() {
    EngineState& world = GetEngineState();
    // A Start may enable or create more components, which land in `NewlyEnabled`, so passes repeat
    // until none are left. They then take part in the hook that is about to run.
    while (!world.NewlyEnabled.empty()) {
        for (auto& live : world.EnabledComponents)
            std::erase(live, nullptr); // `upper_bound` below would read the `Order` of a null pointer
        // No hook runs until all of `arrived` has been inserted, so raw pointers are enough here.
        // `starting` needs `Ref`s, because one Start may destroy a component that is still waiting
        // for its own.
        const auto arrived = std::exchange(world.NewlyEnabled, {});
        std::vector<Ref<Behaviour>> starting;
        for (Behaviour* component : arrived) {
            for (size_t hook = 0; hook < world.EnabledComponents.size(); ++hook) {
                if (component->MissingHooks >> hook & 1) continue;
                auto& live = world.EnabledComponents[hook];
                // A component goes behind those with an equal order number: 5 inserted into 0, 5,
                // 5, 10 lands at index 3.
                live.insert(std::upper_bound(live.begin(), live.end(), component->Order,
                                             [](int order, const Behaviour* other) { return order < other->Order; }),
                            component);
            }
            if (!component->Started) starting.emplace_back(component);
        }
        std::stable_sort(starting.begin(), starting.end(), [](const auto& a, const auto& b) { return a->Order < b->Order; });
        // A component that an earlier Start has disabled is passed over with `Started` still
        // false, so it gets its Start when it is next enabled.
        for (const auto& component : starting)
            if (component && component->ActiveAndEnabled && !component->Started) {
                component->Started = true;
                CallAndLogErrors(*component, "Start", [&] { component->Start(); });
            }
    }
}

void Engine::CallUpdateHooks(size_t which) {
    StartNewComponents();
    static constexpr std::array<void (Behaviour::*)(), 3> Hooks{&Behaviour::FixedUpdate, &Behaviour::Update,
                                                                &Behaviour::LateUpdate};
    static constexpr std::array Names{"FixedUpdate", "Update", "LateUpdate"};
    // While the loop runs, hooks can turn entries into null but do not insert any, because new
    // components wait in `NewlyEnabled`. The index therefore stays valid, and the nulls are
    // removed after the loop.
    std::vector<Behaviour*>& live = GetEngineState().EnabledComponents[which];
    for (size_t i = 0; i < live.size(); ++i)
        if (Behaviour* component = live[i]) {
            try {
                (component->*Hooks[which])();
            } catch (...) { LogCaughtException(Names[which], component); }
            // If the bit for this hook is set once the call has returned, the component leaves
            // this list and is not called for it again. The entry is read anew, because the hook
            // may have disabled its own component.
            if (live[i] && live[i]->MissingHooks >> which & 1) live[i] = nullptr;
        }
    std::erase(live, nullptr);
}

void Engine::DestroyMarkedObjects() {
    EngineState& world = GetEngineState();
    // The loop uses an index, because an OnDestroy may mark further objects for destruction.
    for (size_t i = 0; i < world.ObjectsToDestroy.size(); ++i) DestroyNow(world.ObjectsToDestroy[i]);
    world.ObjectsToDestroy.clear();
    // Objects are handled first, so components that went with their object are empty `Ref`s here.
    // An object marked by an OnDestroy in this loop stays in the queue until the next call.
    for (size_t i = 0; i < world.ComponentsToDestroy.size(); ++i)
        if (Behaviour* component = world.ComponentsToDestroy[i].Get()) {
            auto& components = component->OwnerObject->Components;
            const auto place =
                std::find_if(components.begin(), components.end(), [&](const auto& each) { return each.get() == component; });
            DestroyImmediately(*component);
            if (place == components.end()) continue;
            world.DestroyedComponents.push_back(std::move(*place));
            components.erase(place);
        }
    world.ComponentsToDestroy.clear();
    for (auto& live : world.EnabledComponents) std::erase(live, nullptr);
    // Memory is freed only here, after the hooks have run and the lists have dropped their
    // pointers.
    world.DestroyedComponents.clear();
    world.DestroyedObjects.clear();
}

void Engine::StepFrame(float seconds, bool isSeen) {
    EngineState& world = GetEngineState();
    // A frame counts for at most 0.1 s, so after a stall of 2 s the game moves on by 0.1 s times
    // the time scale and does not run a long burst of fixed steps.
    const float real = std::clamp(seconds, 0.0f, 0.1f), game = real * EngineInternals::TimeScaleForFrame(real);
    ++EngineInternals::Frame;
    EngineInternals::AdvanceClocks(game, real);
    RunPhase(FramePhase::Input, real);
    RunPhase(FramePhase::Services, real);

    world.FixedStepAccumulator += game;
    world.RealTimeSinceFixedStep += real;
    // The small margin keeps rounding errors from delaying a step by a whole frame. A remainder of
    // `FixedStep` - 5e-7 still runs a step and leaves -5e-7 in the accumulator.
    constexpr double nearly = Time::FixedStep - 1e-6;
    while (world.FixedStepAccumulator >= nearly) {
        world.FixedStepAccumulator -= Time::FixedStep;
        StepInterpolation::BeginRecordingMoves();
        // The first step in a frame gets all the real time since the previous step, and further
        // steps in the same frame get 0, so real time is not counted twice.
        EngineInternals::SetTimeDeltasToFixedStep(static_cast<float>(std::exchange(world.RealTimeSinceFixedStep, 0)));
        CallUpdateHooks(0);
        RunPhase(FramePhase::FixedStep, Time::FixedStep);
        EngineInternals::ResumeWaits(ResumePoint::FixedStep);
        EngineInternals::SetTimeDeltasToFrame();
        StepInterpolation::EndRecordingMoves();
        // a time scale of 0 stops the game at once, so steps that are still due are dropped
        if (Time::Scale() == 0) world.FixedStepAccumulator = 0;
    }

    CallUpdateHooks(1);
    EngineInternals::RunNextFrameCalls();
    EngineInternals::ResumeWaits(ResumePoint::Frame);
    EngineInternals::RunTimedCalls();
    EngineInternals::StepTweens(Time::Delta(), Time::RealDelta());
    RunPhase(FramePhase::Animators, Time::Delta());
    // LateUpdate follows the tweens and the animators, so it can read or correct what they have
    // set in this frame.
    CallUpdateHooks(2);
    EngineInternals::ResumeWaits(ResumePoint::EndOfFrame);
    // Comes before the draw phase, so objects destroyed in this frame are no longer drawn.
    DestroyMarkedObjects();
    world.SecondsSinceLastDrawnFrame += real;
    // Drawing receives the time of the skipped frames as well: after two unseen frames of 0.02 s,
    // a seen one of 0.02 s passes 0.06. A skipped draw gets only its own frame's time.
    isSeen ? RunPhase(FramePhase::Draw, std::exchange(world.SecondsSinceLastDrawnFrame, 0.0f))
           : RunPhase(FramePhase::SkippedDraw, real);
    RunPhase(FramePhase::FrameEnd, real);
}

// Draws again with 0 seconds, so the callbacks are not told that time has passed and nothing else
// in the frame runs.
void Engine::Draw() { RunPhase(FramePhase::Draw, 0); }

// The time that the fixed steps have reached: with the clock at 10.0 and 0.005 s left over, 9.995.
// Inside a step, that step's time has already been taken off the accumulator.
double Engine::FixedStepTime() { return Time::Now() - GetEngineState().FixedStepAccumulator; }
float Engine::FixedStepFraction() {
    // The share of the next step that has already passed. The clamp is needed because the
    // accumulator can be slightly below zero after a step that ran early by the margin in
    // `StepFrame`.
    return static_cast<float>(std::clamp(GetEngineState().FixedStepAccumulator / Time::FixedStep, 0.0, 1.0));
}

void Engine::NotifyAppPaused(bool paused) {
    ForEachBehaviour(Search::Active, [&](Behaviour& component) {
        CallAndLogErrors(component, "OnAppPause", [&] { component.OnAppPause(paused); });
    });
}
void Engine::NotifyAppFocused(bool focused) {
    ForEachBehaviour(Search::Active, [&](Behaviour& component) {
        CallAndLogErrors(component, "OnAppFocus", [&] { component.OnAppFocus(focused); });
    });
}

void Engine::DestroyAllScenes() {
    // The limit of eight also ends the loop when hooks create new objects every time.
    for (int round = 0; round < 8 && !AllRoots().empty(); ++round) // several rounds, because an OnDestroy may create new objects
        for (SceneObject* root : AllRoots()) DestroyNow(Ref<SceneObject>(root));
    DestroyMarkedObjects();
    EngineInternals::ClearTweens();
    EngineInternals::DestroyTasksAndWaits();
    // Leaves one empty persistent scene and clears the accumulators, so scene numbers obtained
    // earlier are no longer valid. The frame phase callbacks are not part of this state and stay
    // registered.
    GetEngineState() = EngineState();
}
