#pragma once

struct TypeInfo;
template <class T> const TypeInfo& TypeOf();

// Records that must survive a restart. A file is replaced whole or not at all and carries its own checksum; a damaged one is set
// aside, never deleted, and the player is told. Records are described; include platform/core/Describe.h.
class SerializedSave {
public:
    static std::function<void()> OnSaveCompleteCallback;

    template <class T> static bool Save(std::string_view a_fileName, const T& a_record) {
        return Write(a_fileName, TypeOf<T>(), &a_record);
    }
    // Without waiting for the disk: for what is saved so often that a lost write is made good by the next.
    template <class T> static void SaveMeanwhile(std::string_view a_fileName, const T& a_record) {
        BeginWriting(a_fileName, TypeOf<T>(), &a_record);
    }
    // A missing file leaves the record as it is, or makes it none; a damaged one makes it none.
    template <class T> static void Load(std::string_view a_fileName, std::shared_ptr<T>& a_record, bool a_makeDefault = false) {
        if (!FileExist(a_fileName)) {
            if (a_makeDefault) a_record.reset();
            return;
        }
        auto read = std::make_shared<T>();
        a_record = Read(a_fileName, TypeOf<T>(), read.get()) ? read : nullptr;
    }
    static bool FileExist(std::string_view a_fileName);
    static void DeleteFile(std::string_view a_fileName);
    static void DeleteAllFile(); // documents and saves; preferences and accounts stay
    static void SetAside(std::string_view a_fileName, std::string_view a_problem);

private:
    static bool Write(std::string_view fileName, const TypeInfo& type, const void* record);
    static void BeginWriting(std::string_view fileName, const TypeInfo& type, const void* record);
    static bool Read(std::string_view fileName, const TypeInfo& type, void* record);
};
