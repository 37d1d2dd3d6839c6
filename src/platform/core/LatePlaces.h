// Objects whose places, with those of all below them, are worked out only when somebody asks where one of them stands.
#pragma once

class LatePlaces {
public:
    LatePlaces(const LatePlaces&) = delete;
    static void Settle(const SceneObject& object); // with all below it: before their local places are read or set

protected:
    LatePlaces() = default;
    virtual ~LatePlaces();
    virtual void Place() = 0;   // once for each time that they are owed
    void Owe(SceneObject& top); // until somebody asks, the local places from here on downwards are old ones
    bool AreOwed() const { return IsOwing; }
    void PlaceNow();

private:
    friend class SceneObject;
    static void Ask(const SceneObject& object) { // for all that objects are asked: hardly any is owed
        if (Marks >> Mark(object) & 1) Find(object);
    }
    static void Find(const SceneObject& object);
    static unsigned Mark(const SceneObject& object) { return static_cast<unsigned>(reinterpret_cast<uintptr_t>(&object) >> 6 & 63); }
    static uint64_t Marks;
    Ref<SceneObject> Top;
    bool IsOwing = false;
};
