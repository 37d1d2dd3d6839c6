// Tests which names a new user may choose, and the page that asks for the name.
#include "GameTest.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Progress.h"
#include "menus/CUserGameNamePage.h"
#include "platform/storage/Storage.h"

class Names : public GameTest {};
TEST_F(Names, AreOneOrTwoDecentWords) {
    constexpr const char *letters = "Only letters are allowed", *rude = "Please choose a friendlier name";
    const EnteredNameRules rules;
    for (const auto& [name, problem] :
         std::vector<std::pair<std::string, std::string>>{{"", "Please enter a name"},
                                                          {"Ada", "The name needs at least 4 letters"},
                                                          {"Adam", ""},
                                                          {"Abcdefghij", ""},
                                                          {"Abcdefghijk", "The name may have 10 letters at most"},
                                                          {"Ada Lovel", ""},
                                                          {"Ada ", ""},
                                                          {"Ada  Lo", "Only one space is allowed"},
                                                          {"A d a", "Only one space is allowed"},
                                                          {"Ada7", letters},
                                                          {"Ada-Lo", letters},
                                                          {"Ada\u3000Lo", letters},
                                                          {"सचिन", "These letters cannot be shown here"},
                                                          {"Жанна", ""},
                                                          {"IDIOT", rude},
                                                          {"Ada Idiot", rude},
                                                          {"Ada7 idiot", letters},
                                                          {"idiot Ada7", rude}})
        EXPECT_EQ(rules.FindNameProblem(name), problem) << name;
    for (const auto& [text, isShown] : {std::pair("सचिन तेंदुलकर", false), {"सचिन is my hero", true}, {" ", true}})
        EXPECT_EQ(rules.FindTextProblem(text, 20).empty(), isShown) << text;
}
TEST_F(Names, AreAskedForAtTheFirstStart) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    Preferences::Delete("Tutorial");
    CGameSettings::m_EnableUserGameNameFeature = true;
    OpenScene("SplashScene");
    CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"\nwait \"WHAT IS YOUR NAME?\"\ntap Field\ntype Ad\ntap \"NEXT\"\n"
                  "wait \"The name needs at least 4 letters\"\ntap Field\ntype am\ntap \"NEXT\"\nwait Lessons/Skip");
    EXPECT_EQ(CGameSettings::GetUserGameName(), "Adam");
}
