#include "GameTest.h"
#include "foundation/CUtilities_Chance.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"

namespace {
class Chances : public GameTest {};
} // namespace

TEST_F(Chances, WeightsPickTheirShare) {
    using namespace CUtilities;
    struct Case {
        Weights<std::string> Elements;
        double Draw;
        const char* ExpectedPick;
    };
    for (const Case& c : {Case{{{"B", 70}, {"A", 30}}, 0.29, "A"},
                          {{{"A", 30}, {"B", 70}}, 0.30, "B"},
                          {{{"A", 30}, {"B", 30}}, 0.7, ""},
                          {{{"A", 0}, {"B", 100}}, 0, "B"},
                          {{{"A", 0}}, 0, ""},
                          {{}, 0, ""}}) {
        auto elements = c.Elements;
        EXPECT_EQ(PickByWeight(elements, c.Draw), c.ExpectedPick) << c.Draw;
    }
    Weights<int> numbers{{2, 6}, {1, 2}};
    for (const auto& [draw, picked] : {std::pair{0.0, 1}, {0.249, 1}, {0.25, 2}, {0.9999999999999999, 2}})
        EXPECT_EQ(PickByWeight(numbers, draw), picked) << draw;
    EXPECT_EQ(numbers, (Weights<int>{{1, 2}, {2, 6}}));
    Weights<int16_t> none{{5, 0}};
    EXPECT_EQ(PickByWeight(none, 0), -1);

    int count = 0;
    for (int i = 0; i < 4000; ++i) count += ProbabilityGenerator(numbers) == 1;
    EXPECT_NEAR(count, 1000, 120);
    Random one(7), same(7);
    Weights<int16_t> many{{1, 1}, {2, 1}, {3, 1}, {4, 1}};
    for (int i = 0; i < 20; ++i) EXPECT_EQ(ProbabilityGenerator(many, &one), ProbabilityGenerator(many, &same));
}

TEST_F(Chances, SkillIsTestedAgainstItsLimits) {
    float drawn = 0;
    for (const auto& [low, high] : {std::pair{0.0f, 100.0f}, {100.0f, 0.0f}}) {
        int passed = 0;
        for (int i = 0; i < 6000; ++i) passed += CUtilities::IsProbabilityOfNumberLiesInRange(50, low, high, drawn);
        EXPECT_NEAR(passed, 5000, 200);
        EXPECT_TRUE(CUtilities::IsProbabilityOfNumberLiesInRange(120, low, high, drawn));
        EXPECT_EQ(drawn, 100);
    }
}

TEST_F(Chances, NoNumberComesAgainBeforeAllHaveCome) {
    using ArrayUtility::GetRandomNum;
    for (int round = 0; round < 5; ++round) {
        std::set<int> seen;
        for (int i = 0; i < 3; ++i) seen.insert(GetRandomNum(1, 3, "used"));
        EXPECT_EQ(seen, (std::set{1, 2, 3}));
    }
    GetRandomNum(1, 3, "used");
    EXPECT_EQ(ArrayUtility::StringToIntList(Preferences::Get("used", "")).size(), 1u);
    EXPECT_EQ(GetRandomNum(5, 5, "other"), 5);
    EXPECT_FALSE(Preferences::Has("other"));

    EXPECT_THROW(ArrayUtility::StringToIntList("1,x"), std::invalid_argument);
    EXPECT_THROW(ArrayUtility::StringToIntList("1,"), std::invalid_argument);
    Preferences::Set("used", "1,x"); // an invalid stored text is replaced, so that drawing numbers works again
    const int next = GetRandomNum(1, 3, "used");
    EXPECT_EQ(Preferences::Get("used", ""), std::to_string(next));
}
