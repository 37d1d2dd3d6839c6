// Older versions of the game saved numbers of the user data as Base64 of their bytes. These functions convert such files into
// readable ones, and back.
#pragma once

namespace EncryptionDecryption {
std::string getConvertedBase64(int32_t number); // most significant byte first
std::string getConvertedBase64(int64_t number);
std::string getConvertedBase64(const std::string& text); // the bytes are encoded in reverse order
// `getConvertedInt` and `getConvertedLong` accept Base64 and plain numbers, and throw an exception for any other text.
int32_t getConvertedInt(const std::string& field);
int64_t getConvertedLong(const std::string& field);
std::string Base64Decode(const std::string& text);
bool IsBase64Encoded(const std::string& field);

// `Encrypt` and `Decrypt` convert lists such as "5,1,2;10,20,30,1,2,3;": a head, then records of six numbers. Numbers have 32
// bits. Only the first three numbers of a record and the second number of an inventory's head have 64 bits.
enum class Kind { Inventory, Profile };
std::string Encrypt(const std::string& list, Kind kind);
std::string Decrypt(const std::string& list, Kind kind);

// `ConvertUserData` and `ConvertDailyBonus` throw an exception if the document cannot be read.
std::string ConvertUserData(const std::string& json, bool isEncrypting);
std::string ConvertDailyBonus(const std::string& json, bool isEncrypting);
// Converts a saved file into another one. Returns false and writes nothing if the first file is missing or damaged.
bool ConvertFile(const std::string& from, const std::string& to, const std::function<std::string(const std::string&)>& how);
} // namespace EncryptionDecryption

struct CPlayer { // one player of the players' file
    std::string name, country, type, strength, elevation, timing, efficiency, shots, expert, accuracy, runningSpeed, dexterity,
        throws, reflexes, catching, feildPos;
    int Rating() const; // the sum of all skills; throws an exception if one of them is not a number
};
struct CPlayersData {
    std::vector<CPlayer> Players;
    // Loads a built-in resource. If that fails, the result is empty and the log has the reason.
    static std::optional<CPlayersData> Load(const std::string& path);
};

namespace CGameStateXML { // converts a text or a position into a small XML document, and back
std::string SerializeObject(Vec3 place);
Vec3 DeserializeObject(const std::string& xml);
std::string SerializeStringObject(const std::string& text);
std::string DeserializeStringObject(const std::string& xml);
} // namespace CGameStateXML
