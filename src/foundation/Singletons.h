// Base classes for services that exist once. `MBSingleton` is a component in a scene, `CObjectBehaviourSingleton` is a component
// that is also a `CObjectBehaviour`, and `Singleton` is a plain object.
#pragma once

class CObjectBehaviour;

class ISingleton {
public:
    virtual ~ISingleton() = default;
    virtual void OnInstanceCreated() = 0;
};

// Finds the component of this type in the loaded scenes, or creates one that survives a change of scenes. The result also tells
// whether there is only one.
std::pair<Behaviour*, bool> FindOrCreateSingleton(const std::type_info& type, bool (*is)(Behaviour&),
                                                  Behaviour* (*add)(SceneObject&));

template <class T, class Base> class SingletonComponent : public Base {
public:
    static Ref<T> Instance() {
        if (_instance) return _instance;
        const auto [found, isAlone] = FindOrCreateSingleton(
            typeid(T), [](Behaviour& component) { return dynamic_cast<T*>(&component) != nullptr; },
            [](SceneObject& object) -> Behaviour* {
                if constexpr (std::is_abstract_v<T>)
                    return nullptr;
                else
                    return object.Add<T>().Get();
            });
        _instance = dynamic_cast<T*>(found);
        // called after `_instance` is set, because `OnInstanceCreated` may use it
        if (auto* created = dynamic_cast<ISingleton*>(found); created && isAlone) created->OnInstanceCreated();
        return _instance;
    }
    virtual void Initialize() {}

protected:
    static inline Ref<T> _instance;
};

template <class T> class MBSingleton : public SingletonComponent<T, Behaviour> {};

template <class T> class CObjectBehaviourSingleton : public SingletonComponent<T, CObjectBehaviour> {
public:
    virtual Routine SetupAvatar() { co_await NextFrame(); }
    virtual Routine Resume_SetupAvatar() { co_await NextFrame(); }
    virtual Routine SetupAvatarForNets() { co_await NextFrame(); }
    virtual void DestroyAvatar() {}
};

// The derived class must have a private constructor and declare `Singleton<T>` as a friend.
template <class T> class Singleton {
public:
    static T& Instance() {
        static_assert(!std::is_default_constructible_v<T>, "a public constructor makes it impossible to have just one");
        static T* s_tInstance = nullptr;
        if (!s_tInstance) {
            IsSingletonBeingCreated = true;
            s_tInstance = new T(); // never destroyed
            IsSingletonBeingCreated = false;
            if constexpr (std::is_base_of_v<ISingleton, T>) s_tInstance->OnInstanceCreated();
        }
        return *s_tInstance;
    }
    static bool IsInstanceBeingCreated() { return IsSingletonBeingCreated; }
    virtual void Initialize() {}
    virtual ~Singleton() = default;

protected:
    Singleton() = default;

private:
    static inline bool IsSingletonBeingCreated = false;
};

class CDontDestroy : public Behaviour {
protected:
    void Start() override { Object().KeepAcrossScenes(); }
};
