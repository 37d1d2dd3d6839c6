// Everything under assets/, by path or key: "BatsmanData/BatsmanAnimData" is resources/BatsmanData/BatsmanAnimData.xml.
// What is loaded is shared: copy a record before you change it. A missing asset is empty and one log line.
#pragma once
#include <typeindex>

namespace Assets {
using Maker = std::function<std::shared_ptr<void>(const std::string& path)>;
std::shared_ptr<void> Find(std::type_index type, std::string_view path, bool isKey = false);
Task<std::shared_ptr<void>> FindLater(std::type_index type, std::string path, bool isKey);
// How files of one type are read: the maker gets the file's full path, whose ending is one of those named (".png .jpg").
bool AddReader(const std::type_info& type, std::string_view endings, Maker maker);
// Generates the assets whose path or key begins so, where no file has it.
bool AddMaker(const std::type_info& type, std::string_view beginning, Maker maker);
std::optional<std::string> FileFor(std::string_view path, std::string_view endings); // its full path on disk
std::optional<std::string> ReadFile(const std::string& file);
std::string Folder(); // of all content
} // namespace Assets

// At once. T may be std::string (a text), Texture, Sprite, Mesh, AudioClip, Clip, AnimationController, SceneObject (a template
// to copy) or any described record.
template <class T> std::shared_ptr<T> Load(std::string_view path) {
    return std::static_pointer_cast<T>(Assets::Find(typeid(T), path));
}
template <class T> Task<std::shared_ptr<T>> LoadLater(std::string path) {
    co_return std::static_pointer_cast<T>(co_await Assets::FindLater(typeid(T), std::move(path), false));
}
// Catalogue objects by key, always in a later frame.
template <class T> Task<std::shared_ptr<T>> Fetch(std::string key) {
    co_return std::static_pointer_cast<T>(co_await Assets::FindLater(typeid(T), std::move(key), true));
}
bool HasKey(std::string_view key);
Task<> FreeUnused(); // drops what nobody holds
