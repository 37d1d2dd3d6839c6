// What lasts on this device.
#pragma once

// Integers, floats, texts, truth values and vectors. Every write is on disk before the frame ends.
struct Preferences {
    static int Get(std::string_view key, int otherwise);
    static int64_t Get(std::string_view key, int64_t otherwise);
    static float Get(std::string_view key, float otherwise);
    static bool Get(std::string_view key, bool otherwise);
    static Vec3 Get(std::string_view key, Vec3 otherwise);
    static std::string Get(std::string_view key, const std::string& otherwise);
    static std::string Get(std::string_view key, const char* otherwise);
    static void Set(std::string_view key, int value);
    static void Set(std::string_view key, int64_t value);
    static void Set(std::string_view key, float value);
    static void Set(std::string_view key, bool value);
    static void Set(std::string_view key, Vec3 value);
    static void Set(std::string_view key, const std::string& value);
    static void Set(std::string_view key, const char* value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();
    static void Flush();   // the engine does it once a frame
    static bool AreKept(); // on the disk; while it has no room for them it is tried again and again
};

// A write replaces the old file whole or not at all. Names are relative; those that lead out of the folder are refused.
struct DataFolder {
    static std::optional<std::string> Read(std::string_view file);
    static bool Write(std::string_view file, std::string_view bytes);
    static bool Delete(std::string_view file);
    static bool SetAside(std::string_view file); // a damaged one, as "<file>.damaged", "<file>.damaged2" and so on
    static std::vector<std::string> List(std::string_view folder = "");
    static void SetPlace(std::string folder); // --data
    static std::string Place();
};

std::string Pack(std::string_view text);                                               // GZip with Base64
std::optional<std::string> Unpack(std::string_view packed);                            // nothing for a text that is not packed
std::optional<std::string> Inflate(std::string_view bytes, size_t longest = 64 << 20); // nothing for a longer text
std::string Deflate(std::string_view bytes);
std::string Md5(std::string_view bytes);

// AES-256 with authentication, in Base64.
inline constexpr size_t CipherKeySize = 32;
std::string RandomBytes(size_t count); // for secrets
std::string Seal(std::string_view text, const std::string& key);
std::optional<std::string> Unseal(std::string_view sealed, const std::string& key); // nothing where key or text are not the same
