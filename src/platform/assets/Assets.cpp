#include "platform/assets/Assets.h"

#include <chrono>
#include <filesystem>
#include <fstream>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Folders.h"
#include "platform/assets/LoadedAssets.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"

namespace fs = std::filesystem;

namespace {
struct Reader {
    std::vector<std::string> FileExtensions;
    Assets::AssetFactory Read;
};
struct AssetGenerator {
    std::type_index Type;
    std::string Prefix;
    Assets::AssetFactory Make;
};
struct AssetRegistry {
    std::unordered_map<std::type_index, Reader> Readers;
    std::vector<AssetGenerator> Generators;
    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<void>> Loaded;
    std::set<std::string> ReportedMissingAssets; // each missing asset is logged only once
    std::chrono::steady_clock::duration LoadingTimeInFrame{};
    int PendingLoadCount = 0;
};
// Created on first use, because readers are registered before `main`. Never destroyed, because the scene templates in it need the
// engine for their destruction, and the engine is gone when the program ends.
AssetRegistry& GetAssetRegistry() {
    static auto& cache = *new AssetRegistry;
    return cache;
}

std::vector<std::string> SplitWords(std::string_view text) {
    std::vector<std::string> words;
    for (size_t from = 0; (from = text.find_first_not_of(' ', from)) != std::string_view::npos;) {
        const size_t end = std::min(text.find(' ', from), text.size());
        words.emplace_back(text.substr(from, end - from));
        from = end;
    }
    return words;
}

// The paths of all files in assets/. They are listed only once, because disk access is slow: each asset is searched in several
// folders, and each change of mode asks for the photos of hundreds of players.
const std::set<std::string>& AssetFiles(const std::string& folder) {
    static std::map<std::string, std::set<std::string>> known; // tests use several folders
    const auto [entry, isNew] = known.try_emplace(folder);
    std::error_code ignored;
    if (isNew)
        for (const auto& file :
             fs::recursive_directory_iterator(folder, fs::directory_options::follow_directory_symlink, ignored))
            if (file.is_regular_file(ignored)) entry->second.insert(file.path().string());
    return entry->second;
}

std::optional<std::string> FindFileWithExtension(std::string_view path, const std::vector<std::string>& endings, bool isKey) {
    const fs::path inside = fs::path(path).lexically_normal();
    if (path.empty() || inside.is_absolute() || *inside.begin() == "..") return {};
    static constexpr std::array<const char*, 6> places{"", "resources/", "textures/", "models/", "sounds/", "animation/"};
    const std::string folder = Assets::AssetFolder() + "/", name = inside.string();
    const auto& files = AssetFiles(folder);
    const auto tryPlace = [&](const char* place) -> std::optional<std::string> {
        const std::string whole = folder + place + name;
        for (const std::string& ending : endings)
            if (files.contains(whole + ending)) return whole + ending;
        if (files.contains(whole)) return whole;
        return {};
    };
    if (isKey) return tryPlace("catalogue/");
    for (const char* place : places)
        if (auto found = tryPlace(place)) return found;
    return {};
}

std::shared_ptr<void> ReadRecord(const TypeInfo& type, const std::string& file) {
    const auto text = Assets::ReadFile(file);
    auto record = type.CreateRecord ? type.CreateRecord() : nullptr;
    if (!text || !record) return nullptr;
    std::string error;
    const bool isJson = file.ends_with(".json");
    if (!(isJson ? ReadJsonAs(type, record.get(), *text, &error) : ReadXmlAs(type, record.get(), *text, &error))) {
        const std::string name = fs::path(file).lexically_relative(Assets::AssetFolder()).string();
        // an XML error begins with "xml:3: "; the file's name replaces the word "xml"
        Assets::ReportAssetError(name + (isJson ? ": " + error : error.substr(error.find(':'))));
    }
    // Returns the record even after an error, because a table with one wrong value is better than none.
    return record;
}

[[maybe_unused]] const bool ResetsLoadingTime =
    OnFramePhase(FramePhase::Draw, 0, [](float) { GetAssetRegistry().LoadingTimeInFrame = {}; });
} // namespace

namespace Assets {
std::string AssetFolder() {
    if (const char* other = std::getenv("CRICKET_ASSETS_FOLDER")) return other;
    static const std::string usual = [] { // a packaged game has its assets beside the program
        std::error_code ignored;
        const fs::path beside = fs::read_symlink("/proc/self/exe", ignored).parent_path() / "assets";
        return fs::is_directory(beside, ignored) ? beside.string() : std::string(CRICKET_ASSETS);
    }();
    return usual;
}

void ReportAssetError(std::string_view text) {
    const bool wasOn = std::exchange(Log::IsEnabled, true);
    Log::Write(LogLevel::Error, text);
    Log::IsEnabled = wasOn;
}

std::optional<std::string> ReadFile(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) return {};
    std::string text;
    for (std::array<char, 1 << 14> block; in.read(block.data(), block.size()), in.gcount() > 0;)
        text.append(block.data(), static_cast<size_t>(in.gcount()));
    return text;
}

std::optional<std::string> FindFile(std::string_view path, std::string_view endings) {
    return FindFileWithExtension(path, SplitWords(endings), false);
}

bool AddReader(const std::type_info& type, std::string_view endings, AssetFactory maker) {
    GetAssetRegistry().Readers.insert_or_assign(type, Reader{SplitWords(endings), std::move(maker)});
    return true;
}

bool AddGenerator(const std::type_info& type, std::string_view beginning, AssetFactory maker) {
    GetAssetRegistry().Generators.push_back({type, std::string(beginning), std::move(maker)});
    return true;
}

std::shared_ptr<void> Find(std::type_index type, std::string_view path, bool isKey) {
    AssetRegistry& cache = GetAssetRegistry();
    const std::pair<std::type_index, std::string> name{type, (isKey ? "key:" : "") + std::string(path)};
    if (const auto known = cache.Loaded.find(name); known != cache.Loaded.end()) return known->second;

    std::shared_ptr<void> asset;
    if (const auto reader = cache.Readers.find(type); reader != cache.Readers.end()) {
        if (const auto file = FindFileWithExtension(path, reader->second.FileExtensions, isKey))
            asset = reader->second.Read(*file);
    } else if (type == typeid(std::string)) {
        if (const auto file = FindFileWithExtension(path, {".json", ".txt", ".xml"}, isKey))
            if (auto text = ReadFile(*file)) asset = std::make_shared<std::string>(std::move(*text));
    } else if (const auto file = FindFileWithExtension(path, {".xml", ".json"}, isKey))
        asset = ReadRecord(Types::Get(type), *file);
    for (const AssetGenerator& making : cache.Generators)
        if (!asset && making.Type == type && path.starts_with(making.Prefix)) asset = making.Make(std::string(path));

    if (asset)
        cache.Loaded.emplace(name, asset);
    else if (cache.ReportedMissingAssets.insert(name.second).second)
        Log::Write(LogLevel::Warning, "There is no asset \"" + std::string(path) + "\"");
    return asset;
}

void Unload(const std::shared_ptr<void>& asset) {
    std::erase_if(GetAssetRegistry().Loaded, [&](const auto& entry) { return entry.second == asset; });
}

std::vector<std::shared_ptr<void>> Loaded(std::type_index type) {
    std::vector<std::shared_ptr<void>> found;
    for (const auto& [name, asset] : GetAssetRegistry().Loaded)
        if (name.first == type) found.push_back(asset);
    return found;
}

// Limits the time for loading in frames that are visible: the clothes of a whole team, for example, would delay a single frame
// too much.
static bool HasLoadingTimeLeft() {
    return !Window::ShouldDrawEveryFrame() || GetAssetRegistry().LoadingTimeInFrame < std::chrono::milliseconds(12);
}

bool IsLoading() { return GetAssetRegistry().PendingLoadCount > 0; }

Task<std::shared_ptr<void>> LoadInLaterFrame(std::type_index type, std::string path, bool isKey) {
    struct Count {
        Count() { ++GetAssetRegistry().PendingLoadCount; }
        ~Count() { --GetAssetRegistry().PendingLoadCount; }
    } const count;
    do co_await NextFrame();
    while (!HasLoadingTimeLeft());
    const auto begun = std::chrono::steady_clock::now();
    auto asset = Find(type, path, isKey);
    GetAssetRegistry().LoadingTimeInFrame += std::chrono::steady_clock::now() - begun;
    co_return asset;
}
} // namespace Assets

bool HasAssetWithKey(std::string_view key) {
    return FindFileWithExtension(key, {".xml", ".json", ".txt"}, true).has_value() ||
           std::any_of(GetAssetRegistry().Generators.begin(), GetAssetRegistry().Generators.end(),
                       [&](const AssetGenerator& making) { return key.starts_with(making.Prefix); });
}

Task<> UnloadUnusedAssets() {
    co_await NextFrame();
    std::erase_if(GetAssetRegistry().Loaded, [](const auto& entry) {
        // scene templates are also used through `Ref`, which `use_count` does not include
        return entry.first.first != typeid(SceneObject) && entry.second.use_count() == 1;
    });
}
