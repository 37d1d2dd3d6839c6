// Long-lived services: MBSingleton<T> lives in the scenes, Singleton<T> is a plain object, CObjectBehaviourSingleton<T> also has
// the life cycle of a CObjectBehaviour.
#pragma once

class CObjectBehaviour;

class ISingleton {
public:
    virtual ~ISingleton() = default;
    virtual void OnInstanceCreated() = 0;
};

// Finds the one object of a type in the scenes, or makes one that survives them. With it: whether there is no other.
std::pair<Behaviour*, bool> FindSingleton(const std::type_info& type, bool (*is)(Behaviour&), Behaviour* (*add)(SceneObject&));

template <class T, class Base> class SceneSingleton : public Base {
public:
    static Ref<T> Instance() {
        if (_instance) return _instance;
        const auto [found, isAlone] = FindSingleton(
            typeid(T), [](Behaviour& component) { return dynamic_cast<T*>(&component) != nullptr; },
            [](SceneObject& object) -> Behaviour* {
                if constexpr (std::is_abstract_v<T>)
                    return nullptr;
                else
                    return object.Add<T>().Get();
            });
        _instance = dynamic_cast<T*>(found);
        if (auto* created = dynamic_cast<ISingleton*>(found); created && isAlone) created->OnInstanceCreated(); // may ask for it
        return _instance;
    }
    virtual void Initialize() {}

protected:
    static inline Ref<T> _instance;
};

template <class T> class MBSingleton : public SceneSingleton<T, Behaviour> {};

template <class T> class CObjectBehaviourSingleton : public SceneSingleton<T, CObjectBehaviour> {
public:
    virtual Routine SetupAvatar() { co_await NextFrame(); }
    virtual Routine Resume_SetupAvatar() { co_await NextFrame(); }
    virtual Routine SetupAvatarForNets() { co_await NextFrame(); }
    virtual void DestroyAvatar() {}
};

// The type makes `Singleton<T>` its friend and keeps its constructor to itself.
template <class T> class Singleton {
public:
    static T& Instance() {
        static_assert(!std::is_default_constructible_v<T>, "a public constructor makes it impossible to have just one");
        static T* s_tInstance = nullptr;
        if (!s_tInstance) {
            IsBeingCreated = true;
            s_tInstance = new T(); // lives as long as the process
            IsBeingCreated = false;
            if constexpr (std::is_base_of_v<ISingleton, T>) s_tInstance->OnInstanceCreated();
        }
        return *s_tInstance;
    }
    static bool IsInstanceBeingCreated() { return IsBeingCreated; }
    virtual void Initialize() {}
    virtual ~Singleton() = default;

protected:
    Singleton() = default;

private:
    static inline bool IsBeingCreated = false;
};

// Makes the object it stands on survive scene loads.
class CDontDestroy : public Behaviour {
protected:
    void Start() override { Object().KeepOverScenes(); }
};
