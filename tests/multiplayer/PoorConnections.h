// Tests in which two games play over poor connections: slow, lossy, and sometimes interrupted. Time is simulated, so that a seed
// always gives the same match, however busy the machine is. SEED=7 tries another match; LOGS=FOLDER saves both devices' logs.
#pragma once
#include "multiplayer/SimulatedNetwork.h"
#include "multiplayer/TwoDevices.h"

using SimulatedNetwork::SimulatedOutage, SimulatedNetwork::NetworkConditions, SimulatedNetwork::Conditions;

class MatchOnPoorConnectionsTest : public MatchOnTwoDevices {
protected:
    std::mt19937 Random;
    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(Random); }
    void SetUp() override {
        FolderOfBothDevices = (std::filesystem::temp_directory_path() / ("cricket-lines-" + std::to_string(getpid()))).string();
        std::filesystem::create_directories(FolderOfBothDevices);
        SetUpPoorConnections();
    }
    void SetUpPoorConnections() {
        Random.seed(static_cast<unsigned>(Seed));
        SimulatedNetwork::CreateSharedNetwork();
        for (NetworkConditions& weather : Conditions) weather.Degrade(Random, Between(20, 60));
    }
    void TearDown() override {
        CopyLogs();
        std::filesystem::remove_all(FolderOfBothDevices);
    }
    // Each match runs in a process of its own, whose end frees the memory with all packets that the two devices have sent.
    void PlayTwoMatches(const std::function<void()>& playMatch) {
        FieldWatch::PlayMatches(2, [&](int seed) {
            RunInKilledProcess([&] {
                Seed = seed;
                MatchOnPoorConnectionsTest::SetUp();
                playMatch();
                MatchOnPoorConnectionsTest::TearDown();
            });
        });
    }
    void Connect() override { SimulatedNetwork::Connect(Seed); }
    void Load() override { SimulatedNetwork::Freeze(RandomFloat(0, 5)); }
    void WaitForOtherDeviceAtBarrier(float seconds = 60) {
        // `BarrierArrivalCount` is never reset, so each call waits for the next even number.
        const int both = ClocksInSharedMemory->BarrierArrivalCount++ / 2 * 2 + 2;
        EXPECT_TRUE(WaitUntil(
            [this, both] {
                SaveScreenshotIfDue();
                return ClocksInSharedMemory->BarrierArrivalCount >= both;
            },
            seconds));
    }
    void ReturnToMenu() {
        EXPECT_TRUE(WaitUntil(
            [frames = 0]() mutable {
                if (++frames % 30) return false;
                Press(Page::GENERIC_DB, "Ok");
                for (const char* button : {"Reward/Won/Collect", "Reward/Lost/Collect", "Next"}) Press(Page::RESULT_PAGE, button);
                Press(Page::SCORE_CARD_PAGE, "Next");
                return Shown(Page::MAIN_MENU_PAGE) && !Shown(Page::GENERIC_DB);
            },
            90));
        AdvanceTime(3);
    }
    static int LeagueMatchCostAfterPrize(const std::string& end) {
        return end == "menu" || end == "DRAW" ? 0 : end == "WIN" ? -400 : 500;
    }
};
