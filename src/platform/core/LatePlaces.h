// Objects whose places, with those of all below them, are worked out only when somebody asks where one of them stands.
#pragma once

class LatePlaces {
public:
    LatePlaces(const LatePlaces&) = delete;
    static const SceneObject*
    OwedAbove(const SceneObject& object); // what stands above the places that it is owed; null: it has its own

protected:
    LatePlaces() = default;
    virtual ~LatePlaces();
    virtual void Place() = 0;   // once for each time that they are owed
    void Owe(SceneObject& top); // until somebody asks where it or anything below it is, or moves that
    bool AreOwed() const { return IsOwing; }
    void PlaceNow();

private:
    friend class SceneObject;
    static void Ask(const SceneObject& object) { // in all that objects are asked, and hardly any is owed
        if (Marks[Mark(&object)]) Find(object);
    }
    static bool ArePlacing; // what is set now is what was owed
    static void Find(const SceneObject& object);
    static LatePlaces* OwedTo(const SceneObject& top); // null: nothing
    bool Forget();
    static size_t Mark(const SceneObject* object) {
        return static_cast<uint32_t>(reinterpret_cast<uintptr_t>(object) >> 4) * 0x9E3779B1u >> 20;
    }
    static std::array<uint8_t, 4096> Marks; // how many are owed of those that share a number
    Ref<SceneObject> Top;
    size_t Marked = 0;
    bool IsOwing = false;
};
