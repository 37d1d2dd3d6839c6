// While the answer to a payment is on its way, the user can neither leave nor press anything else. The payment then does what it
// was made for, and is made once.
#include "data/CGameSettings_Cards.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CGenericDB.h"
#include "foundation/WaitingCover.h"
#include "match/WholeMatch.h"
#include "platform/application/Application.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/services/ServiceRequestQueue.h"

class WaitingForAnswers : public WholeMatch {
protected:
    WaitingForAnswers() { UserTeamId = 40009; } // India, because an upgrade's price depends on the player
    // Taps every button on the screen, and presses the back key. Returns the names of those that react.
    std::string PressEverything() {
        std::string pressed;
        std::vector<std::pair<Ref<Button>, int>> listeners;
        for (const auto& button : FindAllInScenes<Button>(Search::Active))
            if (button->Object().Name != "Cover")
                listeners.emplace_back(
                    button, button->Clicked.Add([&pressed, &button = *button] { pressed += button.Object().Name + " "; }));
        for (const auto& [button, listener] : listeners) {
            TapWithTwoFingers(*button);
            AdvanceFrames(1);
        }
        QueueKey("escape", true);
        QueueKey("escape", false);
        AdvanceTime(0.5f);
        for (const auto& [button, listener] : listeners)
            if (button) button->Clicked.Remove(listener);
        return pressed;
    }
    struct Payment {
        std::string Way, Pay, Result; // steps: to the button that pays, the tap on it, and what follows
        int Coins, Cash;              // change of the balances
    };
    void Check(const Payment& payment) {
        SCOPED_TRACE(payment.Way);
        CarryOutSteps(payment.Way);
        const int coins = S::GetUserCurrency(), cash = S::GetUserPremiumCurrency();
        const auto state = Game->CurrentState;
        ServiceRequestQueue::AreResponsesDelayed = true;
        CarryOutSteps(payment.Pay);
        EXPECT_EQ(PressEverything(), "");
        EXPECT_EQ(Game->CurrentState, state);
        CarryOutSteps("expect \"ONE MOMENT\"");
        ServiceRequestQueue::AreResponsesDelayed = false;
        CarryOutSteps(payment.Result);
        AdvanceTime(1);
        EXPECT_EQ(S::GetUserCurrency() - coins, payment.Coins);
        EXPECT_EQ(S::GetUserPremiumCurrency() - cash, payment.Cash);
    }
};

TEST_F(WaitingForAnswers, NothingElseCanBePressedOnAnyPayingPage) {
    const std::string home = "tap Home\nwait \"MATCH OF THE DAY\"\npause 0.7\n", yes = "tap Buttons/Yes",
                      bought = "wait \"CONGRATULATIONS!\"\npause 0.3\ntap \"OK\"\npause 3",
                      confirm = "\nwait \"CONFIRMATION\"\npause 0.3", more = "tap \"CAREER AND MORE\"\npause 0.7\n",
                      superOver = "tap \"SUPER OVER\"\nwait \"FLASHBACK\"\npause 0.5\n";
    for (const Payment& payment : {
             Payment{"tap Right/Cash\nwait \"RECOMMENDED\"\npause 0.5\ntap Popular/Buy" + confirm, yes, bought, 0, 165},
             {"tap Shop/Tabs/Coins\nwait \"144000\"\npause 0.5\ntap \"20\"" + confirm, yes, bought, 5000, -20},
             {"tap \"CARDS\"\nwait \"CLUB PACK\"\npause 0.5\ntap \"1500\"" + confirm, yes,
              "wait \"OVERALL\"\npause 1\nkey escape\nwait \"TRAIN\"", -1500, 0},
             {home + "tap \"Raghav Nambisan\"\nwait \"PLAYER PROFILE\"\npause 0.5\ntap Batting/Plus", "tap Foot/Upgrade",
              "wait \"BATTING UPGRADE\"\npause 0.3\ntap Result/Panel/Ok", -1200, 0},
             {home + "tap Header/Voice\nwait \"COMMENTARY\"\npause 0.5\ntap EZRO_ENGLISH\ntap EZRO_ENGLISH/Rent\nwait \"RENT "
                     "THIS VOICE?\"\npause 0.3",
              "tap \"200 COINS\"", "gone \"RENT THIS VOICE?\"\npause 3\nexpect EZRO_ENGLISH \"SPEAKS\"", -200, 0},
             {home +
                  "tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\npause 0.5\ntap \"NEXT\"\n"
                  "wait \"CHOOSE THE GROUND\"\npause 0.5\ntap HARBOUR/Rent" +
                  confirm,
              yes, "gone HARBOUR/Rent", -200, 0},
             {"pause 0.5", "tap \"PLAY\"", "wait \"CALL THE TOSS\"", -100, 0},
             {home + superOver + "tap \"FLASHBACK\"\nwait \"TIED MATCHES\"\npause 0.5", "tap M1/Play",
              "wait \"THE MATCH WAS TIED\"\npause 1\ntap Back\nwait \"TIED MATCHES\"\npause 0.5", 0, -2},
             {"tap Back\nwait \"MATCH OF THE DAY\"\npause 0.7\n" + superOver +
                  "tap \"YOUR OWN TIE\"\nwait \"CHOOSE YOUR SIDE\"\npause 1",
              "tap Play", "wait \"CHOOSE THE GROUND\"", -150, 0},
             {home + more +
                  "tap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\ntap \"HARBOUR DAYS\"\nwait \"IF YOU WIN\"\n"
                  "pause 0.5\ntap \"UNLOCK\"\nwait \"UNLOCK THIS MATCH?\"\npause 0.3",
              "tap \"YES\"", "wait Info/Start", 0, -5},
             {home + "tap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\nwait \"THE WORLD CUPS\"\npause 0.5\n"
                     "tap \"MEN'S T20 WORLD CUP\"\npause 0.5\ntap Enter\nwait \"ENTER THIS TOURNAMENT?\"\npause 0.3",
              "tap \"PAY\"", "wait \"PLAY\"", -1000, 0},
             {home + "tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5", "tap LiveChallenge/Play", "wait \"RUN RATE\"",
              -50, 0},
         })
        Check(payment);
}

// The account takes the price, but its answer is lost. The user is already asked again when the game finds the purchase.
TEST_F(WaitingForAnswers, WhatIsFoundDuringTheQuestionIsNotPaidAgain) {
    const struct {
        std::string Way, Ask, Pay, Result;
        int Coins;
    } cases[] = {{"tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\npause 0.5\ntap \"NEXT\"\n"
                  "wait \"CHOOSE THE GROUND\"\npause 0.5\n",
                  "tap HARBOUR/Rent\nwait \"CONFIRMATION\"\npause 0.3", "tap Buttons/Yes", "gone HARBOUR/Rent", -200},
                 {"tap Home\nwait \"MATCH OF THE DAY\"\npause 0.7\ntap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\n"
                  "wait \"THE WORLD CUPS\"\npause 0.5\ntap \"MEN'S T20 WORLD CUP\"\npause 0.5\n",
                  "tap Enter\nwait \"ENTER THIS TOURNAMENT?\"\npause 0.3", "tap \"PAY\"", "wait \"PLAY\"", -1000},
                 {"tap Home\nwait \"MATCH OF THE DAY\"\npause 0.7\ntap Header/Voice\nwait \"COMMENTARY\"\npause 0.5\n"
                  "tap EZRO_ENGLISH\ntap EZRO_ENGLISH/Rent\n",
                  "wait \"RENT THIS VOICE?\"\npause 0.3", "tap \"200 COINS\"", "gone \"RENT THIS VOICE?\"", -200}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Ask);
        CarryOutSteps(c.Way + c.Ask);
        const int coins = S::GetUserCurrency();
        SimulatedBackendFault = [](std::string_view request) {
            return std::optional<std::string>(request == "ChangeCurrency" || request == "Buy" ? "ResponseLost" : "Unavailable");
        };
        CarryOutSteps(c.Pay + "\nwait GENERIC_DB/Ok\npause 0.3\ntap GENERIC_DB/Ok\npause 0.3\n" + c.Ask);
        SimulatedBackendFault = nullptr;
        EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins + c.Coins; }, 10));
        CarryOutSteps("pause 1\n" + c.Pay + '\n' + c.Result + "\npause 1");
        EXPECT_EQ(S::GetUserCurrency(), coins + c.Coins);
    }
}

TEST_F(WaitingForAnswers, NothingElseCanBePressedBeforeASimulation) {
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"NEXT\"\nwait Bench\npause 0.5\ntap \"NEXT\"\n"
                  "wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"CALL THE TOSS\"");
    Check({"until Innings/Pay 120\n    tap \"HEADS\"\n    tap Choice/Bat\n    tap \"PLAY\"\n    tap \"SKIP\"\n    tap \"NEXT\"\n"
           "    tap \"GOT IT\"\n    tap \"SIMULATE\"\n    tap Pause after 1\npause 0.5",
           "tap Innings/Pay", "gone Innings/Pay", -120, 0});
    CarryOutSteps("wait \"INNINGS 1/2\"");
}

TEST_F(WaitingForAnswers, BackDoesNothingDuringAVideoOrOnTheWayToTheNextPage) {
    Options options = Application::Arguments();
    options.HasRewardedAdverts = true;
    Application::SetArguments(options);
    const int coins = S::GetUserCurrency();
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap Watch\nkey escape\nwait Bench\npause 0.5\n"
                  "tap Back\nwait \"AGAINST\"\npause 0.5\ngone Watch\n" // the video still counts
                  "tap \"NEXT\"\nwait Bench\npause 0.5\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\n"
                  "wait \"CALL THE TOSS\"\npause 1");
    EXPECT_EQ(S::GetUserCurrency(), coins);
    CarryOutSteps("tap Home\nwait \"MATCH OF THE DAY\"\npause 0.7\ntap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\n"
                  "wait \"FAR COASTS\"\npause 1\ntap \"NEXT DOOR\"\nkey escape\nwait \"THIN AIR\"\npause 0.5\n"
                  "tap Home\nwait \"MATCH OF THE DAY\"\npause 0.7\ntap \"TOURNAMENTS\"\npause 0.7\ntap \"WORLD CUP\"\n"
                  "key escape\nwait \"ONLY BATTING\"\npause 0.7\ntap Foot/Enter\nwait \"PAY\"\npause 0.3\nkey escape\npause 0.7\n"
                  "tap \"DAILY WORLD CUP\"\npause 0.7\ntap Foot/Watch\npause 2\ntap Foot/Watch\nkey escape\nwait Foot/Play");
}

TEST_F(WaitingForAnswers, MessagesCanBeReadMeanwhile) {
    const auto wait = WaitingCover::Hold();
    CarryOutSteps("wait \"ONE MOMENT\"");
    CGenericDB::ShowMessage("CONNECTION LOST", "It may come back.");
    CarryOutSteps("wait \"CONNECTION LOST\"\npause 0.5\nkey escape\ngone \"CONNECTION LOST\"\nexpect \"ONE MOMENT\"");
}

TEST_F(WaitingForAnswers, AnAnswerThatNeverComesLeavesTheNextPaymentCovered) {
    const auto lost = WaitingCover::Hold();
    CarryOutSteps("pause 121\ntap Right/Cash\nwait \"RECOMMENDED\"\npause 0.5");
    const auto next = WaitingCover::Hold();
    EXPECT_EQ(PressEverything(), "");
}
