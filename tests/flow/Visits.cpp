// Who looks into the store or the settings while he sets up a match or his team finds everything as he has chosen it.
#include "GameTest.h"
#include "data/CGameSettings_Match.h"
#include "platform/application/ScriptedInput.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/StadiumEnums.h"

class Visits : public GameTest {
protected:
    // Returns the names of all visible elements, so also which one is marked as chosen, and their texts.
    static std::string ListWhatIsShown() {
        std::string shown;
        for (const auto& element : FindAllInScenes<Rectangle>(Search::Active)) {
            shown += element->Object().Name;
            if (const auto label = element->Object().Get<Label>(); label && !label->Text.ends_with("seconds")) // no countdown
                shown += " \"" + label->Text + "\"";
            if (const auto toggle = element->Object().Get<Toggle>()) shown += toggle->Value() ? " on" : " off";
            if (const auto list = element->Object().Get<ScrollView>(); list && list->Content)
                shown += " at " + std::to_string(std::lround(list->Content->Place.x)) + " " +
                         std::to_string(std::lround(list->Content->Place.y));
            shown += '\n';
        }
        return shown;
    }
    // Each line has the steps to a page and, after "=>", those that choose something there.
    void CheckChoices(const std::string& pages) {
        StartGameToMenu();
        std::istringstream lines(pages);
        for (std::string line; std::getline(lines, line) && !HasFailure();) {
            const size_t arrow = line.find(" => ");
            if (arrow == std::string::npos) continue;
            SCOPED_TRACE(line);
            std::ranges::replace(line, ';', '\n');
            CarryOutSteps(line.substr(0, arrow) + "\npause 1");
            const std::string usual = ListWhatIsShown();
            CarryOutSteps(line.substr(arrow + 4) + "\npause 1");
            const std::string chosen = ListWhatIsShown();
            EXPECT_NE(chosen, usual);
            for (const std::string place : {"Right/Settings", "Right/Coins"}) {
                if (!FindTouchTargetPosition(place)) continue;
                CarryOutSteps("tap " + place + "\npause 1\nkey escape\npause 1.5");
                EXPECT_EQ(ListWhatIsShown(), chosen) << place;
            }
            CarryOutSteps("until \"QUICK MATCH\" 20\n    tap Home\n    tap Header/Back\n    tap Back\npause 0.7");
        }
    }
};

TEST_F(Visits, KeepWhatIsChosenForAMatch) {
    CheckChoices(R"(
        tap "QUICK MATCH"; wait "AGAINST" => tap "10"; tap Own/Arrows/After; tap Other/Arrows/Before
        tap "QUICK MATCH"; wait "AGAINST"; tap "NEXT"; wait Bench => tap "Tejas Marathe"; tap "Mihir Sengar"
        tap "QUICK MATCH"; wait "AGAINST"; tap "NEXT"; wait Bench; tap "NEXT"; wait "CHOOSE THE GROUND" => tap "HARBOUR STADIUM"; tap "NIGHT"; tap "DUSTY"
        tap "CAREER AND MORE"; pause 0.7; tap "TEST MATCH"; wait "OVERS A DAY" => tap "15"; tap Own/Arrows/After
        tap "MATCH OF THE DAY"; wait "SWAP SIDES" => tap "SWAP SIDES"
        tap "CAREER AND MORE"; pause 0.7; tap "ACADEMY"; wait "FAR COASTS"; pause 1; tap "NEXT DOOR"; wait c0 => tap c0; wait "TASK 1/3"
        tap "CAREER AND MORE"; pause 0.7; tap "MULTIPLAYER"; wait "LEAGUE MATCH" => tap "ONE AGAINST ONE"
        tap "CAREER AND MORE"; pause 0.7; tap "MULTIPLAYER"; wait "LEAGUE MATCH"; tap "NEXT"; wait "FIND OPPONENT" => tap Ireland
        tap "SUPER OVER"; wait "FLASHBACK"; pause 0.5; tap "YOUR OWN TIE"; wait "CHOOSE YOUR SIDE"; pause 1 => tap After
        tap "CAREER AND MORE"; pause 0.7; tap "THE VAULT"; wait "HARBOUR DAYS"; pause 1; tap "HARBOUR DAYS"; wait "IF YOU WIN" => tap "ONE BALL TOO MANY"
    )");
}
TEST_F(Visits, KeepWhatIsChosenForTheTeam) {
    CheckChoices(R"(
        tap Team; wait "PLAYING 11"; tap "ALL PLAYERS"; wait "SUBSTITUTES"; tap "Nambisan"; tap Buttons/Upgrade; wait "PLAYER PROFILE" => tap Batting/Plus; tap Batting/Plus; tap Fielding/Plus
        tap Team; wait "PLAYING 11"; tap "ALL PLAYERS"; wait "SUBSTITUTES" => tap "SUBSTITUTES"
        tap Header/Voice; wait "COMMENTARY" => tap EZRO_ENGLISH
        tap Settings; wait "CONTROLS" => tap "INFORMATION"
    )");
}
TEST_F(Visits, KeepWhatIsChosenForACup) {
    Preferences::Set("OnlyBattingLevel", 5); // so that there are several opponents
    CheckChoices(R"(
        tap "TOURNAMENTS"; pause 0.7; tap "ALL TOURNAMENTS"; wait "THE WORLD CUPS"; tap "ONLY BATTING"; wait "WHOM DO YOU BAT FOR?"; tap "INDIA"; wait "ANOTHER SIDE" => tap "IRELAND"
        tap "TOURNAMENTS"; pause 0.7; tap "ALL TOURNAMENTS"; wait "THE WORLD CUPS"; tap "THE WORLD CUPS"; wait "TWO GROUPS"; tap "EVERYBODY MEETS EVERYBODY"; wait "TEAM SELECTION" => tap "10"; tap "ENG"
        tap "TOURNAMENTS"; pause 0.7; tap "ALL TOURNAMENTS"; wait "THE WORLD CUPS"; tap "THE WORLD CUPS"; wait "TWO GROUPS"; tap "EVERYBODY MEETS EVERYBODY"; wait "TEAM SELECTION"; tap "NEXT"; wait "YOUR MATCHES" => swipe Matches/List 0 300
        tap "TOURNAMENTS"; pause 0.7; tap "ALL TOURNAMENTS"; wait "THE WORLD CUPS" => tap "PREMIER LEAGUE"; swipe Cups/Window 600 0; pause 2
        tap "TOURNAMENTS"; pause 0.7; tap "DAILY WORLD CUP"; pause 1; tap Enter; tap "PAY"; gone "PAY"; tap "PLAY"; wait "CONTINUE" => tap "07-01-2030"
        tap "TOURNAMENTS"; pause 0.7; tap "DAILY WORLD CUP"; wait "CONTINUE" => swipe Cards/Window -600 0; pause 2
    )");
}

TEST_F(Visits, KeepTheOpenTabOfTheStore) {
    StartGameToMenu();
    for (const std::string tab : {"\"GROUNDS\"\nwait \"HARBOUR STADIUM\"", "\"CARDS\"\nwait \"CLUB PACK\""})
        CarryOutSteps("tap Right/Coins\ntap " + tab + "\ntap Right/Settings\nwait \"Vibration\"\nkey escape\n" +
                      tab.substr(tab.find("wait")) + "\ntap Home\nwait \"QUICK MATCH\"");
}

// The button "back" also leads from a cup to the list of cups, but there the user may choose another one.
TEST_F(Visits, DoNotTakeTheChoicesForOneCupToAnother) {
    StartGameToMenu();
    const std::string shortCup = "tap \"PLAY\"\nwait \"TEAM SELECTION\"\npause 1\n";
    CarryOutSteps("tap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\ntap \"MEN'S T20 WORLD CUP\"\npause 0.5\ntap Enter\n"
                  "wait \"ENTER THIS TOURNAMENT?\"\npause 0.3\ntap \"PAY\"\ngone \"ENTER THIS TOURNAMENT?\"\n" +
                  shortCup);
    const std::string usual = ListWhatIsShown();
    CarryOutSteps("key escape\ntap \"THE WORLD CUPS\"\nwait \"TWO GROUPS\"\ntap \"EVERYBODY MEETS EVERYBODY\"\n"
                  "wait \"TEAM SELECTION\"\ntap Tabs/O50\ntap \"ENG\"\nkey escape\n"
                  "tap \"MEN'S T20 WORLD CUP\"\npause 0.5\n" +
                  shortCup);
    EXPECT_EQ(ListWhatIsShown(), usual);
}

TEST_F(Visits, SelectTheGroundThatWasBoughtMeanwhile) {
    StartGameToMenu();
    CarryOutSteps(R"(
        tap "QUICK MATCH"
        wait "AGAINST"
        tap "NEXT"
        wait Bench
        tap "NEXT"
        wait "CHOOSE THE GROUND"
        tap "NIGHT"
        tap Right/Coins
        tap "GROUNDS"
        tap "15000"
        wait "CONFIRMATION"
        tap Buttons/Yes
        wait "CONGRATULATIONS!"
        tap Buttons/Ok
        pause 1
        key escape
        wait "CHOOSE THE GROUND"
        tap "PLAY"
        wait "CALL THE TOSS"
    )");
    EXPECT_EQ(CGameSettings::Conditions.m_SelectedStadiumLocation, "HARBOUR");
    EXPECT_EQ(CGameSettings::Conditions.m_SelectedDayMode, DayMode::Night);
}
