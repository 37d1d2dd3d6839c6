/*
 * Turns described records into checked text files and back. Both ways of writing share one
 * serializer; reading checks the type line, then the checksum, and only then parses the JSON. A
 * file that fails any of these steps is renamed and reported to the user, and the caller gets
 * false.
 */
#include "data/SerializedSave.h"

#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/core/JsonText.h"
#include "platform/storage/Storage.h"
#include "platform/storage/WriteInBackground.h"

// File format: a line with the record's type, a line with the checksum of type and record, then the record as JSON.
std::function<void()> SerializedSave::OnSaveCompleteCallback;

namespace {
std::string ChecksumOf(std::string_view type, std::string_view text) { return Md5(std::string(type) + '\n' + std::string(text)); }

// The returned reference points to the shared buffer, so it holds only until the next call.
const std::string& Serialize(const TypeInfo& type, const void* record) {
    static std::string text; // static, so that its memory is reused: a match is saved after every ball
    text = type.Name + '\n';
    AppendJsonAs(type, record, text);
    // The checksum is calculated over type line and JSON, then inserted between them, so it does
    // not cover itself. For a type named "Abc" it goes to position 4, behind the name and its line
    // break. `ChecksumOf` must join the same parts.
    text.insert(type.Name.size() + 1, Md5(text) + '\n');
    return text;
}

// Files whose names begin with these prefixes survive `DeleteAllFile`.
bool IsSaveOrDocument(const std::string& file) { return !file.starts_with("preferences") && !file.starts_with("backend"); }
} // namespace

bool SerializedSave::Write(std::string_view fileName, const TypeInfo& type, const void* record) {
    if (!GameDataFolder::Write(fileName, Serialize(type, record))) {
        DebugUtils::Error("Could not save " + std::string(fileName) + "; what was saved before is still there");
        return false;
    }
    // Reached only after a successful write, unlike in the background variant, which calls back as
    // soon as the write is handed over.
    if (OnSaveCompleteCallback) OnSaveCompleteCallback();
    return true;
}

void SerializedSave::StartBackgroundWrite(std::string_view fileName, const TypeInfo& type, const void* record) {
    WriteInBackground(fileName, Serialize(type, record));
    if (OnSaveCompleteCallback) OnSaveCompleteCallback();
}

bool SerializedSave::Read(std::string_view fileName, const TypeInfo& type, void* record) {
    const auto file = GameDataFolder::Read(fileName);
    std::string problem = "it cannot be opened";
    if (file) {
        // In "T\nabc\n{}" typeEnd is 1 and digestEnd is 5, so the checksum is "abc" and the JSON
        // starts at 6.
        const size_t typeEnd = file->find('\n');
        const size_t digestEnd = typeEnd == std::string::npos ? typeEnd : file->find('\n', typeEnd + 1);
        // The type is compared before the checksum, so that a file of another record is reported
        // as such. If parsing fails, `ReadJsonAs` supplies the problem.
        if (digestEnd == std::string::npos)
            problem = "it is cut short";
        else if (file->compare(0, typeEnd, type.Name) != 0)
            problem = "it holds another record";
        else if (file->substr(typeEnd + 1, digestEnd - typeEnd - 1) !=
                 ChecksumOf(type.Name, std::string_view(*file).substr(digestEnd + 1)))
            problem = "its checksum is wrong";
        else if (ReadJsonAs(type, record, std::string_view(*file).substr(digestEnd + 1), &problem))
            return true;
    }
    RenameDamagedFile(fileName, problem);
    return false;
}

void SerializedSave::RenameDamagedFile(std::string_view a_fileName, std::string_view a_problem) {
    DebugUtils::Error("Could not read " + std::string(a_fileName) + ": " + std::string(a_problem));
    GameDataFolder::RenameAsDamaged(a_fileName);
    CGenericDB::ShowMessage("SAVED GAME", "A saved file could not be read. It was set aside, and the game goes on without it.");
}

bool SerializedSave::FileExist(std::string_view a_fileName) {
    // An empty name counts as a missing file, so `Load` never tries to read it.
    return !a_fileName.empty() && GameDataFolder::Read(a_fileName).has_value();
}

void SerializedSave::DeleteFile(std::string_view a_fileName) {
    if (a_fileName.empty()) return;
    GameDataFolder::Delete(a_fileName);
    DebugUtils::Log(FileExist(a_fileName) ? "Flie Exists : " + std::string(a_fileName) : "Flie is not Exists ");
}

void SerializedSave::DeleteAllFile() {
    DebugUtils::Log("Delete All File " + GameDataFolder::Path());
    for (const std::string& file : GameDataFolder::List())
        if (IsSaveOrDocument(file)) GameDataFolder::Delete(file);
}
