#include "GameTest.h"
#include "SimulatedFrameRate.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "data/DataManager.h"
#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/application/ScriptedInput.h"
#include "platform/assets/Assets.h"
#include "platform/audio/SoundLog.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

void GameTest::SetUp() {
    Folder = (std::filesystem::temp_directory_path() / ("cricket-test-" + std::to_string(getpid()))).string();
    std::filesystem::remove_all(Folder);
    GameDataFolder::SetPath(Folder);
    // The game treats the user as experienced, so it skips the tutorial; tests of the tutorial undo that. The settings are only
    // written here and not loaded yet, because some tests start the game twice.
    std::filesystem::create_directories(Folder);
    std::ofstream(Folder + "/preferences.json") << R"({"Tutorial": true, "HasCustomFieldingIntroPopupShown": true})";
    Random::Shared().Seed(1);
    if (const char* file = std::getenv("SOUNDS")) SoundLog::Open(file); // tools/sounds/hear mixes the sounds in this log
    ExceptionsCaughtBefore = Log::CaughtExceptions;
    Log::Written.Add([this](LogLevel level, std::string text) {
        LogLines.push_back((level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "") + text);
    });
}

void GameTest::TearDown() {
    // An error about a file in assets/ fails the test, even if the engine went on with default values.
    static const std::regex ofContent("error: (/.*|[^ .][^ ]*/[^ ]*)(\\.xml:\\d+|\\.json|: xml:\\d+): .*");
    for (const std::string& line : LogLines)
        if (std::regex_match(line, ofContent)) ADD_FAILURE() << line;
    EXPECT_EQ(Log::CaughtExceptions, ExceptionsCaughtBefore)
        << "the engine caught what the test did not expect; see the log above";
    Log::Written.Clear();
    Engine::DestroyAllScenes();
    std::filesystem::remove_all(Folder);
}

// How long the next frame lasts, in seconds, according to the environment variable FRAME.
static float NextFrameDuration(const std::string& wanted) {
    static Random chance(12345); // a generator of its own: the match's random numbers must be the same at every frame rate
    if (wanted == "uneven") return chance.Between(0.008f, 0.07f);
    if (wanted == "hiccup") return chance.Between(0.0f, 1.0f) < 0.01f ? chance.Between(0.2f, 2.0f) : 1.0f / 60;
    return 1 / std::strtof(wanted.c_str(), nullptr);
}
void GameTest::AdvanceFrames(int count, float seconds) {
    static const char* const wanted = std::getenv("FRAME");
    static const bool isWhole = std::getenv("WHOLE");
    if (wanted && seconds == 1.0f / 60) {
        static float next = NextFrameDuration(wanted);
        for (int i = 0; i < count; ++i)
            for (SimulatedFrameTimer::SecondsSinceSimulatedFrame += seconds;
                 SimulatedFrameTimer::SecondsSinceSimulatedFrame >= next - 1e-5f; next = NextFrameDuration(wanted)) {
                SimulatedFrameTimer::SecondsSinceSimulatedFrame =
                    std::max(0.0f, SimulatedFrameTimer::SecondsSinceSimulatedFrame - next);
                isWhole ? Application::StepFrame(next) : RunFrameInParts(next);
            }
        return;
    }
    for (int i = 0; i < count; ++i) Application::StepFrame(seconds);
}

void GameTest::AdvanceTime(float seconds) { AdvanceFrames(static_cast<int>(std::ceil(seconds * 60 - 0.001f))); }

bool GameTest::WaitUntil(const std::function<bool()>& holds, float seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
        if (holds()) return true;
        AdvanceFrames(1);
    }
    return holds();
}

void GameTest::CarryOutSteps(const std::string& steps) {
    const auto hand = RunInputSteps(steps);
    EXPECT_TRUE(WaitUntil([&] { return hand.IsDone(); }, 600));
    if (hand.IsDone() && hand.Result()) FAIL() << *hand.Result();
}

void GameTest::TapWithTwoFingers(const Behaviour& element) {
    const Rect area = element.Object().Get<Rectangle>()->ScreenArea();
    for (const auto phase : {TouchEvent::Phase::Pressed, TouchEvent::Phase::Released})
        for (const int finger : {0, 1}) QueueTouch({phase, finger, {area.X + area.Width / 2, area.Y + area.Height / 2}});
}

void GameTest::StartGameToMenu() {
    Options options;
    options.IsOffscreen = true;
    Application::SetArguments(options);
    Preferences::Set("IsGDPRTermsAccepted", true);
    OpenScene("SplashScene");
    CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"\nwait \"INDIA\"\npause 1");
}

static int FailureCount() {
    const auto& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
    int count = 0;
    for (int i = 0; i < result.total_part_count(); ++i) count += result.GetTestPartResult(i).failed();
    return count;
}
void GameTest::RunInKilledProcess(const std::function<void()>& play) {
    const int before = FailureCount();
    std::cout.flush(); // otherwise the child process would print the buffered output a second time
    const pid_t run = fork();
    if (run == 0) {
        play();
        std::cout.flush();
        _exit(FailureCount() > before ? 1 : 0);
    }
    int state = 1;
    waitpid(run, &state, 0);
    ASSERT_EQ(state, 0);
}

bool GameTest::HasLogged(std::string_view text) const {
    return std::ranges::any_of(LogLines, [&](const std::string& line) { return line.find(text) != std::string::npos; });
}

void GameTest::ExpectCaughtExceptions(int count) {
    EXPECT_EQ(Log::CaughtExceptions - ExceptionsCaughtBefore, count);
    ExceptionsCaughtBefore = Log::CaughtExceptions;
}

void GameTest::OpenScene(const std::string& scene, bool added) {
    const auto own = std::filesystem::path(TestsFolder()) / scene;
    const auto load = Scenes::Load(std::filesystem::is_directory(own) ? own.string() : scene, added);
    ASSERT_TRUE(WaitUntil([&] { return load.IsDone(); }, 5)) << "the scene does not load: " << scene;
    // Tests that load BaseScene use its objects one by one. This hold stops the game from going on to the menu by itself.
    if (scene == "BaseScene" && DataManager::Instance()) DataManager::Instance()->m_StartHoldTimeForLoading = 1000;
}
