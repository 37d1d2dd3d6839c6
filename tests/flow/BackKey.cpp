// Opens pages and dialogs one above the other, and leaves them with the key for "back". Each press must close exactly one of
// them.
#include "GameTest.h"
#include "foundation/CGenericDB.h"
#include "platform/core/Random.h"

class BackKeyTest : public GameTest {
protected:
    struct Page {
        std::string Steps, Sign; // how to open it, and what can be seen until it closes
        std::string Below;       // what can be seen then; empty: the sign of the page from which it was opened
    };
    void OpenAndGoBack(std::vector<Page> open, const std::string& start) {
        for (const Page& page : open) CarryOutSteps(page.Steps + "\nwait " + page.Sign + "\npause 0.7");
        while (!open.empty() && !HasFailure()) {
            const Page page = open.back();
            open.pop_back();
            while (!open.empty() && !page.Below.empty() && open.back().Sign != page.Below) open.pop_back();
            SCOPED_TRACE("back from " + page.Sign);
            CarryOutSteps("key escape\ngone " + page.Sign + "\npause 0.7\nwait " + (open.empty() ? start : open.back().Sign));
        }
    }
    // Each line opens a page: "steps; more steps => sign => below". After an empty line the next pages are opened from `start`.
    void OpenAndGoBack(const std::string& text, const std::string& start) {
        std::vector<Page> open;
        std::istringstream lines(text + "\n\n");
        for (std::string line; std::getline(lines, line) && !HasFailure();) {
            std::vector<std::string> parts;
            for (size_t from = line.find_first_not_of(' '), to; from < line.size(); from = to + 4) {
                to = std::min(line.find(" => ", from), line.size());
                parts.push_back(line.substr(from, to - from));
            }
            if (parts.empty()) {
                OpenAndGoBack(std::exchange(open, {}), start);
                continue;
            }
            parts.resize(3);
            std::ranges::replace(parts[0], ';', '\n');
            open.push_back({parts[0], parts[1], parts[2]});
        }
    }
    void StartInMenuAndGoBack(const std::string& text) {
        StartGameToMenu();
        OpenAndGoBack(text, "\"MATCH OF THE DAY\"");
    }
};

TEST_F(BackKeyTest, ClosesPagesOfUserAndTeam) {
    StartInMenuAndGoBack(R"(
        key escape => "LEAVING?"

        tap Settings => "Write to us"
        tap "SOUND"; wait Tabs/Audio/On; tap Track/Choice => Track/Choice/List

        tap Settings => "Write to us"
        tap "INFORMATION"; wait Tabs/Info/On; tap Documents/Open => "SUPPLEMENTAL TERMS"
        tap "SUPPLEMENTAL TERMS" => Reader

        tap Header/Voice => "COMMENTARY"
        tap VAREK_MOLTZ_HINDI; tap VAREK_MOLTZ_HINDI/Rent => "RENT THIS VOICE?"

        tap Header/News => "NEWS"

        tap Header/Goals => "GOALS OF THE WEEK"

        tap Header/Profile => "YOUR PROFILE"
        tap EditName => "SAVE"

        tap Team => "PLAYING 11"
        tap "PLAYING 11" => "SAVE"
        tap "Tejas Marathe"; tap "Mihir Sengar"; tap "UNDO ALL" => "NOTE"

        tap Team => "PLAYING 11"
        tap "ALL PLAYERS" => "SUBSTITUTES"
        tap "Nambisan"; tap Buttons/Upgrade => "PLAYER PROFILE"
        tap Who/Rename => "WHAT IS HE CALLED?"

        tap Team => "PLAYING 11"
        tap "ALL PLAYERS" => "SUBSTITUTES"
        tap "UPGRADE TEAM" => "TEAM OVERALL"
    )");
}

TEST_F(BackKeyTest, ClosesPagesOfTheStore) {
    StartInMenuAndGoBack(R"(
        tap Right/Cash => "STORE"
        tap Popular/Buy => "CONFIRMATION"

        tap Right/Cash => "STORE"
        tap "COINS"; wait "144000"; tap "480"; wait "CONFIRMATION"; tap Buttons/Yes => "NOT BOUGHT"

        tap Right/Cash => "STORE"
        tap "CARDS"; wait "CLUB PACK"; tap "1500" => "CONFIRMATION"

        tap "LIVE CHALLENGE" => "A TRY COSTS"
        tap LiveChallenge/Head/Right/Coins; wait "144000"; tap Right/Settings; wait "Write to us"; tap Right/Coins => "STORE"
        tap "480" => "CONFIRMATION"
    )");
}

TEST_F(BackKeyTest, ClosesPagesBeforeAMatch) {
    StartInMenuAndGoBack(R"(
        tap "QUICK MATCH" => "AGAINST"
        tap "NEXT" => Bench
        tap "NEXT" => "CHOOSE THE GROUND"
        tap "HARBOUR STADIUM"; tap HARBOUR/Rent => "CONFIRMATION"

        tap "MATCH OF THE DAY" => "SWAP SIDES"

        tap "LIVE CHALLENGE" => "A TRY COSTS"

        tap "SUPER OVER" => "FLASHBACK"

        tap "SUPER OVER"; wait "FLASHBACK"; pause 0.5; tap "FLASHBACK" => "TIED MATCHES"
        tap "PLAY" => "THE MATCH WAS TIED"
        tap Tie/Next => "SIX BALLS EACH"

        tap "SUPER OVER"; wait "FLASHBACK"; pause 0.5; tap "YOUR OWN TIE" => "CHOOSE YOUR SIDE"

        tap "NETS" => "BAT"

        tap "CAREER AND MORE"; pause 0.7; tap Both/Career => "THE FIRST CLUB"

        tap "CAREER AND MORE"; pause 0.7; tap "ACADEMY" => "FAR COASTS"
        pause 1; tap "NEXT DOOR" => "THIN AIR"
        tap c0 => "TASK 1/3"

        tap "CAREER AND MORE"; pause 0.7; tap "THE VAULT" => "HARBOUR DAYS"
        pause 1; tap "HARBOUR DAYS" => "IF YOU WIN"
        tap "UNLOCK" => "UNLOCK THIS MATCH?"

        tap "CAREER AND MORE"; pause 0.7; tap "TEST MATCH" => "OVERS A DAY"
        tap "NEXT" => Bench

        tap "CAREER AND MORE"; pause 0.7; tap "MULTIPLAYER" => "ONE AGAINST ONE"
        tap "ONE AGAINST ONE"; tap "NEXT" => "FIND OPPONENT"

        tap "CAREER AND MORE"; pause 0.7; tap "MULTIPLAYER" => "ONE AGAINST ONE"
        tap "ONE AGAINST ONE"; tap "NEXT" => "FIND OPPONENT"
        tap "FIND OPPONENT" => "CANCEL" => menu
    )");
}

TEST_F(BackKeyTest, ClosesPagesOfCups) {
    StartInMenuAndGoBack(R"(
        tap "TOURNAMENTS"; pause 0.7; tap "DAILY WORLD CUP" => "THE WORLD CUPS"
        pause 1.5; tap Enter => "ENTER THIS TOURNAMENT?"

        tap "TOURNAMENTS"; pause 0.7; tap "DAILY WORLD CUP" => "THE WORLD CUPS"
        pause 1.5; tap Enter; wait "PAY"; tap "PAY"; gone "PAY"; tap "PLAY" => "QUALIFIER # 1" => menu
        pause 1.5; tap "PRIZES" => "PRIZES OF THE CUP"
        tap "TERMS" => Terms

        tap "TOURNAMENTS"; pause 0.7; tap "DAILY WORLD CUP" => "QUALIFIER # 1"
        pause 1.5; tap "CUP LEADERBOARD" => "Nobody is here yet. Win and you lead it."

        tap "TOURNAMENTS"; pause 0.7; tap "DAILY WORLD CUP" => "QUALIFIER # 1"
        pause 1.5; tap "CONTINUE" => "WORLD CUP MATCH"

        tap "TOURNAMENTS"; pause 0.7; tap "ALL TOURNAMENTS" => "THE WORLD CUPS"
        tap "MEN'S CONTINENTAL CUP"; pause 0.5; tap Enter => "ENTER WITHOUT INDIA?"

        tap "TOURNAMENTS"; pause 0.7; tap "ALL TOURNAMENTS" => "THE WORLD CUPS"
        tap "ONLY BATTING" => "WHOM DO YOU BAT FOR?"

        tap "TOURNAMENTS"; pause 0.7; tap "ALL TOURNAMENTS" => "THE WORLD CUPS"
        tap "THE WORLD CUPS" => "TWO GROUPS"
        tap "EVERYBODY MEETS EVERYBODY" => "TEAM SELECTION" => "THE WORLD CUPS"
        tap "2"; tap "NEXT" => "YOUR MATCHES" => "THE WORLD CUPS"
        tap "START ANEW" => "PLAY ON"
    )");
}

// Where the user may lose something by going back, the key asks first.
TEST_F(BackKeyTest, AsksBeforeItLeavesAMatch) {
    StartGameToMenu();
    Random::Shared().Seed(2); // with this seed the user wins the toss
    CarryOutSteps(R"(
        tap "QUICK MATCH"
        wait "AGAINST"
        tap "2"
        tap "NEXT"
        wait Bench
        tap "NEXT"
        wait "CHOOSE THE GROUND"
        tap "PLAY"
        wait "CALL THE TOSS"
        pause 1
    )");
    OpenAndGoBack("key escape => \"LEAVING?\"", "\"CALL THE TOSS\"");
    CarryOutSteps(R"(
        until "WHO TAKES THE NEW BALL?"
            tap "HEADS"
            tap Choice/Bowl
            tap "CONTINUE"
        pause 1
    )");
    OpenAndGoBack("key escape => \"LEAVING?\"", "\"WHO TAKES THE NEW BALL?\"");
    CarryOutSteps("key escape\nwait \"LEAVING?\"\ntap \"YES\"\nwait \"YOUR MATCH WAITS\"\ntap \"YOUR MATCH WAITS\"");
    CarryOutSteps(R"(
        until "LENGTH"
            tap "PLAY"
            tap "SKIP"
            tap "GOT IT"
        pause 1
    )");
    OpenAndGoBack(R"(
        key escape => "RESUME"

        key escape => "RESUME"
        tap "SCORECARD" => "BATTING"

        key escape => "RESUME"
        tap "SETTINGS" => "CONTROLS"

        key escape => "RESUME"
        tap "SIMULATE" => Innings/Pay

        key escape; wait "RESUME"; pause 0.5; tap "QUIT MATCH" => "LEAVING?"
    )",
                  "\"LENGTH\"");
}

TEST_F(BackKeyTest, DoesNotDecideForTheUser) {
    StartGameToMenu();
    std::string answers;
    const auto say = [&](const char* answer) { return [&answers, answer] { answers += answer; }; };
    CGenericDB::AskYesNo("FIRST", "Declare the innings?", say("yes "), say("no "));
    CGenericDB::AskToDecide("SECOND", "Play the lost match again?", say("yes "), say("no ")); // waits for the first answer
    CarryOutSteps("wait \"FIRST\"\nkey escape\nwait \"SECOND\"\npause 0.5\nkey escape\npause 0.5\nwait \"SECOND\"");
    EXPECT_EQ(answers, "no ");
    CarryOutSteps("tap \"YES\"\ngone \"SECOND\"");
    CGenericDB::AskYesNo("THIRD", "Declare the innings?", say("yes "), say("no "));
    CarryOutSteps("wait \"THIRD\"\nkey escape\ngone \"THIRD\"");
    EXPECT_EQ(answers, "no yes no ");
}
