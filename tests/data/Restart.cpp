// Tests that the user's data survive when the game is closed or killed at any moment. Each run of the game is a process of its
// own that uses the same data folder.
#include "SignedInTest.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/SerializedSave.h"
#include "economy/PlayerCard.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "loading/CUserProfileJW.h"
#include "match/CCheckPointData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace S = CGameSettings;

struct RunningMatch {
    int Balls = 0;
    std::vector<std::string> Commentary;
};
DESCRIBE(RunningMatch, Balls, Commentary)

class Restart : public SignedInTest {
protected:
    static constexpr int Team = 40009;
    // not the name of a real save, because the main menu reads all real saves as matches
    static constexpr const char* MatchFile = "RunningMatch";
    static void SaveMatch(int balls) {
        EXPECT_TRUE(SerializedSave::Save(
            MatchFile, RunningMatch{balls, std::vector<std::string>(static_cast<size_t>(400 + balls % 7), "four")}));
    }
    static int LoadSavedBallCount() {
        std::shared_ptr<RunningMatch> match;
        SerializedSave::Load(MatchFile, match);
        return match ? match->Balls : 0;
    }
    static void SaveCaptainId(int number) {
        S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch; // as the quick-match tile of the main menu does
        S::SetPlayerCardsOnServer(Team, std::make_shared<std::vector<PlayerCard>>(std::vector<PlayerCard>{
                                            {number, "Captain", 1, CQBModelPlayer_EPlayerType::Batsman, true, true},
                                            {7, "Other", 2, CQBModelPlayer_EPlayerType::Bowler, true, false}}));
    }
    int LoadCaptainId() {
        S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
        const auto cards = Get(S::GetPlayerCardsFromServer(Team));
        return cards && cards->size() == 2 ? cards->front().m_PlayerId : 0;
    }
    static void SaveCheckPoint(int overs) {
        CCheckPointData set;
        set.m_GameMode = CGameFSM::EGameMode::QuickMatch;
        set.m_CompletedCheckPoint = S::ECheckPoints::TEAM_SELECTION_COMPLETED;
        set.m_NumberOfOver = overs;
        S::SetCheckPointDataGameMode(set);
    }
    static int LoadOversOfSavedSetUp() {
        const auto set = S::GetCheckPointData(CGameFSM::EGameMode::QuickMatch);
        return set ? set->m_NumberOfOver : 0;
    }
    bool Pay(int coins) {
        std::optional<bool> isPaid;
        S::DeductUserCurrency(coins, [&](bool success) { isPaid = success; });
        return WaitUntil([&] { return isPaid.has_value(); }, 5) && *isPaid;
    }
    void ExpectNoDamagedFiles() {
        for (const std::string& file : GameDataFolder::List()) EXPECT_EQ(file.find(".damaged"), std::string::npos) << file;
    }
};

TEST_F(Restart, FindsEverythingAgain) {
    DestroyNow(&CGameFSM::S_FSM->Object()); // SplashScene brings its own state machine
    const auto isAtMenu = [] {
        const auto pages = VQ_UIManager::Instance();
        const auto menu = pages ? pages->GetPagebyID(VQ_UIPage_EUIPageId::MAIN_MENU_PAGE) : Ref<VQ_UIPage>();
        return menu && menu->Active;
    };
    const auto side = [this] { // the team's player cards, which the squad page changes
        S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
        return Get(S::GetPlayerCardsFromServer(Team));
    };
    if (const pid_t first = fork(); first == 0) {
        Preferences::Set("IsGDPRTermsAccepted", true);
        OpenScene("SplashScene");
        CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
        EXPECT_TRUE(WaitUntil(isAtMenu, 60));
        S::SetUserPlayerTutorial(true);
        auto& profile = CUserProfileJW::Instance().JWProfileData();
        profile.SetTeamName("Harbour, \"XI\"");
        profile.SetMatchWin(12);
        CUserProfileJW::Instance().SetFavouriteTeam(40012);
        CUserProfileJW::Instance().SaveAllData();
        const auto cards = side();
        for (PlayerCard& card : *cards) card.m_IsCaptain = card.m_PlayerOrder == 6;
        S::SetPlayerCardsOnServer(Team, cards);
        SaveCheckPoint(5);
        SaveMatch(17);
        EXPECT_TRUE(Pay(300));
        _exit(HasFailure());
    } else {
        int state = 1;
        waitpid(first, &state, 0);
        ASSERT_EQ(state, 0);
    }
    OpenScene("SplashScene");
    ASSERT_TRUE(WaitUntil(isAtMenu, 60)) << "he has to sign in again";
    const auto& profile = CUserProfileJW::Instance().JWProfileData();
    EXPECT_EQ(profile.TeamName(), "Harbour XI");
    EXPECT_EQ(profile.MatchWin(), 12);
    EXPECT_EQ(profile.GetFAVTeamID(), 40012);
    EXPECT_EQ(S::GetUserCurrency(), 25000 - 300);
    const auto cards = side();
    ASSERT_EQ(cards->size(), 15u);
    for (const PlayerCard& card : *cards) EXPECT_EQ(card.m_IsCaptain, card.m_PlayerOrder == 6) << card.m_PlayerName;
    EXPECT_EQ(LoadOversOfSavedSetUp(), 5);
    EXPECT_EQ(LoadSavedBallCount(), 17);
    ExpectNoDamagedFiles();
}

// Each run saves increasing numbers to all stores until it is killed. The next run must find the last number that was saved
// completely, or the one that was being saved at that moment.
TEST_F(Restart, FindsEverythingAfterAKillAtAnyMoment) {
    constexpr int Runs = 30;
    int saved = 0;
    for (int run = 0; run < Runs; ++run) {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        const pid_t game = fork();
        if (game == 0) {
            close(pipes[0]); // otherwise writing would never fail, and the child process would outlive the test
            const auto tell = [&](int number) {
                if (write(pipes[1], &number, sizeof number) != sizeof number) _exit(1);
            };
            S::SetUserPlayerTutorial(true);
            SignIn();
            auto& store = CUserProfileJW::Instance();
            const std::array found{store.JWProfileData().MatchWin(), LoadSavedBallCount(), LoadOversOfSavedSetUp(),
                                   LoadCaptainId(), 25000 - S::GetUserCurrency()};
            for (const int number : found) tell(HasFailure() ? -1 : number);
            for (int number = std::ranges::min(found) + 1;; ++number) {
                store.JWProfileData().SetMatchWin(number);
                store.SaveAllData();
                SaveMatch(number);
                SaveCheckPoint(number);
                SaveCaptainId(number);
                if (25000 - S::GetUserCurrency() < number) Pay(1);
                Preferences::Flush();
                tell(number);
            }
        }
        close(pipes[1]);
        const auto hear = [&](int& number) { return read(pipes[0], &number, sizeof number) == sizeof number; };
        std::array<int, 5> found{};
        for (int& number : found) {
            ASSERT_TRUE(hear(number)) << "run " << run << " does not start";
            // If the game was killed during a payment, the next run finishes that payment instead of paying again. So the
            // number of payments, `found.back()`, may be one behind.
            const bool isPaidBefore = &number == &found.back() && number == saved - 1;
            EXPECT_TRUE(number == saved || number == saved + 1 || isPaidBefore)
                << "run " << run << ", store " << &number - found.data() << ": " << number << " instead of " << saved;
        }
        saved = std::ranges::min(found);
        const auto begin = std::chrono::steady_clock::now();
        ASSERT_TRUE(hear(saved)) << "run " << run << " saves nothing";
        // The kills are spread evenly over the time that the child needs to save one number to all stores.
        const auto whole = std::chrono::steady_clock::now() - begin;
        std::this_thread::sleep_for(whole * run / Runs);
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        for (int number = 0; hear(number);) saved = number;
        close(pipes[0]);
    }
    ExpectNoDamagedFiles();
}
