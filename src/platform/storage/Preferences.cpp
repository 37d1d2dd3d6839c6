/*
 * Keeps the preferences as one JSON object in memory and writes it to the data folder as a whole.
 * Getters and setters reach it through Current(), which loads the file at first use and again when
 * the data folder has changed. Setters only mark the object as changed; a handler at the end of
 * the frame then calls Flush. Getters return the caller's fallback when a key is missing or its
 * value does not fit. The object has no lock, so it belongs on one thread.
 */
#include <nlohmann/json.hpp>

#include "platform/application/Application.h"
#include "platform/core/Engine.h"
#include "platform/storage/Storage.h"

using Json = nlohmann::json;

namespace {
// The second file is a backup from the last start of the game.
constexpr const char *FileName = "preferences.json", *BackupFileName = "preferences.before.json";

struct StoredPreferences {
    std::string LoadedPreferencesFolder; // the data folder from which the values were read, because tests change the folder
    Json Values = Json::object();
    // IsChanged means that memory holds something the file does not have yet.
    bool IsChanged = false, HasWriteFailed = false;
    float SecondsSinceWriteAttempt = 0;
};

StoredPreferences& Current() {
    static StoredPreferences store;
    // The folder's path is not empty, so a new store never matches and the first call loads the
    // file. Changes must be flushed before the folder is switched, because the assignment below
    // drops them.
    if (store.LoadedPreferencesFolder == GameDataFolder::Path()) return store;
    store = {GameDataFolder::Path()};
    const auto text = GameDataFolder::Read(FileName), before = GameDataFolder::Read(BackupFileName);
    const auto take = [](const std::optional<std::string>& from) {
        // Parsing without exceptions gives a discarded value for broken text, and a missing file
        // gives null. Neither is an object, so both are refused, as is a list or a lone number.
        Json values = from ? Json::parse(*from, nullptr, false) : Json();
        const bool isWhole = values.is_object();
        if (isWhole) store.Values = std::move(values);
        return isWhole;
    };
    if (take(text)) {
        // The backup is replaced only after the main file was parsed, so a damaged file cannot
        // overwrite it.
        if (text != before) GameDataFolder::Write(BackupFileName, *text);
    } else if (text || before) { // restores the backup, because the preferences include things that users have paid for
        // The damaged file is moved away first, because the next flush would replace it.
        if (text) GameDataFolder::RenameAsDamaged(FileName);
        // Restored values count as changed, so the next flush writes them under the main name. If
        // the backup is unusable too, the store stays empty and unchanged.
        store.IsChanged = take(before);
        Log::Write(LogLevel::Warning, text
                                          ? "The preferences cannot be read; they are set aside, and those of the last start hold"
                                          : "The preferences are missing; those of the last start hold");
    }
    return store;
}

// Converts between kinds where it can: a stored 5 read as text gives "5", and a stored `true` read
// as a number gives 1.
template <class T> T Value(std::string_view key, T otherwise) {
    const Json& values = Current().Values;
    const auto found = values.find(key);
    if (found == values.end()) return otherwise;
    if constexpr (std::same_as<T, std::string>)
        return found->is_string() ? found->get<std::string>() : found->dump();
    else if (found->is_boolean())
        return static_cast<T>(found->get<bool>());
    else if (!found->is_number())
        return otherwise;
    else if constexpr (std::integral<T>) {
        // Converting a number outside the range of T would be undefined. For int the limit is
        // 2^31, so 2147483647 is returned and 2147483648 gives the fallback. A power of two is
        // exact as a double.
        const double number = found->get<double>(), beyond = std::ldexp(1.0, std::numeric_limits<T>::digits);
        return number >= -beyond && number < beyond ? found->get<T>() : otherwise;
    } else
        return found->get<T>();
}
void SetValue(std::string_view key, Json value) {
    StoredPreferences& store = Current();
    Json& place = store.Values[std::string(key)];
    // JSON compares numbers by value, so 1 equals 1.0; the types are compared as well, or a change
    // from one to the other would be lost.
    if (place == value && place.type() == value.type()) return;
    place = std::move(value);
    store.IsChanged = true;
}

// After a failed write, the next attempt waits 3 seconds, because a full disk must not slow the game down.
[[maybe_unused]] const bool FlushesPreferencesEachFrame = OnFramePhase(FramePhase::FrameEnd, 0, [](float seconds) {
    StoredPreferences& store = Current();
    // The time is added up only after a failure, because `||` stops at its first true part.
    if (!store.HasWriteFailed || (store.SecondsSinceWriteAttempt += seconds) > 3) Preferences::Flush();
});
} // namespace

int Preferences::Get(std::string_view key, int otherwise) { return Value(key, otherwise); }
int64_t Preferences::Get(std::string_view key, int64_t otherwise) { return Value(key, otherwise); }
float Preferences::Get(std::string_view key, float otherwise) { return Value(key, otherwise); }
// Does not use Value, whose range check for bool would refuse a stored 2. Here any number other
// than 0 is true.
bool Preferences::Get(std::string_view key, bool otherwise) {
    const Json& values = Current().Values;
    const auto found = values.find(key);
    if (found == values.end()) return otherwise;
    if (found->is_boolean()) return found->get<bool>();
    return found->is_number() ? found->get<double>() != 0 : otherwise;
}
Vec3 Preferences::Get(std::string_view key, Vec3 otherwise) {
    const Json& values = Current().Values;
    const auto found = values.find(key);
    // A part that is not a number keeps the fallback's part: [1, "x", 3] with the fallback (0, 5,
    // 0) gives (1, 5, 3).
    if (found == values.end() || !found->is_array() || found->size() != 3) return otherwise;
    for (int i = 0; i < 3; ++i)
        if ((*found)[i].is_number()) otherwise[i] = (*found)[i].get<float>();
    return otherwise;
}
std::string Preferences::Get(std::string_view key, const std::string& otherwise) { return Value(key, otherwise); }
std::string Preferences::Get(std::string_view key, const char* otherwise) { return Value(key, std::string(otherwise)); }

void Preferences::Set(std::string_view key, int value) { SetValue(key, value); }
void Preferences::Set(std::string_view key, int64_t value) { SetValue(key, value); }
void Preferences::Set(std::string_view key, float value) { SetValue(key, value); }
void Preferences::Set(std::string_view key, bool value) { SetValue(key, value); }
void Preferences::Set(std::string_view key, Vec3 value) { SetValue(key, {value.x, value.y, value.z}); }
void Preferences::Set(std::string_view key, const std::string& value) { SetValue(key, value); }
void Preferences::Set(std::string_view key, const char* value) { SetValue(key, value); }

bool Preferences::Has(std::string_view key) { return Current().Values.contains(key); }
std::vector<std::string> Preferences::NamesWithPrefix(std::string_view prefix) {
    std::vector<std::string> names;
    // The names come in alphabetical order, because the JSON object is a sorted map.
    for (const auto& [name, value] : Current().Values.items())
        if (name.starts_with(prefix)) names.push_back(name);
    return names;
}
void Preferences::Delete(std::string_view key) {
    StoredPreferences& store = Current();
    // `erase` stands first so that it runs even when something has already changed.
    store.IsChanged = store.Values.erase(std::string(key)) > 0 || store.IsChanged;
}
void Preferences::DeleteAll() {
    Current().Values = Json::object();
    Current().IsChanged = true;
}
bool Preferences::HasLastWriteSucceeded() { return !Current().HasWriteFailed; }
// A direct call tries at once and does not observe the wait after a failure.
void Preferences::Flush() {
    StoredPreferences& store = Current();
    if (!store.IsChanged) return;
    // A failed write leaves both flags set, so the values are written again later. Invalid UTF-8
    // is replaced in the output, because `dump` would otherwise throw.
    store.IsChanged = store.HasWriteFailed =
        !GameDataFolder::Write(FileName, store.Values.dump(1, ' ', false, Json::error_handler_t::replace));
    store.SecondsSinceWriteAttempt = 0;
}
