// Loads files from assets/, by path or key: "BatsmanData/BatsmanAnimData" means resources/BatsmanData/BatsmanAnimData.xml. Loaded
// assets are shared: copy a record before you change it. For a missing asset the result is null, and the log has a warning.
#pragma once
#include <typeindex>

namespace Assets {
using AssetFactory = std::function<std::shared_ptr<void>(const std::string& path)>;
std::shared_ptr<void> Find(std::type_index type, std::string_view path, bool isKey = false);
Task<std::shared_ptr<void>> LoadInLaterFrame(std::type_index type, std::string path, bool isKey);
// Registers the function that reads assets of one type. `endings` lists their file extensions, such as ".png .jpg"; `maker` gets
// the full path of a file.
bool AddReader(const std::type_info& type, std::string_view endings, AssetFactory maker);
// Registers a function that generates assets without a file, if their path or key begins with `beginning`.
bool AddGenerator(const std::type_info& type, std::string_view beginning, AssetFactory maker);
std::optional<std::string> FindFile(std::string_view path, std::string_view endings); // returns the full path on disk
std::optional<std::string> ReadFile(const std::string& file);
std::string AssetFolder(); // the full path of assets/
} // namespace Assets

// Loads an asset at once. T may be std::string (a text), Texture, Sprite, Mesh, AudioClip, Clip, AnimationController, SceneObject
// (a template to copy) or any described record.
template <class T> std::shared_ptr<T> Load(std::string_view path) {
    return std::static_pointer_cast<T>(Assets::Find(typeid(T), path));
}
// Loads an asset in one of the next frames, as soon as a frame has time for it.
template <class T> Task<std::shared_ptr<T>> LoadLater(std::string path) {
    co_return std::static_pointer_cast<T>(co_await Assets::LoadInLaterFrame(typeid(T), std::move(path), false));
}
// Loads an asset from assets/catalogue/ in one of the next frames. Its key is its path in that folder.
template <class T> Task<std::shared_ptr<T>> Fetch(std::string key) {
    co_return std::static_pointer_cast<T>(co_await Assets::LoadInLaterFrame(typeid(T), std::move(key), true));
}
bool HasAssetWithKey(std::string_view key);
Task<> UnloadUnusedAssets(); // keeps scene templates, even unused ones
