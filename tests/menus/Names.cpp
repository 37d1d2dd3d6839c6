// What a new player may call himself, and the page that asks him.
#include "Play.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Progress.h"
#include "menus/CUserGameNamePage.h"
#include "platform/storage/Storage.h"

class Names : public Play {};
TEST_F(Names, AreOneOrTwoDecentWords) {
    constexpr const char *letters = "Only alphabets are allowed", *rude = "Please follow community guidelines for naming";
    const NameRules rules;
    for (const auto& [name, problem] :
         std::vector<std::pair<std::string, std::string>>{{"", "Name Can't be null"},
                                                          {"Ada", "Name should contain min 4 charachters"},
                                                          {"Adam", ""},
                                                          {"Abcdefghij", ""},
                                                          {"Abcdefghijk", "Maximum charachters allowed is 10"},
                                                          {"Ada Lovel", ""},
                                                          {"Ada ", ""},
                                                          {"Ada  Lo", "Only 1 space is allowed"},
                                                          {"A d a", "Only 1 space is allowed"},
                                                          {"Ada7", letters},
                                                          {"Ada-Lo", letters},
                                                          {"Ada\u3000Lo", letters},
                                                          {"सचिन", ""},
                                                          {"Жанна", ""},
                                                          {"IDIOT", rude},
                                                          {"Ada Idiot", rude},
                                                          {"Ada7 idiot", letters},
                                                          {"idiot Ada7", rude}})
        EXPECT_EQ(rules.Problem(name), problem) << name;
}
TEST_F(Names, AreAskedForAtTheFirstStart) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    Preferences::Delete("Tutorial");
    CGameSettings::m_EnableUserGameNameFeature = true;
    Open("SplashScene");
    Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"\nwait \"WHAT IS YOUR NAME?\"\ntap Field\ntype Ad\ntap \"NEXT\"\n"
       "wait \"Name should contain min 4 charachters\"\ntap Field\ntype am\ntap \"NEXT\"\nwait Lessons/Skip");
    EXPECT_EQ(CGameSettings::GetUserGameName(), "Adam");
}
