#pragma once

class MissingObject : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Base class of everything that a Ref can point to: scene objects and components.
class RefTarget {
public:
    RefTarget();
    virtual ~RefTarget();
    RefTarget(const RefTarget&) = delete;
    RefTarget& operator=(const RefTarget&) = delete;

protected:
    void InvalidateRefs();

private:
    uint32_t Slot = 0, Generation = 0;
    template <class T> friend class Ref;
};

namespace Handles {
struct Entry {
    RefTarget* Target = nullptr;
    uint32_t Generation = 1;
};
extern std::vector<Entry> Entries; // slot 0 is never used, so that a default-constructed Ref is empty
inline RefTarget* Get(uint32_t slot, uint32_t generation) {
    const Entry& entry = Entries[slot];
    return entry.Generation == generation ? entry.Target : nullptr;
}
[[noreturn]] void ThrowMissingObject(const std::type_info& type);
} // namespace Handles

// A reference to a scene object or component. It becomes empty when its target is destroyed; using an empty one throws
// MissingObject.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (!target) return;
        const RefTarget* handled;
        if constexpr (std::is_base_of_v<RefTarget, T>)
            handled = target;
        else
            handled = dynamic_cast<const RefTarget*>(target);
        if (!handled) return;
        Slot = handled->Slot;
        Generation = handled->Generation;
    }
    template <class U>
        requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
    Ref(const Ref<U>& other) : Slot(other.Slot), Generation(other.Generation) {}

    explicit operator bool() const { return Handles::Get(Slot, Generation) != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        Handles::ThrowMissingObject(typeid(T));
    }
    T* Get() const { // null if the reference is empty
        RefTarget* handled = Handles::Get(Slot, Generation);
        if constexpr (std::is_base_of_v<RefTarget, T>)
            return static_cast<T*>(handled);
        else
            return dynamic_cast<T*>(handled);
    }
    // Returns a reference to the same component, but with the type `U`. Empty if the component is not a `U`.
    template <class U> Ref<U> As() const { return Ref<U>(dynamic_cast<U*>(Handles::Get(Slot, Generation))); }

    bool operator==(const Ref&) const = default;
    auto operator<=>(const Ref&) const = default;

private:
    uint32_t Slot = 0, Generation = 0;
    template <class U> friend class Ref;
};
