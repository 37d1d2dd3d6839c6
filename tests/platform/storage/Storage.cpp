#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/storage/LockDataFolder.h"
#include "platform/storage/Storage.h"
#include "platform/storage/WriteInBackground.h"

namespace fs = std::filesystem;

class Storage : public testing::Test {
protected:
    std::string Folder = (fs::temp_directory_path() / ("cricket-storage-" + std::to_string(getpid()))).string();
    void SetUp() override { GameDataFolder::SetPath(Folder); }
    void TearDown() override { fs::remove_all(Folder); }
    void Restart() { // makes the game read its preferences again, as after a restart
        GameDataFolder::SetPath("/");
        Preferences::Has("");
        GameDataFolder::SetPath(Folder);
    }
};

TEST_F(Storage, PreferencesLastWithTheirTypes) {
    Preferences::Set("overs", 20);
    Preferences::Set("volume", 0.1f);
    Preferences::Set("music", false);
    Preferences::Set("name", "Ada");
    Preferences::Set("place", Vec3(1, 2.5f, -3));
    Preferences::Delete("nothing");
    Preferences::Flush();
    Restart();
    EXPECT_EQ(Preferences::Get("overs", 0), 20);
    EXPECT_EQ(Preferences::Get("volume", 1.0f), 0.1f);
    EXPECT_FALSE(Preferences::Get("music", true));
    EXPECT_EQ(Preferences::Get("name", ""), "Ada");
    EXPECT_EQ(Preferences::Get("place", Vec3(0)), Vec3(1, 2.5f, -3));
    EXPECT_EQ(Preferences::Get("nothing", 3), 3);
    Preferences::Delete("overs");
    EXPECT_FALSE(Preferences::Has("overs"));
}

TEST_F(Storage, NumbersThatDoNotFitAreNotTaken) {
    GameDataFolder::Write("preferences.json", R"({"a": 1e300, "b": 3000000000, "c": 12.0})");
    Restart();
    EXPECT_EQ(Preferences::Get("a", 5), 5);
    EXPECT_EQ(Preferences::Get("a", int64_t{5}), 5);
    EXPECT_EQ(Preferences::Get("b", 5), 5);
    EXPECT_EQ(Preferences::Get("b", int64_t{5}), 3000000000);
    EXPECT_EQ(Preferences::Get("c", 5), 12);
}

TEST_F(Storage, BelongsToOneGameAtATime) {
    EXPECT_TRUE(LockDataFolder());
    EXPECT_FALSE(LockDataFolder());
    GameDataFolder::SetPath(Folder + "/other");
    EXPECT_TRUE(LockDataFolder());
}

TEST_F(Storage, DamagedPreferencesAreKeptAside) {
    // The second damaged file must not overwrite the first.
    for (const char* name : {"preferences.json.damaged", "preferences.json.damaged2"}) {
        GameDataFolder::Write("preferences.json", std::string("{\"overs\": ") + name);
        Restart();
        EXPECT_EQ(Preferences::Get("overs", 5), 5);
        EXPECT_EQ(GameDataFolder::Read(name), std::string("{\"overs\": ") + name);
    }
    Preferences::Set("overs", 20);
    Preferences::Flush();
    Restart();
    EXPECT_EQ(Preferences::Get("overs", 5), 20);
    // A damaged or missing file is replaced by the backup from the last start, which is then saved as the new file.
    for (int start = 0; start < 3; ++start) {
        start < 2 ? GameDataFolder::Write("preferences.json", "{\"overs\": 2") : GameDataFolder::Delete("preferences.json");
        Restart();
        EXPECT_EQ(Preferences::Get("overs", 5), 20);
        Preferences::Flush();
        Restart();
        EXPECT_EQ(Preferences::Get("overs", 5), 20);
    }
}

TEST_F(Storage, NamesStayInsideTheFolder) {
    for (const char* name : {"../outside", "/tmp/outside", "a/../../outside", ""}) {
        EXPECT_FALSE(GameDataFolder::Write(name, "x")) << name;
        EXPECT_FALSE(GameDataFolder::Read(name)) << name;
    }
    EXPECT_TRUE(GameDataFolder::Write("a/../inside", "x"));
    EXPECT_EQ(GameDataFolder::List(), std::vector<std::string>{"inside"});
}

TEST_F(Storage, AKillWhileSavingLeavesOneWholeFile) {
    const std::string large(1 << 20, 'a');
    ASSERT_TRUE(GameDataFolder::Write("match", large));
    for (int i = 0; i < 10; ++i) {
        const pid_t child = fork();
        if (child == 0)
            for (char letter = 'b';; letter = letter == 'z' ? 'b' : static_cast<char>(letter + 1))
                GameDataFolder::Write("match", std::string(1 << 20, letter));
        usleep(3000 + 1700 * i);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        const auto text = GameDataFolder::Read("match");
        ASSERT_TRUE(text && text->size() == large.size());
        EXPECT_EQ(text->find_first_not_of(text->front()), std::string::npos);
    }
}

TEST_F(Storage, AFullDiskLosesNothing) {
    ASSERT_TRUE(GameDataFolder::Write("match", "the last over"));
    fs::create_directory(Folder + "/match.new"); // a folder of this name prevents the game from writing the new file
    EXPECT_FALSE(GameDataFolder::Write("match", "the next over"));
    EXPECT_EQ(GameDataFolder::Read("match"), "the last over");

    fs::create_directory(Folder + "/preferences.json.new");
    Preferences::Set("overs", 20);
    Preferences::Flush();
    EXPECT_FALSE(Preferences::HasLastWriteSucceeded());
    fs::remove(Folder + "/preferences.json.new");
    Preferences::Flush();
    Restart();
    EXPECT_EQ(Preferences::Get("overs", 5), 20);
}

TEST_F(Storage, NobodyWaitsForTheDiskAndTheLastSaveCounts) {
    Options options;
    options.IsOffscreen = true;
    Application::SetArguments(options);
    ASSERT_TRUE(Window::Open()); // only a game with a window saves in the background
    for (char ball = 'a'; ball <= 'z'; ++ball) WriteInBackground("match", std::string(1 << 16, ball));
    const auto text = GameDataFolder::Read("match");
    EXPECT_TRUE(text && text->size() == 1 << 16 && text->find_first_not_of('z') == std::string::npos);

    WriteInBackground("match", "over");
    EXPECT_TRUE(GameDataFolder::Delete("match"));
    WriteInBackground("match", "over"); // the same bytes as before, but the file has been deleted since
    EXPECT_EQ(GameDataFolder::Read("match"), "over");
    EXPECT_TRUE(GameDataFolder::Delete("match"));
    WaitForBackgroundWrites();
    EXPECT_EQ(GameDataFolder::List(), std::vector<std::string>());

    std::string told;
    Log::Written.Add([&](LogLevel, std::string line) { told += line; });
    WriteInBackground("match", "over");
    WaitForBackgroundWrites();
    fs::create_directories(Folder + "/match.new"); // a folder of this name prevents the game from writing the new file
    WriteInBackground("match", "the next over");
    WaitForBackgroundWrites();
    EXPECT_TRUE(told.starts_with("Cannot save match: ")) << told;
    fs::remove(Folder + "/match.new");
    WriteInBackground("match", "the next over"); // the same bytes as before, but they have not been written yet
    EXPECT_EQ(GameDataFolder::Read("match"), "the next over");
    Window::Close();
}

TEST(Compression, PacksAndTellsWhatIsNotPacked) {
    for (const std::string& text :
         {std::string(), std::string("x"), std::string("xy"), std::string("xyz"), std::string(100000, 'q') + "end"}) {
        EXPECT_EQ(DecompressBase64(CompressToBase64(text)), text);
    }
    for (const char* text : {"", "{\"Id\":1}", "abcd", "not packed at all"}) EXPECT_FALSE(DecompressBase64(text)) << text;
    EXPECT_EQ(Inflate(std::string("\x4b\x4c\x4a\x06\x00", 5)), "abc");
    EXPECT_FALSE(Inflate("nonsense"));
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
}
