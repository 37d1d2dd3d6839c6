#include <gtest/gtest.h>

#include "platform/core/Describe.h"
#include "platform/core/NamedEnum.h"

enum class Paint;
NAMED_ENUM_MEMBER(Paint, Violet) // before the enum itself, as in a header that only declares the enum
NAMED_ENUM(Paint, Red, Green = 5, Blue)

namespace {
enum class Hand { Right, Left = 5 };
struct Step {
    float At = 0;
    std::string Clip;
};
struct Player {
    int Id = 7;
    std::string Name = "nobody";
    Hand Bats = Hand::Right;
    bool IsCaptain = false;
    std::optional<int> Cap;
    std::vector<Step> Steps;
    std::map<std::string, float> Skills;
    Vec3 Place{0};
    int Loads = 0;
    void AfterLoad() { ++Loads; }
};
} // namespace
DESCRIBE_ENUM(Hand, Right, Left)
DESCRIBE(Step, At, Clip)
DESCRIBE(Player, Id, Name, Bats, IsCaptain, Cap, Steps, Skills, Place)

TEST(Records, ComeBackFromJsonAsTheyWere) {
    Player player{.Id = -3,
                  .Name = "Ünal \"Quick\"\n",
                  .Bats = Hand::Left,
                  .IsCaptain = true,
                  .Cap = 12,
                  .Steps = {{0.1f, "run"}, {57, ""}},
                  .Skills = {{"power", 99.5f}},
                  .Place = {0, -1.25f, 20}};
    const std::string text = WriteJson(player);
    EXPECT_TRUE(text.starts_with("{\"Id\":-3,")) << text;
    EXPECT_NE(text.find("\"Bats\":5"), std::string::npos) << text;
    EXPECT_NE(text.find("\"Steps\":[{\"At\":0.1,\"Clip\":\"run\"},{\"At\":57,\"Clip\":\"\"}]"), std::string::npos) << text;
    Player read;
    ASSERT_TRUE(ReadJson(text, read));
    EXPECT_EQ(WriteJson(read), text);
    EXPECT_EQ(read.Loads, 1);
}

TEST(Records, JsonTakesWhatFilesHoldAndRefusesTheRest) {
    struct Case {
        std::string Text;
        bool IsValid;
        int Id;
        const char* Name;
    };
    for (const Case& c : {
             Case{"{}", true, 7, "nobody"}, // fields that are missing in the text keep their defaults
             // numbers may be in quotes; unknown members are skipped
             {R"({"Id":"42","Unknown":[1,{"a":2}]})", true, 42, "nobody"},
             {R"({"Id":3.0,"Name":null,"Cap":null})", true, 3, ""},
             {R"({"Bats":"Left"})", true, 7, "nobody"},
             {R"({"Id":3.5})", false, 7, "nobody"},
             {R"({"Id":99999999999})", false, 7, "nobody"},
             {R"({"Name":"x","Id":"many"})", false, 7, "nobody"},
             {R"({"Name":"x","Steps":{}})", false, 7, "nobody"},
             {R"({"Name":"x","Id":null})", false, 7, "nobody"},
             {R"({"Name":"x")", false, 7, "nobody"}, // invalid JSON leaves the record unchanged
             {"", false, 7, "nobody"},
             // an attacker could send this to overflow the stack
             {R"({"Id":)" + std::string(400'000, '[') + std::string(400'000, ']') + "}", false, 7, "nobody"},
         }) {
        Player player;
        std::string error;
        EXPECT_EQ(ReadJson(c.Text, player, &error), c.IsValid) << c.Text;
        EXPECT_EQ(error.empty(), c.IsValid) << c.Text;
        EXPECT_EQ(player.Id, c.Id) << c.Text;
        EXPECT_EQ(player.Name, c.Name) << c.Text;
    }
}

TEST(Records, XmlTakesAttributesElementsAndRows) {
    for (
        const char* text : {
            R"(<Player Id="9" Bats="Left" Place="1 2 3"><Steps><Step At="1" Clip="a"/><Step At="2" Clip="b"/></Steps></Player>)",
            R"(<Player><Id>9</Id><Bats>5</Bats><Place>1, 2, 3</Place><Step At="1" Clip="a"/><Step At="2"><Clip>b</Clip></Step></Player>)",
        }) {
        Player player;
        std::string error;
        ASSERT_TRUE(ReadXml(text, player, &error)) << error;
        EXPECT_EQ(player.Id, 9);
        EXPECT_EQ(player.Bats, Hand::Left);
        EXPECT_EQ(player.Place, Vec3(1, 2, 3));
        ASSERT_EQ(player.Steps.size(), 2u);
        EXPECT_EQ(player.Steps[1].Clip, "b");
    }
    Player player;
    std::string error;
    EXPECT_FALSE(ReadXml("<Player>\n\n<Step At=\"fast\"/></Player>", player, &error));
    EXPECT_TRUE(error.starts_with("xml:3: ")) << error;
    EXPECT_FALSE(ReadXml("<Player", player, &error));
}

TEST(Records, ItemsOfAListCanBeReadOneByOne) {
    EXPECT_EQ(JsonItems(R"([{"Id":1}, 2, "x"])"), (std::vector<std::string>{R"({"Id":1})", "2", "\"x\""}));
    EXPECT_TRUE(JsonItems("{").empty());
}

TEST(Records, XmlRefusesNumbersBeyondAll) {
    Player player;
    std::string error;
    EXPECT_FALSE(ReadXml(R"(<Player Id="1e30"/>)", player, &error));
    EXPECT_EQ(player.Id, 7);
}

TEST(Records, AnEnumKnowsTheMembersThatStandElsewhere) {
    EXPECT_EQ(EnumMemberNamed<Paint>("Violet"), Violet);
    EXPECT_EQ(EnumMemberNamed<Paint>("Blue"), Paint::Blue);
    EXPECT_EQ(NameOf(Violet), "Violet");
    EXPECT_EQ(NameOf(Paint{6}), "Blue");
    EXPECT_THROW(Types::AddEnumMember(typeid(Paint), "Scarlet", static_cast<int64_t>(Violet)), std::logic_error);
}
