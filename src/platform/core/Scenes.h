#pragma once

struct Scenes {
    // The task is done when every Awake of the new scene has run. If `added` is true, the other scenes stay loaded.
    static Task<> Load(std::string name, bool added = false);
    static Task<> Load(int index, bool added = false); // `index`: the scene's number in scenes/order.xml
    static Task<> Unload(std::string name);
    static bool IsLoaded(std::string_view name);
    static std::vector<Ref<SceneObject>> Roots(std::string_view name);
    static void Move(Ref<SceneObject> root, std::string_view scene);
    // A component that is always active. It runs routines that must continue while a page is hidden.
    static Behaviour& RoutineHost();
    static Listeners<int> Loaded; // called with the scene's number, or -1 if scenes/order.xml does not list it
};

// Like `FindFirstInScenes`, for a component that exists only once. Remembers it, because a search takes long on phones.
template <class T> Ref<T> FindOnlyOneInScenes() {
    static Ref<T> found;
    if (!found) found = FindFirstInScenes<T>();
    return found;
}
