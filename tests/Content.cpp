// Loads every file under assets/ and reports, with file and line, each reference to something that does not exist.
#include <filesystem>

#include "GameTest.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Engine.h"
#include "platform/core/SceneFiles.h"
#include "platform/rendering/Rendering.h"
#include "presentation/figure/Moves.h"
#include "presentation/figure/Posture.h"
#include "presentation/ground/GroundPlan.h"

namespace fs = std::filesystem;

class Content : public GameTest {
protected:
    std::vector<std::string> ContentProblems;
    void SetUp() override {
        GameTest::SetUp();
        OnContentProblem = [this](const std::string& problem) { ContentProblems.push_back(problem); };
    }
    void TearDown() override {
        OnContentProblem = nullptr;
        GameTest::TearDown();
    }
    template <class T> void LoadAndCheckAssets(const char* folder, const char* ending, std::function<void(const T&)> use = {}) {
        const fs::path root = Assets::AssetFolder();
        if (!fs::is_directory(root / folder)) return;
        for (const auto& entry : fs::recursive_directory_iterator(root / folder))
            if (entry.path().extension() == ending) {
                const std::string path = (entry.path().parent_path() / entry.path().stem()).lexically_relative(root).string();
                const size_t before = LogLines.size();
                if (const auto asset = Load<T>(path); !asset)
                    ContentProblems.push_back(path + " cannot be loaded");
                else if (use)
                    use(*asset);
                for (size_t i = before; i < LogLines.size(); ++i)
                    if (LogLines[i].starts_with("error: There is no ")) LogLines[i] += ", which " + path + " names";
            }
    }
};

TEST_F(Content, RefersOnlyToWhatExists) {
    for (const auto& scene : fs::directory_iterator(fs::path(Assets::AssetFolder()) / "scenes"))
        if (scene.is_directory()) ReadScene(scene.path().string());
    for (const char* folder : {"templates", "resources/MainCharacters", "resources/Cutscene"})
        LoadAndCheckAssets<SceneObject>(folder, ".xml");
    LoadAndCheckAssets<Material>("materials", ".xml");
    LoadAndCheckAssets<GroundPlan>("grounds", ".xml");
    LoadAndCheckAssets<AnimationController>("animation/AnimationController", ".xml");
    LoadAndCheckAssets<Move>("animation/moves", ".xml", PosturesOf);
    for (const std::string& line : LogLines)
        if (line.starts_with("error: ") || line.find("There is no asset") != std::string::npos) ContentProblems.push_back(line);
    for (const std::string& problem : ContentProblems) ADD_FAILURE() << problem;
}
