#pragma once

struct Scenes {
    static Task<> Load(std::string name, bool added = false); // done when every Awake has run
    static Task<> Load(int index, bool added = false);        // scenes/order.xml names the indices
    static Task<> Unload(std::string name);
    static bool IsLoaded(std::string_view name);
    static std::vector<Ref<SceneObject>> Roots(std::string_view name);
    static void Move(Ref<SceneObject> root, std::string_view scene);
    static Behaviour& Keeper();   // always active: for routines that must outlive a hidden page
    static Listeners<int> Loaded; // the scene's index, -1 without one
};
