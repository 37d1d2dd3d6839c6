// Tests that rewards are paid exactly once, even if the game is killed at any moment.
#include "economy/Owed.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/SerializedSave.h"
#include "economy/Catalog.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "liveops/WeeklyGoalsManager.h"
#include "match/WholeMatch.h"
#include "platform/core/Describe.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "tournaments/OnlyBatting.h"

#include <filesystem>

class OwedRewards : public WholeMatch {
protected:
    void SetUp() override { GameTest::SetUp(); }
};

TEST_F(OwedRewards, OfTheDayAndTheWeekArePaidOnceAfterAKill) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        Preferences::Set(
            "MatchOfTheDayRewards",
            R"([{"Day":"2026-01-02","ItemId":"MOTDR_10","IsPaid":false},{"Day":"2026-01-03","ItemId":"MOTDR_10","IsPaid":true}])");
        PlatformServices::Instance()->SetUserData(
            WeeklyGoalsManager::PROGRESS_DATA_KEY,
            R"({"endDate":"14-12-2020 00:00:00","goals":[{"goalID":"x","rewardID":"WG_2","rewardClaimed":false,"progressCount":3}]})");
        AdvanceTime(1);
        EXPECT_EQ(Coins(), 0);
    });
    const std::string file = Folder + "/preferences.json";
    std::filesystem::copy_file(file, file + ".before");
    for (const bool isFirst : {true, false}) {
        RunInKilledProcess([&] {
            LaunchToMainMenu(false);
            if (isFirst) CarryOutSteps("wait \"GOALS YOU REACHED\"\ntap \"COLLECT\"");
            const int day = PlatformServices::Instance()->Catalog()->GetCatalogItemByItemID("MOTDR_10")->BundledAmount("GC");
            const int all = day + 600;
            EXPECT_TRUE(WaitUntil([&] { return Coins() == all; }, 5)) << Coins() << " of " << all;
            AdvanceTime(2);
            EXPECT_EQ(Coins(), all);
            EXPECT_FALSE(Preferences::Has("Owed_" + PlayfabManager::PlayfabId));
        });
        // For the second run the old preferences are restored, as if the game had been killed before the answer to the payment
        // arrived.
        std::filesystem::copy_file(file + ".before", file, std::filesystem::copy_options::overwrite_existing);
    }
}

TEST_F(OwedRewards, WaitForAConnection) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        PlayfabManager::PlayfabId.clear();
        std::optional<bool> isPaid;
        S::AddUserCurrency(70, [&](bool now) { isPaid = now; });
        AdvanceTime(1);
        EXPECT_EQ(isPaid, false);
    });
    for (int run = 0; run < 2; ++run)
        RunInKilledProcess([this] {
            LaunchToMainMenu(false);
            EXPECT_TRUE(WaitUntil([] { return Coins() == 70; }, 3)) << Coins();
        });
}

TEST_F(OwedRewards, AreForgottenWhereTheyNeverCome) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        const auto isOwed = [] { return Preferences::Has("Owed_" + PlayfabManager::PlayfabId); };
        Owed::Add({.Item = "CASH_PACK_1", .IsBought = true});
        for (const auto& [answer, stays] : {std::pair("Unavailable", true), {"PurchasingUnavailable", false}}) {
            SimulatedBackendFault = [answer](std::string_view request) {
                return request == "Deliver" ? std::optional<std::string>(answer) : std::nullopt;
            };
            const auto paid = Owed::Pay();
            EXPECT_TRUE(WaitUntil([&] { return paid.IsDone(); }, 10));
            EXPECT_EQ(isOwed(), stays) << answer;
        }
        EXPECT_EQ(Cash(), 0);
        // The server was away when the user looked for an opponent, so it does not know of the match that he has won.
        Owed::Add({.Item = "VPL_MP_REWARD"});
        SimulatedBackendFault = [](std::string_view) { return "NotPlayed"; };
        AdvanceTime(15);
        SimulatedBackendFault = nullptr;
        EXPECT_TRUE(isOwed());
    });
}

// The game is killed when the match is decided. After the restart the reward is paid, but the saved match may still exist and can
// be finished a second time.
TEST_F(OwedRewards, OfAMatchThatEndsTwiceArePaidOnce) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBattingCallback();
        PlayUntilAIChase();
        Score->m_UserMatchData->m_TotalScore = 200;
        const std::string file = S::GetMatchFileName();
        std::optional<std::string> saved;
        PlayUntil([&] {
            const auto now = GameDataFolder::Read(file);
            if (now) saved = now;
            return saved && !now;
        });
        EXPECT_FALSE(Shown(Page::RESULT_PAGE));
        EXPECT_EQ(Coins(), 0);
        GameDataFolder::Write(file, *saved);
        Preferences::Flush();
    });
    RunInKilledProcess([this] {
        LaunchToMainMenu(false);
        EXPECT_TRUE(WaitUntil([] { return Coins() > 0; }, 5));
        const int reward = Coins();
        CarryOutSteps("tap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        AdvanceTime(3);
        EXPECT_EQ(Coins(), reward);
    });
}

// Once the reward has been paid, the save of the match must be deleted. Otherwise the match would be offered again after a
// restart.
TEST_F(OwedRewards, OfAMatchThatCameDespiteAFullDiskEndIt) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBattingCallback();
        PlayUntilAIChase();
        Score->m_UserMatchData->m_TotalScore = 200;
        // a folder with this name prevents the preferences from being written
        std::filesystem::create_directory(Folder + "/preferences.json.new");
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        EXPECT_TRUE(WaitUntil([] { return Coins() > 0; }, 5));
        AdvanceTime(1);
        EXPECT_FALSE(SerializedSave::FileExist(S::GetMatchFileName()));
    });
}

// If the server is not available or the disk is full, the user can go on playing. A message explains what happens to the coins,
// and they are paid later.
TEST_F(OwedRewards, ThatCannotComeNowComeLater) {
    struct Case {
        const char *Error, *Title, *Word;
        bool IsDiskFull;
    };
    for (const auto& [error, title, word, isDiskFull] :
         {Case{"Unavailable", "STILL TO COME", "THE SERVER CANNOT BE REACHED", false},
          {"TooMuch", "STILL TO COME", "MORE THAN YOU CAN STILL GET TODAY", false},
          {"NoRoom", "MAKE ROOM FIRST", "BEFORE YOU CLOSE THE GAME", true}}) {
        RunInKilledProcess([&] {
            SCOPED_TRACE(title);
            LaunchToMainMenu(!Preferences::Has("CoinsBefore")); // only the first case starts with a new account
            SetUpQuickMatch();
            Game->TossPlayerSelectedBattingCallback();
            PlayUntilAIChase();
            Score->m_UserMatchData->m_TotalScore = 200;
            const std::string file = S::GetMatchFileName(), blocked = Folder + "/preferences.json.new";
            Preferences::Set("CoinsBefore", S::GetUserCurrency());
            Preferences::Flush();
            SimulatedBackendFault = [error](std::string_view) { return std::optional<std::string>(error); };
            // a folder with this name prevents the preferences from being written
            if (isDiskFull) std::filesystem::create_directory(blocked);
            PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
            CarryOutSteps(std::string("wait \"") + title + "\"\nexpect \"" + word +
                          "\"\npause 0.5\ntap \"OK\"\nwait \"NEXT\"\ntap \"NEXT\"\nwait \"HOME\"");
            EXPECT_EQ(SerializedSave::FileExist(file), isDiskFull)
                << "it is all that is left of the coins if the game is closed now";
            EXPECT_EQ(Coins(), 0);
            std::filesystem::remove(blocked);
            SimulatedBackendFault = nullptr;
            EXPECT_TRUE(WaitUntil([] { return Coins() > 0; }, 15)) << "he need not do anything for them";
            const int coins = Coins();
            EXPECT_TRUE(WaitUntil([&] { return !SerializedSave::FileExist(file); }, 5));
            AdvanceTime(15);
            EXPECT_EQ(Coins(), coins);
        });
    }
}
