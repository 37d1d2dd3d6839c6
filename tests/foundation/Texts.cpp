// Texts that are shown on pages or stored in files
#include "GameTest.h"
#include "data/TeamBasedColorCodeData.h"
#include "data/TournamentData.h"
#include "foundation/CGameTimer.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeEnums.h"

class Texts : public GameTest {};

TEST_F(Texts, CountdownsTellTheLargestUnits) {
    const auto& clock = *CGameTimer::Instance();
    const auto at = [&](int64_t left) {
        for (;;) {
            const int64_t now = clock.serverTimeAdjusted();
            const DateTime end{now + left};
            bool isOn = false;
            const std::string offer = clock.GetTimeLeftForSOTD(end, isOn);
            const std::string all = clock.GetTimeLeftNormal(end.Seconds) + "|" + clock.GetTimeLeft(end.Seconds) + "|" +
                                    clock.GetTimeLeftForPromo(end) + "|" + offer + (isOn ? "" : " over") + "|" +
                                    clock.GetTimeLeftForDailyBonus(end) + "|" + clock.GetTimeLeftDailySpin(end.Seconds);
            if (clock.serverTimeAdjusted() == now) return all; // repeats if a new second has begun meanwhile
        }
    };
    EXPECT_EQ(at(-5), "00:00|00 s|0|00:00:00 over|00:00|00m:00s");
    EXPECT_EQ(at(42), "00:42|42 s|00 min 42 s|00h:00m:42s|00m:42s|00m:42s");
    EXPECT_EQ(at(3 * 3600 + 7 * 60), "03:07|03 h 07 m|03 h 07 min|03h:07m:00s|03h:07m|03h:07m");
    EXPECT_EQ(at(29 * 3600 + 180), "01:05|01 day 05 h|01 day 05 h|01d:05h:03m|1 DAY|29 HOURS");
    EXPECT_EQ(at(51 * 3600), "02:03|02 day 03 h|02 day 03 h|02d:03h:00m|2 DAYS|51 HOURS");
    EXPECT_EQ(CUtilities::GetFormattedTimeStringForTimeInSeconds(3725.9f), "01 h 02 m 05 s");
    EXPECT_EQ(CUtilities::GetFormattedTimeStringForTimeInSeconds(59), "00 m 59 s");
}

TEST_F(Texts, TheClockKnowsWindowsAndMoments) {
    auto& clock = *CGameTimer::Instance();
    const auto hour = [](int hours) { return DateTime{hours * 3600}; };
    for (const auto& [now, isNight, isDay] :
         {std::tuple{23, true, false}, {5, true, false}, {12, false, true}, {9, false, true}}) {
        clock.lastServerTimeStamp = hour(now).Seconds;
        clock.localTimeStampAtServerCall = clock.currentLocalTime();
        EXPECT_EQ(clock.TimeBetween(hour(22), hour(6)), isNight) << now;
        EXPECT_EQ(clock.TimeBetween(hour(9), hour(17)), isDay) << now;
    }
    clock.FetchServerTime_LocalDevice();
    const auto in = [](int seconds) { return DateTime{DateTime::Local().Seconds + seconds}.Format("dd/MM/yy,HH:mm:ss"); };
    EXPECT_TRUE(clock.IsTimePassed("no date"));
    EXPECT_TRUE(clock.IsTimePassed(in(-60)));
    EXPECT_FALSE(clock.IsTimePassed(in(60)));
}

TEST_F(Texts, TheSmallJsonReaderTakesTextsListsAndObjects) {
    using namespace CUtilities;
    const JsonNode all = ParseJSON(R"({"a":"x","b":["1","2"],"c":{"d":"e"}})");
    EXPECT_EQ(all.Find("a")->Text, "x");
    EXPECT_EQ(all.Find("b")->Items.at(1).Text, "2");
    EXPECT_EQ(all.Find("c")->Find("d")->Text, "e");
    EXPECT_EQ(ParseJSON("[1,2]").Find("array0")->Items.at(0).Text, "1");
    EXPECT_EQ(ParseJSON(R"({"a": 5, "b": "x"})").Find(" b")->Text, " x");
    EXPECT_EQ(JsonToDictionary(R"({"a": 5, "b": "x"})"), (TextPairs{{"a", "5"}, {"b", "x"}}));
    EXPECT_EQ(ParseJSON(R"({"a":"\"\u0041\\"})").Find("a")->Text, "\"A\\");
    for (const char* wrong : {R"({"a":"1","a":"2"})", R"({"a":"\u00zz"})", R"({{"a":"1"}})", "]"})
        EXPECT_THROW(ParseJSON(wrong), std::invalid_argument) << wrong;
}

TEST_F(Texts, NumbersAndNamesAreShort) {
    using namespace CUtilities;
    for (const auto& [text, expected] : std::initializer_list<std::pair<std::string, const char*>>{
             {RoundToOneDecimalPlace(3.04f), "3"},
             {RoundToOneDecimalPlace(3.96f), "4"},
             {RoundToOneDecimalPlace(3.14f), "3.1"},
             {RoundToOneDecimalPlace01(3), "3.0"},
             {RoundToTwoDecimalPlaces(5.996f), "6"},
             {RoundToTwoDecimalPlaces(7.333f), "7.33"},
             {GetIndianStyledNumbers(1234567), "12,34,567"},
             {GetThousandStyledNumbers(-1234567), "-1,234,567"},
             {ShortenPlayerNames("Alpha Beta Gamma"), "A. B. Gamma"},
             {ShortenPlayerNames("Élan Vital"), "É. Vital"},
             {ShortenPlayerNames("Alpha"), "Alpha"},
             {Truncate("Bowlers", 4), "Bowl"},
             {Truncate("Bat", 4), "Bat"},
         })
        EXPECT_EQ(text, expected);
    EXPECT_EQ(stringExtensions::ToInt("abc", 7), 7);
    EXPECT_EQ(stringExtensions::ToInt(" -12 ", 7), -12);
    EXPECT_TRUE(stringExtensions::ToBool("", true));
    EXPECT_FALSE(stringExtensions::ToBool("FALSE", true));
}

TEST_F(Texts, ObjectsComeBackFromXmlAsTheyWere) {
    TournamentData tours{{{.tournamentTitle = "Bat & <Ball>", .isComingSoon = true, .entryCost = -3}, {}}};
    tours.tournamentUnlockData[1].m_TournamentTeamID = CGameSettings_TeamIdMode::Worldcup2023;
    EXPECT_EQ(WriteJson(CUtilities::DeserializeObject<TournamentData>(CUtilities::SerializeObject(tours))), WriteJson(tours));
    const TeamBasedColorCodeData colours{{{"Blues", {0.1f, 0.2f, 1, 0.5f}}}};
    EXPECT_EQ(WriteJson(CUtilities::DeserializeObject<TeamBasedColorCodeData>(CUtilities::SerializeObject(colours))),
              WriteJson(colours));
    EXPECT_THROW(CUtilities::DeserializeObject<TournamentData>("<TournamentData"), std::invalid_argument);
}
