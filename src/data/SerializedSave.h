#pragma once

struct TypeInfo;
template <class T> const TypeInfo& TypeOf();

// Saves records to files. A file is replaced completely or not at all, and contains a checksum. A damaged file is renamed instead
// of deleted, and the user is told. Records need a `DESCRIBE`; include platform/core/Describe.h.
class SerializedSave {
public:
    static std::function<void()> OnSaveCompleteCallback;

    template <class T> static bool Save(std::string_view a_fileName, const T& a_record) {
        return Write(a_fileName, TypeOf<T>(), &a_record);
    }
    // Writes in the background, without waiting for the disk. Use it for records that are saved so often that the next save makes
    // up for a lost one.
    template <class T> static void SaveInBackground(std::string_view a_fileName, const T& a_record) {
        StartBackgroundWrite(a_fileName, TypeOf<T>(), &a_record);
    }
    // If the file is damaged, `a_record` becomes null. If there is no file, `a_record` stays unchanged, or becomes null if
    // `a_makeDefault` is true.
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
    static void DeleteAllFile(); // deletes saves and documents, but not preferences and accounts
    static void RenameDamagedFile(std::string_view a_fileName, std::string_view a_problem);

private:
    static bool Write(std::string_view fileName, const TypeInfo& type, const void* record);
    static void StartBackgroundWrite(std::string_view fileName, const TypeInfo& type, const void* record);
    static bool Read(std::string_view fileName, const TypeInfo& type, void* record);
};
