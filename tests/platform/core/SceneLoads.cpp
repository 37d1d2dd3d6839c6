#include <filesystem>
#include <fstream>

#include "GameTest.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"

namespace {
std::vector<std::string> Events;
class Guest : public Behaviour {
public:
    void Awake() override { Events.push_back(Object().Name + " awake"); }
    void Start() override { Events.push_back(Object().Name + " start"); }
    void OnDestroy() override { Events.push_back(Object().Name + " gone"); }
};
Routine LoadSceneInRoutine(std::string scene, bool added) {
    Events.push_back("leaving");
    co_await Scenes::Load(std::move(scene), added);
    Events.push_back("arrived");
}
} // namespace
DESCRIBE(Guest)

class SceneLoads : public GameTest {
protected:
    std::string Make(const char* name) {
        const auto folder = std::filesystem::path(Folder) / name;
        std::filesystem::create_directories(folder);
        for (const char* part : {"1", "2"})
            std::ofstream(folder / (std::string(part) + ".xml")) << "<Object Name=\"" << name << part << "\"><Guest/></Object>";
        return folder.string();
    }
    void SetUp() override {
        GameTest::SetUp();
        Events.clear();
    }
};

TEST_F(SceneLoads, ReplaceWhatIsThereOrAddToIt) {
    const std::string first = Make("a"), second = Make("b"), more = Make("c");
    std::vector<int> loads;
    Scenes::Loaded.Add([&](int index) { loads.push_back(index); });
    OpenScene(first);
    AdvanceFrames(1);
    const auto kept = Scenes::Roots(first).at(0), left = Scenes::Roots(first).at(1);
    kept->KeepAcrossScenes();
    left->Get<Guest>()->Run(LoadSceneInRoutine(second, false)); // this routine ends when the new scene replaces its object
    Scenes::RoutineHost().Run(LoadSceneInRoutine(more, true));
    AdvanceFrames(3);
    EXPECT_TRUE(kept);
    EXPECT_FALSE(left);
    EXPECT_EQ(Events, (std::vector<std::string>{"a1 awake", "a2 awake", "a1 start", "a2 start", "leaving", "leaving", "a2 gone",
                                                "b1 awake", "b2 awake", "c1 awake", "c2 awake", "arrived", "b1 start", "b2 start",
                                                "c1 start", "c2 start"}));
    EXPECT_FALSE(Scenes::IsLoaded(first));
    EXPECT_TRUE(Scenes::IsLoaded(second) && Scenes::IsLoaded(more));
    EXPECT_EQ(loads, (std::vector<int>{-1, -1, -1}));
    EXPECT_LT(Time::SinceSceneLoad(), 0.05);

    const auto moved = Scenes::Roots(more).at(0);
    Scenes::Move(moved, second);
    Scenes::Unload(more);
    const auto missing = Scenes::Load("Nowhere"); // a scene that does not exist changes nothing
    AdvanceFrames(2);
    EXPECT_TRUE(missing.IsDone());
    EXPECT_TRUE(moved);
    EXPECT_FALSE(Scenes::IsLoaded(more));
    EXPECT_EQ(Scenes::Roots(second).size(), 3u);
    EXPECT_EQ(Events.back(), "c2 gone");
}
