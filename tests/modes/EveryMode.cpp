// What a user may rely on in every mode, however its matches begin: what is paid, played or won survives the end of the game.
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "menus/QuitGame.h"
#include "modes/CCareerModeManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/ChaptersConfig.h"
#include "modes/ScriptedMatches.h"
#include "modes/SkillMatchConfig.h"
#include "platform/application/Application.h"
#include "platform/application/ScriptedInput.h"
#include "platform/core/Describe.h"
#include "platform/interface/Layout.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace {
const std::string More = "tap \"CAREER AND MORE\"\npause 0.7\n", Career = More + "tap Both/Career\nwait \"THE FIRST CLUB\"\n",
                  Cups = "tap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\nwait \"THE WORLD CUPS\"\npause 0.5\n",
                  WorldCup = Cups + "tap \"THE WORLD CUPS\"\nwait \"TWO GROUPS\"\ntap \"EVERYBODY MEETS EVERYBODY\"\n",
                  Ground = "wait \"CHOOSE THE GROUND\"\ntap \"PLAY\"\nwait \"CALL THE TOSS\"\n",
                  TeamAndGround = "wait Playing\ntap \"NEXT\"\n" + Ground,
                  TodaysCupMatch = "wait \"CUP LEADERBOARD\"\npause 1.5\ntap \"CONTINUE\"\nwait \"WORLD CUP MATCH\"\n"
                                   "tap \"PLAY\"\nwait \"CALL THE TOSS\"\n";

template <int Last> void OpenCareerSteps() { // as if the user had won all steps before `Last`
    CMProgressData progress = CMProgressData::CreateForNewUser();
    for (int step = 1; step <= Last; ++step) progress.chapters[0].matches.push_back({step, 0, Career::Status::Unlocked});
    S::SetCareermodeProgressData(WriteJson(progress));
    CCareerModeManager::Instance->InitializeProgressData();
}

// Whoever adds a mode adds its row to `Modes`. `ScriptedInput.h` explains the steps. What a row leaves out costs or brings
// nothing.
struct ModeRow {
    const char* Name;               // as in `CGameFSM_EGameMode`
    std::string Open;               // from the main menu to the page on which a match begins
    std::string Play;               // what one taps there; whoever cannot pay is refused
    std::string Begin;              // from there until the match is paid
    int Coins = 0, Cash = 0;        // its price
    std::string Later;              // if it is paid for good: what takes the place of `Play` and `Begin` from then on
    std::string Again;              // the button that offers another try after a defeat; without it one begins anew in the menu
    int AgainCoins = 0;             // the price of another try
    int LossReward = 0, Reward = 0; // in coins
    std::string Won;                // from the main menu to what shows that the victory counts
    void (*Prepare)() = nullptr;    // gives a new player what he needs to play this mode
};
// Online matches have no row: they cannot wait, and tests/multiplayer/MatchMaking.cpp has their fee and prize. Neither have
// drills and nets, which are begun anew.
const ModeRow Modes[] = {
    {.Name = "QuickMatch",
     .Open = "tap \"QUICK MATCH\"\nwait \"AGAINST\"\ntap \"10\"\n",
     .Play = "tap \"NEXT\"\n",
     .Begin = TeamAndGround,
     .Coins = 250,
     .AgainCoins = 250,
     .LossReward = 200,
     .Reward = 2200},
    {.Name = "TestMatch",
     .Open = More + "tap \"TEST MATCH\"\nwait \"OVERS A DAY\"\n",
     .Play = "tap \"NEXT\"\n",
     .Begin = TeamAndGround,
     .Coins = 450,
     .AgainCoins = 450,
     .LossReward = 1100,
     .Reward = 3600},
    {.Name = "MatchOfTheDay",
     .Open = "tap \"MATCH OF THE DAY\"\nwait \"YOU PLAY\"\n",
     .Play = "tap \"PLAY\"\n",
     .Begin = "wait \"HEADS\"\n",
     .Reward = 2500,
     .Won = "expect Day \"CLAIMED\"\n"},
    {.Name = "FlashbackSuperOver",
     .Open = "tap \"SUPER OVER\"\ntap \"FLASHBACK\"\nwait \"TIED MATCHES\"\n",
     .Play = "tap M1/Play\n",
     .Begin = "wait \"THE MATCH WAS TIED\"\n",
     .Cash = 2,
     .Again = "GENERIC_DB/Pay",
     .AgainCoins = 300,
     .Reward = 900},
    {.Name = "CustomSuperOver",
     .Open = "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\n",
     .Play = "tap \"YOUR OWN TIE\"\n",
     .Begin = "wait \"CHOOSE YOUR SIDE\"\npause 1\ntap Play\nwait \"CHOOSE THE GROUND\"\n",
     .Coins = 150,
     .Again = "GENERIC_DB/Pay",
     .AgainCoins = 100,
     .Reward = 400},
    {.Name = "ZRTAcademy",
     .Open = More + "tap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\nwait c0\ntap c0\nwait \"TASK 1/3\"\n"
                    "pause 0.5\n",
     .Play = "tap Info/Play\n",
     .Begin = "wait \"RUN RATE\"\n",
     .Coins = 40,
     .Again = "\"RETRY\"",
     .AgainCoins = 40,
     .Reward = 120,
     .Won = More + "tap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\ntap c0\nwait \"TASK 2/3\"\n"},
    {.Name = "ZRTVault",
     .Open = More + "tap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\ntap \"HARBOUR DAYS\"\nwait \"IF YOU WIN\"\npause 0.5\n",
     .Play = "tap \"UNLOCK\"\n",
     .Begin = "tap \"YES\"\nwait Info/Start\npause 1\ntap Info/Start\nwait \"RUN RATE\"\n",
     .Cash = 5,
     .Again = "\"RETRY\"",
     .Reward = 1500,
     .Won = More + "tap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\ntap \"HARBOUR DAYS\"\nwait \"WON\"\n"},
    {.Name = "LiveChallenge",
     .Open = "tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\n",
     .Play = "tap LiveChallenge/Play\n",
     .Begin = "wait \"RUN RATE\"\n",
     .Coins = 50,
     .Again = "\"RETRY\"",
     .AgainCoins = 50,
     .Reward = 200,
     .Won = "tap \"LIVE CHALLENGE\"\nwait \"FEE BACK\"\n"},
    {.Name = "OnlyBatting",
     .Open = Cups + "tap \"ONLY BATTING\"\nuntil \"ANOTHER SIDE\" 20\n    tap \"INDIA\"\n",
     .Play = "tap \"BAT\"\n",
     .Begin = "wait \"WHO OPENS THE BATTING?\"\n",
     .Reward = 150,
     .Won = Cups + "tap \"ONLY BATTING\"\nwait \"They made 26. Score 27 in 3 overs.\"\n"},
    {.Name = "QPLTournament",
     .Open = WorldCup + "wait \"TEAM SELECTION\"\ntap \"2\"\ntap \"NEXT\"\nwait \"YOUR MATCHES\"\n",
     .Play = "tap \"NEXT MATCH\"\n",
     .Begin = Ground,
     .Coins = 100,
     .Again = "GENERIC_DB/Pay",
     .AgainCoins = 100,
     .Won = WorldCup + "wait \"MATCH WON\"\n"},
    {.Name = "WorldCup23",
     .Open = "tap \"TOURNAMENTS\"\npause 0.7\ntap \"DAILY WORLD CUP\"\npause 2\n",
     .Play = "tap Enter\n",
     .Begin = "wait \"ENTER THIS TOURNAMENT?\"\ntap \"PAY\"\ngone \"ENTER THIS TOURNAMENT?\"\ntap \"PLAY\"\n" + TodaysCupMatch,
     .Coins = 500,
     .Later = TodaysCupMatch},
    {.Name = "SkillMatch",
     .Open = Career + "tap \"The club needs you\"\n",
     .Play = "tap \"PLAY\"\n",
     .Begin = "wait \"RUN RATE\"\n",
     .Again = "\"TRY AGAIN\"",
     .Reward = 400,
     .Won = Career + "wait \"First match\"\ntap \"The club needs you\"\nwait \"Won already. Play it again whenever you like\"\n",
     .Prepare = OpenCareerSteps<6>},
    {.Name = "CareerModeCompleteMatch",
     .Open = Career + "tap \"First match\"\n",
     .Play = "tap \"PLAY\"\n",
     .Begin = "wait \"HEADS\"\n",
     .Again = "\"TRY AGAIN\"",
     .Reward = 2000,
     .Won = Career + "wait \"Against pace\"\n", // a step of the next chapter
     .Prepare = OpenCareerSteps<7>},
};
TEST(ModeRows, AreThereForEveryModeThatSavesItsMatches) {
    for (const std::string& name : Types::EnumNames(typeid(CGameFSM_EGameMode))) {
        const auto mode = static_cast<CGameFSM_EGameMode>(*Types::EnumValue(typeid(CGameFSM_EGameMode), name));
        if (!ModeInfoOf(mode).SaveFile.empty())
            EXPECT_EQ(std::ranges::count(Modes, name, &ModeRow::Name), 1) << name << " needs a row in `Modes`";
    }
}

class EveryMode : public ScriptedMatches, public testing::WithParamInterface<ModeRow> {
protected:
    const ModeRow& Mode = GetParam();
    void SetUp() override { GameTest::SetUp(); }
    void Start(bool isNewPlayer = false) {
        LaunchToMainMenu(isNewPlayer);
        Log::IsEnabled = true;
        S::m_userPlayedTutorial = true;
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        SimulatedUser = SimulatedPlayer();         // skips every scene
        Layout::UndrawnFramesPerLayoutUpdate = 10; // saves a tenth of the time
    }
    static int Balance(bool isInCash) { return isInCash ? S::GetUserPremiumCurrency() : S::GetUserCurrency(); }
    void SetBalance(bool isInCash, int amount) {
        const int more = amount - Balance(isInCash);
        if (more > 0) isInCash ? S::AddPremiumCurrency(more) : S::AddUserCurrency(more);
        if (more < 0) isInCash ? S::DeductPremiumCurrency(-more) : S::DeductUserCurrency(-more);
        ASSERT_TRUE(WaitUntil([&] { return Balance(isInCash) == amount; }, 5));
    }
    static bool CanTap(std::string button) {
        if (button.ends_with('"')) button.pop_back(); // a text has only its opening quote there
        const auto place = FindTouchTargetPosition(button);
        return place && place->CanBeTouched;
    }
    // Taps whichever of these buttons is there, until `holds` is true.
    void TapThrough(const std::function<bool()>& holds, const std::vector<std::string>& buttons) {
        for (int tries = 0; tries < 400 && !holds(); ++tries) {
            const auto button = std::ranges::find_if(buttons, CanTap);
            if (button != buttons.end()) CarryOutSteps("tap " + *button);
            AdvanceTime(0.3f);
        }
        ASSERT_TRUE(holds());
        AdvanceTime(1);
    }
    void GoToBall() {
        const auto isAtGround = [] {
            const auto pages = {Page::BattingSelection_PAGE, Page::BowlingSelection_PAGE, Page::CAREERMODE_INSTRUCTION_PAGE,
                                Page::SKIP_PAGE};
            return IsBallDue() || std::ranges::any_of(pages, [](Page page) { return static_cast<bool>(Shown(page)); });
        };
        TapThrough(isAtGround, {"\"HEADS\"", "Choice/Bat", "\"PLAY\"", "\"NEXT\""});
        PlayUntil(IsBallDue);
    }
    static bool IsMatchOffered() { return CanTap("Open"); } // by the main menu
    void TakeOffer() { CarryOutSteps("wait \"YOUR MATCH WAITS\"\ntap Open\ngone \"MATCH OF THE DAY\""); }
    // Through the mode's own pages, until one asks whether to go on.
    void GoToQuestion() {
        std::istringstream steps(Mode.Open + (Mode.Later.empty() ? Mode.Play + Mode.Begin : Mode.Later));
        for (std::string step; std::getline(steps, step) && !CanTap("Box/GoOn");) {
            const size_t at = step.find("tap ");
            if (at == step.npos) continue;
            const std::string button = step.substr(at + 4); // some are not there, because the match is already paid
            if (WaitUntil([&] { return CanTap("Box/GoOn") || CanTap(button); }, 3) && !CanTap("Box/GoOn"))
                CarryOutSteps("tap " + button + "\npause 1.5");
        }
        ASSERT_TRUE(CanTap("Box/GoOn"));
    }
    void Decide(bool isWon) {
        const auto series = Game->m_CurrentLiveOpsChallengeManager;
        if (series && series->m_SkillMatchConfig && !series->m_SkillMatchConfig->m_CheckSkillMatchConditionList.empty())
            return DecideWithNextBall(*series, isWon), PlayUntil([] { return S::bMatchEnded; });
        while (!S::bMatchEnded) {
            PlayUntil([] { return IsBallDue() || S::bMatchEnded; });
            (isWon ? Score->m_UserMatchData : Score->m_OpponentMatchData)->m_TotalScore = 300;
            EndInningsByRunOut();
            PlayUntil([innings = S::ECurrentInning] {
                BareMatch::PressButton(Page::GENERIC_DB, "Panel/Buttons/Yes"); // who leads by far is asked whether they follow on
                return S::bMatchEnded || S::ECurrentInning != innings;
            });
        }
    }
    void GoToMenu() { // from the last ball through all pages
        TapThrough([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); },
                   {"\"SKIP\"", "Home", "Next", "\"HOME\"", "\"COLLECT\"", "\"OPEN\"", "\"CONTINUE\"", "\"NOT NOW\"", "\"LEAVE\"",
                    "\"NO\"", "\"OK\"", "\"GO ON\"", "\"TO THE MAP\"", "Head/Back", "Back"});
    }
    void Kill(const std::function<void()>& play) {
        RunInKilledProcess([&] {
            play();
            FlushSaves();
        });
    }
};

TEST_P(EveryMode, KeepsWhatIsPaidPlayedAndWon) {
    const bool isFree = Mode.Coins + Mode.Cash == 0, isInCash = Mode.Cash > 0;
    const std::string beginAgain = Mode.Open + (Mode.Later.empty() ? Mode.Play + Mode.Begin : Mode.Later);
    Kill([&] { // before the first ball
        Start(true);
        if (Mode.Prepare) Mode.Prepare();
        CarryOutSteps(Mode.Open);
        if (!isFree) {
            SetBalance(isInCash, Mode.Coins + Mode.Cash - 1);
            CarryOutSteps(Mode.Play + "tap \"GET MORE\"\nwait Shop\ntap Right/Coins\ntap Back\ngone Shop\npause 1");
            SetBalance(isInCash, Mode.Coins + Mode.Cash);
        }
        CarryOutSteps(Mode.Play + Mode.Begin + "pause 1");
    });
    Kill([&] { // in the middle of another try
        SCOPED_TRACE("paid, and closed before the first ball");
        Start();
        isFree || !Mode.Later.empty() ? CarryOutSteps(beginAgain) : TakeOffer();
        GoToBall();
        if (!isFree) EXPECT_EQ(Balance(isInCash), 0);
        SetBalance(false, Mode.AgainCoins);
        Decide(false);
        Mode.Again.empty() ? GoToMenu() : TapThrough([&] { return CanTap(Mode.Again); }, {"\"SKIP\"", "Next"});
        EXPECT_EQ(Balance(false), Mode.AgainCoins + Mode.LossReward);
        SetBalance(false, Mode.AgainCoins);
        const std::string price = Mode.AgainCoins ? "expect \"" + std::to_string(Mode.AgainCoins) + "\"\n" : "";
        CarryOutSteps(Mode.Again.empty() ? beginAgain : price + "tap " + Mode.Again + "\npause 1");
        GoToBall();
        EXPECT_EQ(Balance(false), 0) << "another try has its price";
        PlayUntil([this, balls = Score->GetTotalBalls()] { return Score->GetTotalBalls() > balls && IsBallDue(); });
        Preferences::Set("Score", Score->GetTotalScore());
    });
    Kill([&] { // at the victory
        SCOPED_TRACE("closed in the match");
        Start();
        TakeOffer();
        GoToBall();
        EXPECT_EQ(Score->GetTotalScore(), Preferences::Get("Score", -1));
        VQ_UIManager::Instance()->GetPage<QuitGame>(Page::QUIT_GAME_POPUP)->QuitMatch();
        AdvanceTime(3);
        GoToMenu();
        GoToQuestion();
        CarryOutSteps("key escape\ngone Box/GoOn\npause 1"); // back leads out of it, and nothing is lost
        GoToMenu();
        GoToQuestion();
        CarryOutSteps("tap Box/GoOn\ngone Box/GoOn");
        GoToBall();
        EXPECT_EQ(Score->GetTotalScore(), Preferences::Get("Score", -1));
        Decide(true);
    });
    Kill([&] { // when the reward has come
        SCOPED_TRACE("closed at the victory");
        Start();
        TakeOffer();
        TapThrough([&] { return Balance(false) >= Mode.Reward; }, {"\"SKIP\"", "Next"});
    });
    Kill([&] {
        SCOPED_TRACE("closed at the reward");
        Start();
        if (IsMatchOffered()) {
            TakeOffer();
            GoToMenu();
        }
        EXPECT_FALSE(IsMatchOffered());
        EXPECT_EQ(Balance(false), Mode.Reward);
        CarryOutSteps(Mode.Won);
    });
}
INSTANTIATE_TEST_SUITE_P(All, EveryMode, testing::ValuesIn(Modes), [](const auto& mode) { return std::string(mode.param.Name); });
} // namespace
