/*
 * Loads, unloads and looks up scenes by name or by number. Both forms of Load end in one
 * coroutine, which waits for the next frame, finds the scene's folder, reads its objects, hands
 * them to the engine and then tells the listeners of Loaded. The numbers come from the asset
 * scenes/order, which is requested once and kept.
 */
#include "platform/core/Scenes.h"

#include <filesystem>

#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/EngineInternals.h"

namespace fs = std::filesystem;

struct SceneNameAndIndex {
    int Index = -1;
    std::string Name;
};
// Scenes without a folder of their own are read from `Folder` if their names start with `Beginning`.
struct FolderForScenePrefix {
    std::string Beginning, Folder;
};
struct SceneOrder {
    std::vector<SceneNameAndIndex> Scenes;
    FolderForScenePrefix Shared;
};
DESCRIBE(SceneNameAndIndex, Index, Name)
DESCRIBE(FolderForScenePrefix, Beginning, Folder)
DESCRIBE(SceneOrder, Scenes, Shared)

Listeners<int> Scenes::Loaded;

namespace {
class RoutineHostComponent : public Behaviour {};

// The asset is requested on the first call only, so a failed load is not tried again. The order is
// then empty: names get the number -1 and no shared folder applies.
const SceneOrder& ReadSceneOrder() {
    static const auto order = ::Load<SceneOrder>("scenes/order");
    static const SceneOrder none;
    return order ? *order : none;
}
int IndexOf(std::string_view name) {
    for (const SceneNameAndIndex& scene : ReadSceneOrder().Scenes)
        if (scene.Name == name) return scene.Index;
    return -1;
}

// Takes the name by value, because a reference to the caller's string could dangle after the first
// wait.
Task<> LoadScene(std::string name, bool added) {
    co_await NextFrame();
    std::error_code ignored;
    // Tests load scenes from folders of their own, by path instead of by name.
    fs::path folder = fs::is_directory(name, ignored) ? fs::path(name) : fs::path(Assets::AssetFolder()) / "scenes" / name;
    const FolderForScenePrefix& shared = ReadSceneOrder().Shared;
    // A scene's own folder wins over the shared one. An empty Beginning must be ruled out, because
    // every name starts with an empty string.
    if (!fs::is_directory(folder, ignored) && !shared.Beginning.empty() && name.starts_with(shared.Beginning))
        folder = fs::path(Assets::AssetFolder()) / "scenes" / shared.Folder;
    // An empty name needs its own test: its path would be the folder "scenes" itself, which
    // exists.
    if (name.empty() || !fs::is_directory(folder, ignored)) {
        Log::Write(LogLevel::Error, "There is no scene \"" + name + "\"");
        co_return;
    }
    auto roots = ReadScene(folder.string());
    const int index = IndexOf(name), scene = Engine::AddLoadedScene(name, index);
    // An added scene does not count as a scene load, so Time::SinceSceneLoad goes on counting from
    // the last one that replaced the others.
    if (!added) {
        Engine::RemoveOtherScenes(scene);
        EngineInternals::RecordSceneLoad();
    }
    Engine::AddToScene(std::move(roots), nullptr, scene);
    Scenes::Loaded(index);
}
} // namespace
DESCRIBE(RoutineHostComponent)

Task<> Scenes::Load(std::string name, bool added) { return LoadScene(std::move(name), added); }

// Looks the number up at once; only LoadScene waits for the next frame. If a number is listed
// twice, the first entry wins.
Task<> Scenes::Load(int index, bool added) {
    for (const SceneNameAndIndex& scene : ReadSceneOrder().Scenes)
        if (scene.Index == index) return LoadScene(scene.Name, added);
    Log::Write(LogLevel::Error, "No scene has the number " + std::to_string(index));
    return {};
}

Task<> Scenes::Unload(std::string name) {
    co_await NextFrame();
    // Looked up after the wait, because scenes may have come or gone in the meantime. An unknown
    // name does nothing.
    if (const int scene = Engine::FindScene(name); scene >= 0) Engine::RemoveScene(scene);
}

bool Scenes::IsLoaded(std::string_view name) { return Engine::FindScene(name) >= 0; }

std::vector<Ref<SceneObject>> Scenes::Roots(std::string_view name) {
    std::vector<Ref<SceneObject>> roots;
    for (SceneObject* root : Engine::RootsOf(Engine::FindScene(name))) roots.emplace_back(root);
    return roots;
}

void Scenes::Move(Ref<SceneObject> root, std::string_view scene) {
    if (const int place = Engine::FindScene(scene); root && place >= 0) Engine::MoveRoot(*root, place);
}

Behaviour& Scenes::RoutineHost() {
    static Ref<RoutineHostComponent> keeper;
    // The host is kept across scenes, or the next scene load would end its routines. If the
    // reference is empty, a new host is created.
    if (!keeper) {
        const auto object = SceneObject::Create("Keeper");
        object->KeepAcrossScenes();
        keeper = object->Add<RoutineHostComponent>();
    }
    return *keeper;
}
