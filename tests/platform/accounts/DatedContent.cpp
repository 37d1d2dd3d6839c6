#include "platform/accounts/ContentDateResolver.h"

#include <filesystem>
#include <gtest/gtest.h>

#include "platform/assets/Assets.h"

static std::string ResolveDatesAt(const char* now, const std::string& text) {
    return ContentDateResolver::ExpandRepeatedDates(*DateTime::Parse(now, "dd-MM-yyyy HH:mm:ss"), text);
}

TEST(DatedContent, HasRealDatesAndNeverRunsDry) {
    const auto list = [](const std::string& entries) { return R"({"From":"01-03-2027","Days":2,"Repeat":)" + entries + "}"; };
    struct Case {
        const char* Now;
        std::string TextWithRelativeDates, TextWithResolvedDates;
    };
    for (const Case& c : {
             Case{"01-03-2027 00:00:00", R"({"no":"dates <1 day>"})", R"({"no":"dates <1 day>"})"},
             Case{"04-03-2027 23:59:59", list(R"(["a<0 dd>","b<0 dd>","c<0 dd>"])"), R"(["a01","b03","c05"])"},
             Case{"05-03-2027 00:00:00", list(R"(["a<0 dd>","b<0 dd>","c<0 dd>"])"), R"(["b03","c05","a07"])"},
             // the list also repeats backwards, for days before the date in "From"
             Case{"28-02-2027 12:00:00", list(R"(["a<0 dd>","b<0 dd>","c<0 dd>"])"), R"(["b25","c27","a01"])"},
             Case{"31-12-2099 12:00:00", list(R"([{"t":"<0 dd-MM-yyyy>","u":"<b>{0}</b> <-1 18:30 d.M.yy HH:mm>"}])"),
                  R"([{"t":"28-12-2099","u":"<b>{0}</b> 27.12.99 18:30"},{"t":"30-12-2099","u":"<b>{0}</b> 29.12.99 18:30"},)"
                  R"({"t":"01-01-2100","u":"<b>{0}</b> 31.12.99 18:30"}])"},
             Case{"06-03-2027 12:00:00",
                  R"({"cup":)" + list(R"({"days":["<0 ddMMyyyy>","<9 ddMMyyyy>"],"end":"<1 seconds>"})") + "}",
                  R"({"cup":{"days":["05032027","14032027"],"end":1804291200}})"},
             Case{"02-03-2027 23:59:59", list(R"({"side":{"KnownFrom":1,"Before":0,"Then":"<1 dd>"}})"), R"({"side":"02"})"},
             Case{"01-03-2027 23:59:59", list(R"({"side":{"KnownFrom":1,"Before":0,"Then":7}})"), R"({"side":0})"},
             Case{"28-02-2027 18:29:59", R"({"From":"01-03-2027","Days":2,"MinutesAhead":330,"Repeat":"<0 dd>"})", R"("27")"},
             Case{"28-02-2027 18:30:00", R"({"From":"01-03-2027","Days":2,"MinutesAhead":330,"Repeat":"<0 dd>"})", R"("01")"},
             Case{"06-03-2027 12:00:00", list("[]"), "[]"},
         })
        EXPECT_EQ(ResolveDatesAt(c.Now, c.TextWithRelativeDates), c.TextWithResolvedDates) << c.Now;
    for (const char* wrong :
         {R"({"Repeat":[1]})", R"({"From":"31-02-2027","Days":1,"Repeat":[1]})", R"({"From":"01-03-2027","Days":0,"Repeat":[1]})",
          R"({"From":"01-03-2027","Days":1,"Repeat":["<1>"]})", R"({"Repeat":[1)"})
        EXPECT_THROW(ResolveDatesAt("01-03-2027 00:00:00", wrong), std::runtime_error) << wrong;
}

TEST(DatedContent, OfTheGameIsWellWritten) {
    for (const auto& file : std::filesystem::directory_iterator(Assets::AssetFolder() + "/backend/title"))
        EXPECT_NO_THROW(ResolveDatesAt("01-03-2027 00:00:00", Assets::ReadFile(file.path().string()).value())) << file.path();
}
