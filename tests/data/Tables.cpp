// Tests the tables that the server can replace (prices, versions, remote settings), and the list of asset bundles.
#include "GameTest.h"
#include "batting/BattingAIXMLdata.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Online.h"
#include "data/QWPlayerData.h"
#include "flow/GameProgram.h"
#include "foundation/CUtilities_Text.h"
#include "liveops/CRewardValues.h"
#include "loading/AbusiveData.h"
#include "loading/AssetBundleManager.h"
#include "loading/CDownloadManager.h"
#include "loading/CMasterTables.h"
#include "loading/ConfigData.h"
#include "loading/DefaultTables.h"
#include "loading/StorageManager.h"
#include "loading/UploadManager.h"
#include "older/ABTestData.h"
#include "older/ChallengerTables.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "presentation/CBannerObject.h"
#include "services/NetworkManager.h"
#include <filesystem>
#include <fstream>

// The tests feed the tables with texts as a server would send them. Economy and Versions build a
// complete document that is accepted as it stands, so each test names only the members that it
// changes.
class Tables : public GameTest {
protected:
    using Members = std::map<std::string, std::string>;
    static std::string Document(const Members& members) { return CUtilities::DictionaryToJson({members.begin(), members.end()}); }
    // Builds an economy document from defaults, then applies the changes, then drops every member
    // whose value is "-". So {"initGold", "-"} gives a document without that key, while an empty
    // value keeps the key.
    static std::string Economy(const Members& changes) {
        Members members{{"ver", "7"}, {"xpPts", "0.5,1"}, {"devGoldCost", "0,0,0,0,0,1"}, {"trainTime", "1,2,3,4,5,6"}};
        // These keys have to be present, but their value matters only where a test overrides it.
        for (const char* key : {"inAppGold", "inAppSilver", "cardPackCost", "probSilverCardPack", "probGoldCardPack",
                                "probPlatinumCardPack", "probLegendaryCardPack", "cardBuyValue", "cardSellValue", "costToTrain",
                                "initInvSlots", "invSlotCosts", "initGold", "initDust", "cardPackUnlockLevel", "objReward"})
            members[key] = "5";
        for (const auto& [key, value] : changes) members[key] = value;
        std::erase_if(members, [](const auto& member) { return member.second == "-"; });
        return Document(members);
    }
    // Works like Economy, with version 3 for every required key. The keys for bundles and A/B
    // tests are not among them, so a test adds those itself.
    static std::string Versions(const Members& changes) {
        Members members;
        for (const char* key :
             {"gm2And-101", "mtd-101", "promo2-101", "storeTabData-101", "do2-101", "ecoData1-101", "abuse-101"})
            members[key] = "3";
        for (const auto& [key, value] : changes) members[key] = value;
        std::erase_if(members, [](const auto& member) { return member.second == "-"; });
        return Document(members);
    }
    // Counts every error since the log was last emptied, so the expected numbers in a test are
    // running totals.
    int CountLoggedErrors() {
        return static_cast<int>(
            std::ranges::count_if(LogLines, [](const std::string& line) { return line.starts_with("error: "); }));
    }
};

TEST_F(Tables, ADocumentReplacesTheTableWholeOrNotAtAll) {
    int told = 0;
    // Registered once, on the table that the accepted document later replaces; the listener must
    // still be told.
    EconomyValues::Instance().EconomyLoaded.push_back([&] { ++told; });
    // Four ways to spoil a document: a version that is no number, a gap in a list, a word in a
    // list and a missing key. With the text below that is no JSON at all, this makes the five
    // logged errors.
    for (const auto& [key, value] : {std::pair{"ver", "new"}, {"trainTime", "1,,2"}, {"xpPts", "1,x"}, {"initGold", "-"}})
        EconomyValues::Instance().LoadDataCallBack(Economy({{key, value}}));
    EconomyValues::Instance().LoadDataCallBack("no document");
    EXPECT_EQ(CountLoggedErrors(), 5);
    EXPECT_EQ(EconomyValues::Instance().m_iVersion, 1);
    EXPECT_EQ(told, 0);
    // A refused document must not reach the disk either, or the next start would load it.
    EXPECT_FALSE(GameDataFolder::Read("EconomyMaster"));

    EconomyValues::Instance().LoadDataCallBack(Economy({{"firstEleven", ""}, {"cardBuyValue", "1,2"}}));
    EXPECT_EQ(told, 1) << "who listens to the table that was replaced";
    // Taken only now, because an accepted document puts a new table in place of the old one.
    const EconomyValues& table = EconomyValues::Instance();
    EXPECT_EQ(table.m_iVersion, 7);
    EXPECT_EQ(table.m_cardBuyValue, (std::vector{1, 2}));
    // The document has "1,2,3,4,5,6", so the second entry is 2 minutes and becomes 2 * 60 = 120
    // seconds.
    EXPECT_EQ(table.m_trainTime[1], 120) << "minutes become seconds, once";
    EXPECT_TRUE(table.m_FirstElevenIDS.empty());

    EconomyValues::SetInstance(nullptr); // like a restart: the table is loaded from the copy of the last document
    EconomyValues::Instance().LoadData();
    EXPECT_EQ(EconomyValues::Instance().m_iVersion, 7);
    // Still 120, not 7200: going through the saved copy must not convert minutes to seconds a
    // second time.
    EXPECT_EQ(EconomyValues::Instance().m_trainTime[1], 120);
    GameDataFolder::Write("EconomyMaster", "damaged");
    EconomyValues::Instance().LoadData(); // the save is damaged, so the table keeps its values
    EXPECT_EQ(EconomyValues::Instance().m_iVersion, 7);
    // The unreadable copy is set aside under another name, not simply lost.
    EXPECT_TRUE(GameDataFolder::Read("EconomyMaster.damaged"));
}

TEST_F(Tables, PricesTimesAndLevelsFollowTheEconomy) {
    auto& hub = CMasterTables::Instance();
    EXPECT_EQ(hub.GetTotalCount(), 0);
    // Slot counts outside the table take the nearest price: -1 costs as much as 0, and 50 as much
    // as 7.
    for (const auto& [slots, price] : {std::pair{0, 200}, {7, 3500}, {50, 3500}, {-1, 200}})
        EXPECT_EQ(hub.GetInventorySlotPrice(slots), price) << slots;
    // The table is in minutes and the result in seconds. Level 4 is a sum of three steps, 120 +
    // 210 + 360 = 690 minutes or 41400 seconds, while level 5 is 720 minutes alone.
    for (const auto& [level, minutes] : {std::pair{0, 10}, {1, 50}, {2, 120}, {4, 120 + 210 + 360}, {5, 720}})
        EXPECT_EQ(hub.GetUpgradeTime(level), minutes * 60) << level;
    // A fresh table with its built-in values, so the results don't depend on what the shared
    // instance has loaded.
    const EconomyValues economy;
    for (const auto& [points, level] : {std::pair{0, 0.0f}, {1, 0.1096f}, {100, 1.289f}, {10000, 15.157f}})
        EXPECT_NEAR(economy.GetPlayerLevel(points), level, 0.001) << points;
    for (const auto& [minutes, gold] : {std::pair{0, 20}, {1, 20}, {60, 38}, {600, 189}, {6000, 1163}})
        EXPECT_EQ(economy.GetGoldDeviation(minutes), gold) << minutes;
    // Unknown packs such as 9 must still give a list that is not empty, as front() is called on
    // it.
    for (const auto& [pack, first] : {std::pair{1, 60}, {2, 25}, {3, 0}, {9, 0}})
        EXPECT_EQ(economy.ProbabilityForCardPack(pack).front(), first);

    MasterTableData::SetInstance(std::make_shared<MasterTableData>(JSON(R"({"a": 1})")));
    // Id 4 stands here twice, and only the first record has a name, which shows that the search
    // returns the first match. An unknown id gives an empty pointer.
    MasterTableData::Instance().m_PlayerData = *ReadPlayerList(R"([{"ID": 4, "Name": "First"}, {"ID": 4}, {"ID": 5}])");
    EXPECT_EQ(hub.GetPlayerDataById(4)->Name, "First");
    EXPECT_FALSE(hub.GetPlayerDataById(6));

    const auto defaults = SceneObject::Create("Defaults")->Add<DefaultEconomyValues>();
    defaults->m_Values.m_probGoldCardPack = {1, 2};
    defaults->m_Values.m_initialGoldValue = 100;
    EconomyValues table;
    // Copies the values set in the scene into the table, with the exception of the initial gold:
    // 100 is set above, yet the table keeps 0.
    defaults->setEconomyValuesData(table);
    EXPECT_EQ(table.ProbabilityForCardPack(2), (std::vector{1, 2}));
    EXPECT_EQ(table.m_initialGoldValue, 0) << "what a player begins with is the account's business";
    EXPECT_EQ(table.m_trainTime, economy.m_trainTime);
}

TEST_F(Tables, SmallTablesReadTheirDocuments) {
    AbusiveData::Instance().LoadDataCallBack(R"({"ver": "2", "abuse": "Rude,,crude"})");
    // Case is ignored but the whole name must match, so "rUDE" is found and "rudely" is not. An
    // empty name counts as abusive.
    for (const auto& [name, isAbusive] : {std::pair{"rUDE", true}, {"", true}, {"rudely", false}, {"crude", true}})
        EXPECT_EQ(AbusiveData::Instance().IsAbusive(name), isAbusive) << name;

    // Remembered before loading, because the document offers another reward that must not be taken
    // over.
    const int reward = CGameSettings::REWARD_PRICE_WINNER;
    ConfigData::Instance().LoadDataCallBack(R"({"sotd_visible": "True", "multiplayer_rewards": {"winner": "1"}})");
    EXPECT_FALSE(ConfigData::Instance().SOTDVisible()) << "its backend is retired";
    EXPECT_EQ(CGameSettings::REWARD_PRICE_WINNER, reward);

    BattingAIXMLdata::Instance().LoadData(); // this table is XML, while the others are JSON
    EXPECT_NE(BattingAIXMLdata::Instance().m_BattingAIXMLFile.find("<CBattingAIData "), std::string::npos);
    // The text is stored as it comes, without being parsed: "newer" is no XML and is still kept.
    BattingAIXMLdata::Instance().LoadDataCallBack("newer");
    EXPECT_EQ(BattingAIXMLdata::Instance().m_BattingAIXMLFile, "newer");

    UserManager::Instance().m_isLoggedIn = true;
    VersionData::Instance().m_strActiveABTests = "COLOURS";
    ABTestData::Instance().LoadData();
    // LoadData only starts the check; it is complete when the answer arrives through the callback
    // below.
    EXPECT_FALSE(ABTestData::Instance().m_bABTestCheckComplete);
    ABTestData::Instance().LoadDataCallBack("COLOURS", "second", R"({"button": "red"})");
    EXPECT_EQ(ABTestData::Instance().GetVariantNameFor("button"), "red");
    // A name without a variant is returned unchanged, so callers can use the result directly.
    EXPECT_EQ(ABTestData::Instance().GetVariantNameFor("page"), "page");
    ABTestData::SetInstance(nullptr);
    ABTestData::Instance().LoadData(); // after a restart the same A/B test continues
    EXPECT_EQ(ABTestData::Instance().GetVariantNameFor("button"), "red");

    // Reading stops at the first card that can't be read: the tier "top" of card 9 ends the list,
    // so card 10 is left out as well although it is valid.
    CChallengersTeamInfo::Instance().LoadDataCallBack(
        R"({"userName": "Ada", "XP_Level": "4", "cardInfo": [{"playerID": "7", "tier": "1"}, {"playerID": "8", "tier": "2"}, {"playerID": "9", "tier": "top"}, {"playerID": "10", "tier": "3"}]})");
    const PlayerTeamInfo& side = CChallengersTeamInfo::Instance().teamInfo;
    // Cards and tiers are parallel lists, so entry 0 of both belongs to card 7.
    EXPECT_EQ(side.m_CardID, (std::vector{7, 8}));
    EXPECT_EQ(side.tier, (std::vector{1, 2}));
    EXPECT_EQ(side.xpLevel, 4);
    COpponentsPlayingTeam::Instance().m_listOfPlayersTeamInfo = {side};
    EXPECT_TRUE(COpponentsPlayingTeam::Instance().GetCurrentPlayingTeam("Ada"));
    EXPECT_FALSE(COpponentsPlayingTeam::Instance().GetCurrentPlayingTeam("Bob"));
}

TEST_F(Tables, VersionDocumentsAreAcceptedOrRefused) {
    struct Case {
        Members Changes;
        bool IsAccepted;
    };
    // A bundle is written as a name, one underscore and a number, with semicolons between bundles.
    // Spaces at the ends and empty entries are tolerated, but a missing number, a second
    // underscore or a word in place of the number refuses the whole document.
    for (const Case& c : {Case{{}, true},
                          {{{"gm2And-101", "-"}}, false},
                          {{{"mtd-101", "new"}}, false},
                          {{{"ab2-101", " A_1;;B_2 "}}, true},
                          {{{"ab2-101", "A"}}, false},
                          {{{"oab2-101", "A_B_1"}}, false},
                          {{{"eab2-101", "A_x"}}, false}}) {
        // Holding the old object keeps it alive, so a new one can't get the same address and look
        // unchanged.
        const auto before = VersionData::SharedInstance();
        VersionData::Instance().LoadVersionDataCallBack(false, 0, Versions(c.Changes));
        EXPECT_EQ(VersionData::SharedInstance() != before, c.IsAccepted) << Versions(c.Changes);
    }
    const VersionData version(JSON(Versions({{"ab2-101", " A_1;;B_2 "}, {"test2-101", "0"}, {"battingXmlData-101", "6"}})));
    ASSERT_EQ(version.m_dicAssestBundlesInfo.size(), 2u);
    // The current bundle is the one at the static index, here the first, and the platform is
    // appended to its name.
    EXPECT_EQ(version.GetFileNameCurrentBundle(), "A_Android");
    EXPECT_EQ(version.m_dicAssestBundlesInfo[1].Value, 2);
    // No document of the other kinds of bundles was given, and -1 stands for that.
    EXPECT_EQ(version.GetOtherVersionNumberCurrentBundle(), -1);
    EXPECT_EQ(version.m_strActiveABTests, "");
    EXPECT_EQ(version.m_iBattingXMLVersion, 6);
    EXPECT_EQ(version.m_iWorldTourMatchInfoDataVersion, 0);

    // a required version above this build's (4) locks the game, and lowering it unlocks the game again
    for (const auto& [number, isPlayable] : {std::pair{"4", 1}, {"5", 0}, {"4", 1}}) {
        VersionData::Instance().LoadVersionDataCallBack(false, 0, Versions({{"gm2And-101", number}}));
        // The default of -1 tells a preference that was never written from 0, which means locked.
        EXPECT_EQ(Preferences::Get("GameVersion", -1), isPlayable);
    }
}

TEST_F(Tables, TheWalkThroughTheBundlesPassesAMissingOne) {
    const auto version = std::make_shared<VersionData>(JSON(Versions({{"ab2-101", "Nowhere_1;Stadium01_2;Elsewhere_3"}})));
    VersionData::SetInstance(version);
    VersionData::SetLastLoadedVersionDataInstance(version);
    AssetBundleManager::Instance().LoadAssetBundle();
    // The call returns before the walk has moved on; the index advances only while the frames
    // below run.
    EXPECT_EQ(VersionData::m_iCurrentAssetBundleIndex, 0);
    EXPECT_TRUE(WaitUntil([] { return VersionData::Instance().AllAssetBundlesLoaded(); }, 1));
    // An index equal to the number of bundles marks the end of the walk. All three fail here, each
    // with one logged error and no link, and none of them may stop the walk.
    EXPECT_EQ(VersionData::m_iCurrentAssetBundleIndex, 3);
    EXPECT_TRUE(VersionData::Instance().m_dicAssetBundleCDNLinks.empty());
    EXPECT_EQ(CountLoggedErrors(), 3);

    // A file inside an Android package needs the jar scheme and the path "!/assets/" between the
    // package and the file.
    EXPECT_EQ(UploadManager::BundleAddressInsidePackage("file:///p/base.apk/Stadium01_Android"),
              "jar:file:///p/base.apk/!/assets/Stadium01_Android");
    EXPECT_THROW(UploadManager::BundleAddressInsidePackage("file:///p/"), std::invalid_argument);
    EXPECT_TRUE(CStreamingAssetsPath::GetStreamingAssetPath("ImageAssets_Android").ends_with("/Android/NewImageAssets_Android"));
    // Exactly one slash must end up between scheme and path, whether or not the path brings its
    // own.
    for (const auto& [path, whole] : {std::pair{"/a", "file:/a"}, {"a", "file:/a"}, {"", "file:/"}})
        EXPECT_EQ(CStreamingAssetsPath::AddSchemeAndPath("file:/", path), whole);
}

TEST_F(Tables, TheWalkKeepsWhatTheBundlesHold) {
    // The reward values end up in the GameProgram, so one must exist; it is disabled so that it
    // doesn't run the game.
    SceneObject::Create("Machine")->Add<GameProgram>()->SetEnabled(false);
    const auto write = [this](const std::string& asset, const std::string& text) {
        const auto file = std::filesystem::path(Folder) / "assets/catalogue" / asset;
        // An ofstream doesn't create folders, so they have to be made first. The stream below is a
        // temporary and is closed, and so written out, at the end of its statement.
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    };
    write("Stadium01/ground.txt", "");
    write("GroundBanner/boards.xml",
          R"(<Object><CBanners><m_ListOfBanners><Item m_strTextureName="Boards"/></m_ListOfBanners></CBanners></Object>)");
    write("RewardValues/matches.json", R"({"m_ListOfMatch": [{"m_Level": 2}]})");
    // Must be set before the walk begins, as the bundles are then looked up in the folder just
    // written.
    setenv("CRICKET_ASSETS_FOLDER", (Folder + "/assets").c_str(), 1);
    const auto version =
        std::make_shared<VersionData>(JSON(Versions({{"ab2-101", "Stadium01_1;GroundBanner_1;RewardValues_1"}})));
    VersionData::SetInstance(version);
    auto& bundles = AssetBundleManager::Instance();
    bundles.LoadAssetBundle();
    ASSERT_TRUE(WaitUntil([&] { return version->AllAssetBundlesLoaded(); }, 1));
    EXPECT_TRUE(bundles.m_abStadium01);
    ASSERT_EQ(bundles.m_lstOfBanners.size(), 1u);
    EXPECT_EQ(bundles.m_lstOfBanners[0]->m_strTextureName, "Boards");
    ASSERT_TRUE(GameProgram::Instance()->m_RewardValues);
    EXPECT_EQ(GameProgram::Instance()->m_RewardValues->m_ListOfMatch.at(0).m_Level, 2);
    // One link for each of the three bundles, which tells that all of them came from the package's
    // own files.
    EXPECT_EQ(version->m_dicAssetBundleCDNLinks, std::vector<std::string>(3, "FromStreamingAssets"));

    // Only the first of these stadiums has a file in the folder, but the wait below must end for
    // both, or a match would never start.
    for (const char* stadium : {"Stadium01", "Stadium02"}) // the start of a match requests its stadium like this
        UploadManager::Instance()->DownloadAssetBundleFromStreamingAsset(CGameSettings::AppendPlatform(stadium), 0);
    EXPECT_TRUE(WaitUntil([] { return UploadManager::Instance()->isStadiumDownloaded; }, 1));
    EXPECT_EQ(VersionData::m_iCurrentAssetBundleIndex, 3) << "the walk is over and stays so";
    // The environment belongs to the whole process, so later tests would otherwise look for assets
    // in this test's folder.
    unsetenv("CRICKET_ASSETS_FOLDER");
}

TEST_F(Tables, AClipStaysUntilItsLastUserHasIt) {
    const auto manager = SceneObject::Create("Clips")->Add<CDownloadManager>();
    AdvanceFrames(1);
    EXPECT_EQ(CDownloadManager::Instance(), manager);
    // Two requests for one clip give a single entry with two users.
    for (int i = 0; i < 2; ++i) manager->GetAnimationClip("stumps_hit");
    ASSERT_TRUE(WaitUntil([] { return !CDownloadManager::GetClips().empty(); }, 1));
    // The first removal leaves the clip for its other user, the second drops it, and the third
    // finds nothing and must do no harm.
    for (const size_t left : {1u, 0u, 0u}) {
        manager->RemoveClipFromList("stumps_hit");
        EXPECT_EQ(CDownloadManager::GetClips().size(), left);
    }
    manager->GetAnimationClip("missing");
    // A request that fails must also leave the list of open requests; it logs one error.
    EXPECT_TRUE(WaitUntil([&] { return manager->m_animationRequested.empty(); }, 1)) << "nobody waits for ever";
    EXPECT_EQ(CountLoggedErrors(), 1);
}
