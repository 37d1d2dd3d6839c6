// Old user data kept their numbers as Base64 of their bytes. These make readable files of them, and the other way round.
#pragma once

namespace EncryptionDecryption {
std::string getConvertedBase64(int32_t number); // most significant byte first
std::string getConvertedBase64(int64_t number);
std::string getConvertedBase64(const std::string& text); // its bytes from the last to the first
int32_t getConvertedInt(const std::string& field);       // these two take plain numbers, too; they throw for anything else
int64_t getConvertedLong(const std::string& field);
std::string Base64Decode(const std::string& text);
bool IsBase64Encoded(const std::string& field);

// "5,1,2;10,20,30,1,2,3;": a head, then records of six fields. The head of an inventory holds a long number, a profile's none.
enum class Kind { Inventory, Profile };
std::string Encrypt(const std::string& list, Kind kind);
std::string Decrypt(const std::string& list, Kind kind);

// Whole documents. They throw for one that cannot be read.
std::string ConvertUserData(const std::string& json, bool isEncrypting);
std::string ConvertDailyBonus(const std::string& json, bool isEncrypting);
// From one file of the saves to another; false where the first is missing or broken, and nothing is written then.
bool Convert(const std::string& from, const std::string& to, const std::function<std::string(const std::string&)>& how);
} // namespace EncryptionDecryption

struct CPlayer { // a sheet of the players' file
    std::string name, country, type, strength, elevation, timing, efficiency, shots, expert, accuracy, runningSpeed, dexterity,
        throws, reflexes, catching, feildPos;
    int Rating() const; // the sum of its numbers; throws where one is none
};
struct CPlayersData {
    std::vector<CPlayer> Players;
    static std::optional<CPlayersData> Load(const std::string& path); // of the built-in resources; nothing, and a line in the log
};

namespace CGameStateXML { // a text or a place as a small XML document
std::string SerializeObject(Vec3 place);
Vec3 DeserializeObject(const std::string& xml);
std::string SerializeStringObject(const std::string& text);
std::string DeserializeStringObject(const std::string& xml);
} // namespace CGameStateXML
