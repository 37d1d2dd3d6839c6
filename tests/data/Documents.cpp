/*
 * Checks what survives in the game's data folder: the player's profile document, whole records and
 * encrypted texts. Profile updates go through Save, are merged by key into the current player's
 * document and are read back through Document. Records go through SerializedSave, which relies on
 * the DESCRIBE lines below. Both kinds of file are also damaged on purpose, to show that the bytes
 * are kept under another name and that the next read starts empty.
 */
#include "SignedInTest.h"
#include "data/SerializedSave.h"
#include "data/StringCipher.h"
#include "foundation/GameModes.h"
#include "foundation/JSON.h"
#include "loading/CUserProfileJW.h"
#include "loading/StorageManager.h"
#include "modes/FTUEEnums.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

// Has members of many kinds, nested and optional ones included, so that one round trip covers them
// together.
struct Innings {
    enum class Side { Home, Away };
    int64_t Seed = 0;
    float Rate = 0;
    bool IsOver = false;
    Side Batting{};
    std::string Place;
    std::vector<std::shared_ptr<Innings>> Earlier; // the test also saves a null pointer in this list
    std::map<int, std::vector<int16_t>> Balls;
    std::optional<int> Target;
};
using Innings_Side = Innings::Side;
DESCRIBE_ENUM(Innings_Side, Home, Away)
DESCRIBE(Innings, Seed, Rate, IsOver, Batting, Place, Earlier, Balls, Target)
struct Tour {
    // Innings has a Seed too, so a saved Tour shows that a record is refused when its type
    // differs, not just when its bytes are broken.
    int Seed = 0;
};
DESCRIBE(Tour, Seed)

class Documents : public SignedInTest {
protected:
    static bool Save(const std::string& update) {
        return StorageManager::Instance().SaveOrUpdateDocumentByKeyValueInLocal("UserProfileZenTrabo", update);
    }
    // Writes the text, a newline and the MD5 of the text, so the checksum matches and a test can
    // supply contents that Save would not produce.
    static void WriteProfileFile(const std::string& text) {
        GameDataFolder::Write("UserProfileZenTrabo_def", text + "\n" + Md5(text));
    }
    static std::string Document() { return StorageManager::Instance().ReadFromGameSpecificData(); }
};

TEST_F(Documents, UpdatesAreMergedIntoThePlayersOwnOne) {
    EXPECT_TRUE(Save(""));
    EXPECT_FALSE(GameDataFolder::Read("UserProfileZenTrabo_def")) << "nothing to write";
    struct Case {
        const char *Update, *After;
    };
    // The cases build on each other, so their order matters. An empty value leaves the old one
    // alone: after the third case `a` is "3" but `b` is still "2". Numbers and booleans are stored
    // as texts, so 4 becomes "4".
    for (const Case& c : {Case{R"({"a": "1"})", R"({"a": "1"})"},
                          {R"({"b": "2"})", R"({"a": "1","b": "2"})"},
                          {R"({"a": "3", "b": ""})", R"({"a": "3","b": "2"})"},
                          {R"({"c": 4, "d": true})", R"({"a": "3","b": "2","c": "4","d": "true"})"},
                          {R"({"d": "a \"b\" \\"})", R"({"a": "3","b": "2","c": "4","d": "a \"b\" \\"})"}}) {
        EXPECT_TRUE(Save(c.Update));
        EXPECT_EQ(Document(), c.After);
    }
    // An array or broken JSON is refused, and the document keeps what it had.
    EXPECT_FALSE(Save("[1]"));
    EXPECT_FALSE(Save("{"));
    EXPECT_EQ(JSON(Document())["c"].AsString(), "4");

    // A member that is not a text does not prevent the others from being saved.
    WriteProfileFile(R"({"list": [1,2], "pro2": "old"})");
    EXPECT_TRUE(Save(R"({"pro2": "new"})"));
    EXPECT_EQ(Document(), R"({"list": "[1,2]","pro2": "new"})");
}

TEST_F(Documents, EachPlayerHasHisOwn) {
    Save(R"({"pro2": "guest"})");
    auto& store = CUserProfileJW::Instance();
    // Set in memory only. The first account must take over this value as well as the guest's
    // document.
    store.JWProfileData().SetMatchWin(3);
    const auto become = [](const std::string& player) { Preferences::Set(PlatformServices::PLAYER_ID, player); };
    become("Ada");
    EXPECT_EQ(Document(), R"({"pro2": "guest"})") << "the first account goes on where the guest was";
    EXPECT_EQ(CUserProfileJW::Instance().JWProfileData().MatchWin(), 3);
    // Ada's profile has to be written before the change of player, because her 3 wins are expected
    // back from it later.
    CUserProfileJW::Instance().SaveAllData();
    become("Bob");
    EXPECT_EQ(Document(), "");
    EXPECT_EQ(CUserProfileJW::Instance().JWProfileData().MatchWin(), 0);
    CUserProfileJW::Instance().SaveAllData();
    // Ids that differ only in case belong to the same player, so Ada's data returns, untouched by
    // Bob's save.
    become("ADA");
    EXPECT_NE(Document().find(",3,"), std::string::npos);
    EXPECT_EQ(CUserProfileJW::Instance().JWProfileData().MatchWin(), 3);
    // Even an id with path separators gets a document that can be written and read back, and it
    // starts without anybody else's keys.
    Preferences::Set("loginId", "../../etc/passwd");
    EXPECT_TRUE(Save(R"({"a": "1"})"));
    EXPECT_EQ(Document(), R"({"a": "1"})");
    for (const std::string& file : GameDataFolder::List()) EXPECT_EQ(file.find("_def"), std::string::npos) << file;
}

TEST_F(Documents, TheProfileIsOneLine) {
    auto& store = CUserProfileJW::Instance();
    auto& profile = store.JWProfileData();
    profile.SetWorldTourXP(50);
    EXPECT_EQ(profile.GameXP(), 0) << "only the world tour gives experience";
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::WorldTour;
    profile.SetWorldTourXP(50);
    // Commas separate the fields of the line, so the name must lose its comma. Quotes, semicolon,
    // backslash and newline go as well, which leaves ABCD.
    profile.SetTeamName("A,\"B\";\\C\nD");
    profile.SetTeamLogoId(4);
    store.SetFavouriteTeam(40012);
    // With false the status changes in memory only, so the document is still empty. The call with
    // true below writes this and all earlier changes.
    store.SetFTUEStatus(CFTUEManager_eFTUEStatus::Bowling, false);
    EXPECT_EQ(Document(), "");
    store.SetFTUEStatus(CFTUEManager_eFTUEStatus::Complete, true);
    const std::string line = JSON(Document())["pro2"].AsString();
    EXPECT_TRUE(line.starts_with("50,0,0,0,ABCD,Complete,40012,False,4,")) << line;
    // Eleven commas make twelve fields. One left in the team name would shift the fields after it.
    EXPECT_EQ(std::ranges::count(line, ','), 11);

    const std::string stored = Document();
    store.ResetForNewUser();
    // The favourite team outlasts the reset, while the name, the logo and the tutorial status
    // return to their starting values.
    EXPECT_TRUE(profile.GetString().starts_with("0,0,0,0,,Start,40012,False,-1,")) << profile.GetString();
    // Experience can only be earned in the world tour, but restoring a stored profile must bring
    // back the 50 in other modes too.
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::QuickMatch;
    GameProgram::Instance()->SetUserProfile(JSON(stored));
    EXPECT_EQ(profile.GetString(), line);
    GameProgram::Instance()->SetUserProfile(JSON(R"({"pro2": "7,many,2"})")); // numbers that cannot be read count as 0
    EXPECT_EQ(profile.GetString().substr(0, 6), "7,0,2,");
}

TEST_F(Documents, RecordsAreSavedWhole) {
    const auto first = std::make_shared<Innings>();
    first->Place = "Harbour \"Ground\"\n";
    // The seed needs 64 bits, and 0.1f has no exact binary value, so digits lost on the way would
    // show. The list under key 1 is empty and the target is unset.
    const Innings second{1ll << 60, 0.1f, true, Innings::Side::Away, "", {first, nullptr}, {{3, {-1, 6}}, {1, {}}}, {}};
    ASSERT_TRUE(SerializedSave::Save("match", second));
    std::shared_ptr<Innings> read;
    SerializedSave::Load("match", read);
    ASSERT_TRUE(read);
    // Compares all described members at once. The checks below compare values directly, since
    // digits that WriteJson dropped would be missing on both sides here.
    EXPECT_EQ(WriteJson(*read), WriteJson(second));
    EXPECT_EQ(read->Seed, second.Seed);
    EXPECT_EQ(read->Rate, second.Rate);
    ASSERT_EQ(read->Earlier.size(), 2u);
    EXPECT_EQ(read->Earlier[0]->Place, first->Place);
    EXPECT_FALSE(read->Earlier[1]);

    SerializedSave::Load("none", read);
    EXPECT_TRUE(read) << "a missing file changes nothing";
    // With true as the third argument, a missing file clears the pointer instead of leaving it
    // alone.
    SerializedSave::Load("none", read, true);
    EXPECT_FALSE(read);
}

TEST_F(Documents, SealedTextsOpenAgainAfterARestart) {
    // Each StringCipher() is a new object, so the second can open the text only if the key is
    // stored outside the first.
    const std::string sealed = StringCipher().EncryptString("cover drive");
    EXPECT_EQ(StringCipher().DecryptString(sealed), "cover drive") << "the key was kept";
    EXPECT_FALSE(StringCipher().DecryptString("cover drive"));
    GameDataFolder::Delete("Encrytion122.dat");
    EXPECT_FALSE(StringCipher().DecryptString(sealed)) << "another installation's";
}

TEST_F(Documents, DamagedOnesAreSetAsideAndNeverLost) {
    SerializedSave::Save("match", Innings{.Seed = 7, .Place = "Harbour"});
    const std::string whole = *GameDataFolder::Read("match");
    std::string changed = whole;
    // "Barbour" has the same length and is just as readable, so only a check of the contents can
    // notice the change.
    changed[changed.find("Harbour")] = 'B';
    SerializedSave::Save("tour", Tour{7});
    const std::string tour = *GameDataFolder::Read("tour");
    int damaged = 0;
    for (const std::string& bytes : {whole.substr(0, whole.size() - 3), whole.substr(0, 9), std::string(), changed, tour}) {
        GameDataFolder::Write("match", bytes);
        // Starts with an object, to show that a damaged file clears the pointer, whereas a missing
        // one would leave it.
        auto read = std::make_shared<Innings>();
        SerializedSave::Load("match", read);
        EXPECT_FALSE(read);
        EXPECT_FALSE(SerializedSave::FileExist("match"));
        // The names run match.damaged, match.damaged2 and so on up to match.damaged5, so no
        // earlier copy is overwritten.
        const std::string name = "match.damaged" + (damaged == 0 ? "" : std::to_string(damaged + 1));
        EXPECT_EQ(GameDataFolder::Read(name), bytes);
        EXPECT_EQ(CountLogLinesWith("Could not read match"), ++damaged);
    }

    Save(R"({"pro2": "12,0,0"})");
    const std::string file = "UserProfileZenTrabo_def", document = *GameDataFolder::Read(file);
    std::string more = document;
    // The search starts at 8 to skip the 2 in the key "pro2" at index 5. It finds the one at index
    // 11, which turns 12 into 19.
    more[more.find('2', 8)] = '9'; // valid JSON, but different from what was saved, so that the checksum is wrong
    for (const std::string& bytes : {more, document.substr(0, 12), document.substr(0, document.size() - 1)}) {
        GameDataFolder::Write(file, bytes);
        EXPECT_EQ(Document(), "");
        EXPECT_FALSE(GameDataFolder::Read(file));
    }
    // Here the checksum is right but the JSON is broken. Save sets the file aside and begins a new
    // document rather than failing.
    WriteProfileFile("{\"pro2\": ");
    EXPECT_TRUE(Save(R"({"pro2": "new"})"));
    EXPECT_EQ(Document(), R"({"pro2": "new"})");
    EXPECT_EQ(CountLogLinesWith("Could not read UserProfileZenTrabo_def"), 4);
    EXPECT_TRUE(GameDataFolder::Read(file + ".damaged4"));
}
