#pragma once
#include "platform/core/Ref.h"
#include "platform/core/Routine.h"
#include "platform/maths/Maths.h"

class Animator;
class Collider;
class SceneObject;
struct Engine;
struct AnyValue;

enum class KeepTransform { World, Local };
enum class Search { All, Active };

// A component of a scene object. The engine calls its hooks, which are the virtual functions below. If a hook throws, the engine
// logs the exception and goes on.
class Behaviour : public RefTarget {
public:
    Behaviour();
    virtual ~Behaviour();
    SceneObject& Object() const;
    bool IsEnabled() const { return Enabled; } // only the component's own setting: also true while its object is inactive
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return Awoken && ActiveAndEnabled; }

    RoutineHandle Run(Routine routine); // runs the routine at once, up to its first wait
    void Stop(RoutineHandle routine);
    void StopRoutines();

    // Calls a member function after a delay in game time, which also passes while the object is inactive. Even without a delay,
    // the function is only called after `Invoke` has returned.
    template <class C> void Invoke(void (C::*call)(), float seconds) { AddTimedCall(KeyOf(call), BindCall(call), seconds, 0); }
    template <class C> void InvokeEvery(void (C::*call)(), float seconds) {
        AddTimedCall(KeyOf(call), BindCall(call), seconds, seconds);
    }
    template <class C> void CancelInvoke(void (C::*call)()) { CancelTimedCalls(KeyOf(call)); }
    void CancelInvokes();

protected:
    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {}
    virtual void FixedUpdate();
    virtual void Update();
    virtual void LateUpdate();
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}
    virtual void OnCollision(Collider&) {}
    virtual void OnPose(Animator&) {}
    virtual void OnAppPause(bool) {}
    virtual void OnAppFocus(bool) {}

private:
    // the bytes of a member function pointer, by which `CancelInvoke` finds the calls
    using MemberFunctionKey = std::array<uintptr_t, 2>;
    template <class C> static MemberFunctionKey KeyOf(void (C::*call)()) {
        MemberFunctionKey key{};
        static_assert(sizeof(call) <= sizeof(key));
        std::memcpy(key.data(), &call, sizeof(call));
        return key;
    }
    template <class C> std::function<void()> BindCall(void (C::*call)()) {
        return [this, call] { (dynamic_cast<C*>(this)->*call)(); };
    }
    void AddTimedCall(MemberFunctionKey key, std::function<void()> call, float seconds, float every);
    void CancelTimedCalls(MemberFunctionKey key);

    friend struct Engine;
    friend class SceneObject;
    SceneObject* OwnerObject = nullptr;
    std::vector<std::shared_ptr<RoutineState>> Routines;
    int Order = 0;
    uint8_t MissingHooks = 0; // a bit for each hook that the class does not override: 1 FixedUpdate, 2 Update, 4 LateUpdate
    bool Enabled = true, ActiveAndEnabled = false, Awoken = false, Started = false, Destroyed = false;
};

// A named object in a scene, with its transform, its components and its children.
class SceneObject : public RefTarget {
public:
    std::string Name, Tag;
    int Layer = 0;

    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = {});
    ~SceneObject();

    bool IsActive() const { return Active; }
    bool IsActiveInScene() const { return ActiveInScene; }
    void SetActive(bool active);
    void KeepAcrossScenes();

    Ref<SceneObject> Parent() const { return ParentObject; }
    void SetParent(Ref<SceneObject> parent, KeepTransform placement = KeepTransform::World);
    std::vector<Ref<SceneObject>> Children() const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // -1 moves the object to the end

    Vec3 Position() const;
    void SetPosition(Vec3 world);
    Quat Rotation() const;
    void SetRotation(Quat world);
    Vec3 LocalPosition() const { return ComputeTransformsIfStale(), PositionInParent; }
    void SetLocalPosition(Vec3 position);
    Quat LocalRotation() const { return ComputeTransformsIfStale(), RotationInParent; }
    void SetLocalRotation(Quat rotation);
    Vec3 LocalScale() const { return ComputeTransformsIfStale(), ScaleInParent; }
    void SetLocalScale(Vec3 scale);
    const Mat4& LocalToWorld() const;

    // Finds a descendant by its name or by a path such as "Hand/Bat" or "../Stumps". If several fit, the first in hierarchy order
    // counts.
    Ref<SceneObject> Find(std::string_view name, Search search = Search::All) const;

    template <class T> Ref<T> Add() {
        auto component = std::make_unique<T>();
        T* added = component.get();
        AttachComponent(std::move(component));
        return added;
    }
    // `Get`, `InParents` and `InChildren` find components of a class, of its derived classes or of an interface. Searches begin
    // with the object itself.
    template <class T> Ref<T> Get() const {
        for (const auto& component : Components)
            if (T* found = CastTo<T>(component.get())) return found;
        return {};
    }
    template <class T> Ref<T> InParents() const {
        for (const SceneObject* object = this; object; object = object->ParentObject)
            if (Ref<T> found = object->Get<T>()) return found;
        return {};
    }
    template <class T> std::vector<Ref<T>> InChildren(Search search = Search::All) const {
        std::vector<Ref<T>> found;
        ForEachComponent(search, [&](Behaviour& component) {
            if (T* match = CastTo<T>(&component)) found.emplace_back(match);
        });
        return found;
    }
    const std::vector<std::unique_ptr<Behaviour>>& AllComponents() const { return Components; }

private:
    SceneObject() = default;
    template <class T> static T* CastTo(Behaviour* component) {
        if constexpr (std::is_same_v<T, Behaviour>)
            return component;
        else
            return dynamic_cast<T*>(component);
    }
    void MarkWorldMatrixStale(); // marks the world matrices of this object and its descendants for recomputation
    void ComputeTransformsIfStale() const {
        if (IsWorldMatrixStale) UpdateDeferredTransforms(); // objects without a stale matrix have no pending transforms
    }
    void UpdateDeferredTransforms() const;
    void ForEachComponent(Search search, const std::function<void(Behaviour&)>& visit) const;
    void AttachComponent(std::unique_ptr<Behaviour> component);

    friend struct Engine;
    friend struct StepInterpolation;
    friend class Behaviour;
    SceneObject* ParentObject = nullptr;
    std::vector<std::unique_ptr<SceneObject>> ChildObjects;
    std::vector<std::unique_ptr<Behaviour>> Components;
    Vec3 PositionInParent{0}, ScaleInParent{1};
    Quat RotationInParent{1, 0, 0, 0};
    mutable Mat4 WorldMatrix{1};
    mutable bool IsWorldMatrixStale = true;
    uint32_t LastMovedStep = 0;
    bool Active = true, ActiveInScene = false, Destroyed = false;
    int Scene = -1; // the number of the object's scene; -1 for a template, or before the object is added to a scene
};

Ref<SceneObject> Instantiate(const SceneObject& original, Ref<SceneObject> parent = {});
// Creates an object that is in no scene, so that its hooks are never called. For code that generates assets.
std::shared_ptr<SceneObject> MakeTemplate(std::string name);
// Destroys an object at the end of the frame, or after so many seconds of game time.
void Destroy(Ref<SceneObject> object, float seconds = 0);
void Destroy(Ref<Behaviour> component);
void DestroyNow(Ref<SceneObject> object);
// Visits the components of all scenes in hierarchy order.
void ForEachBehaviour(Search search, const std::function<void(Behaviour&)>& visit);
template <class T> std::vector<Ref<T>> FindAllInScenes(Search search = Search::All) {
    std::vector<Ref<T>> found;
    ForEachBehaviour(search, [&](Behaviour& component) {
        if (T* match = dynamic_cast<T*>(&component)) found.emplace_back(match);
    });
    return found;
}
template <class T> Ref<T> FindFirstInScenes(Search search = Search::All) {
    const auto found = FindAllInScenes<T>(search);
    return found.empty() ? Ref<T>() : found.front();
}
std::vector<Ref<SceneObject>> FindByTag(std::string_view tag);
Ref<SceneObject> FindByName(std::string_view name, Search search = Search::All);
