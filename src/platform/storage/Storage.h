// Data that the game saves on this device: preferences, files, and functions to compress and encrypt them.
#pragma once

// Settings and small values by key. Changes are written to the disk before the frame ends.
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
    static std::vector<std::string> NamesWithPrefix(std::string_view prefix);
    static void Delete(std::string_view key);
    static void DeleteAll();
    static void Flush(); // writes changes to the disk; the engine calls it in every frame
    // False after a failed write, for example because the disk is full. The game tries again every 3 seconds.
    static bool HasLastWriteSucceeded();
};

// Files in the game's data folder. `Write` replaces a file completely or not at all. Names are relative to the folder; a name
// that leads out of it is refused.
struct GameDataFolder {
    static std::optional<std::string> Read(std::string_view file);
    static bool Write(std::string_view file, std::string_view bytes);
    static bool Delete(std::string_view file);
    static bool RenameAsDamaged(std::string_view file); // renames a damaged file to "<file>.damaged", "<file>.damaged2" and so on
    static std::vector<std::string> List(std::string_view folder = "");
    static void SetPath(std::string folder); // changes the folder, for the command line option --data and for tests
    static std::string Path();
};

std::string CompressToBase64(std::string_view text);                  // compresses with gzip
std::optional<std::string> DecompressBase64(std::string_view packed); // returns nothing if the text is not compressed
// returns nothing if the result would be longer than `longest`
std::optional<std::string> Inflate(std::string_view bytes, size_t longest = 64 << 20);
std::string Deflate(std::string_view bytes);
// Like `Deflate`, but more must follow: several pieces and a last text from `Deflate` decompress to the joined texts.
std::string DeflatePiece(std::string_view bytes);
std::string Md5(std::string_view bytes);

inline constexpr size_t CipherKeySize = 32;
std::string RandomBytes(size_t count); // from a secure generator, suitable for keys
// Encrypts with AES-256 in GCM mode, which also detects changes to the encrypted text. The result is in Base64.
std::string Encrypt(std::string_view text, const std::string& key);
// returns nothing if the key is wrong or the text was changed
std::optional<std::string> Decrypt(std::string_view sealed, const std::string& key);
