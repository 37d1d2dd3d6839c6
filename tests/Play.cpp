#include "Play.h"
#include "OtherFrames.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "data/DataManager.h"
#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/application/Hand.h"
#include "platform/assets/Assets.h"
#include "platform/audio/SoundLog.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/storage/Storage.h"

void Play::SetUp() {
    Folder = (std::filesystem::temp_directory_path() / ("cricket-test-" + std::to_string(getpid()))).string();
    std::filesystem::remove_all(Folder);
    DataFolder::SetPlace(Folder);
    // The game treats the user as experienced, so it skips the tutorial; tests of the tutorial undo that. The settings are only
    // written here and not loaded yet, because some tests start the game twice.
    std::filesystem::create_directories(Folder);
    std::ofstream(Folder + "/preferences.json") << R"({"Tutorial": true, "HasCustomFieldingIntroPopupShown": true})";
    Random::Shared().Seed(1);
    if (const char* file = std::getenv("SOUNDS")) SoundLog::Open(file); // tools/sounds/hear plays this log of sounds
    Caught = Log::CaughtCount;
    Log::Written.Add([this](LogLevel level, std::string text) {
        Logged.push_back((level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "") + text);
    });
}

void Play::TearDown() {
    // An error about a file in assets/ fails the test, even if the engine went on with default values.
    static const std::regex ofContent("error: (/.*|[^ .][^ ]*/[^ ]*)(\\.xml:\\d+|\\.json|: xml:\\d+): .*");
    for (const std::string& line : Logged)
        if (std::regex_match(line, ofContent)) ADD_FAILURE() << line;
    EXPECT_EQ(Log::CaughtCount, Caught) << "the engine caught what the test did not expect; see the log above";
    Log::Written.Clear();
    Engine::Clear();
    std::filesystem::remove_all(Folder);
}

// How long the next frame lasts, in seconds, according to the environment variable FRAME.
static float NextPicture(const std::string& wanted) {
    static Random chance(12345); // a generator of its own: the match's random numbers must be the same at every frame rate
    if (wanted == "uneven") return chance.Between(0.008f, 0.07f);
    if (wanted == "hiccup") return chance.Between(0.0f, 1.0f) < 0.01f ? chance.Between(0.2f, 2.0f) : 1.0f / 60;
    return 1 / std::strtof(wanted.c_str(), nullptr);
}
void Play::Frames(int count, float seconds) {
    static const char* const wanted = std::getenv("FRAME");
    static const bool isWhole = std::getenv("WHOLE");
    if (wanted && seconds == 1.0f / 60) {
        static float next = NextPicture(wanted);
        for (int i = 0; i < count; ++i)
            for (OtherFrames::SincePicture += seconds; OtherFrames::SincePicture >= next - 1e-5f; next = NextPicture(wanted)) {
                OtherFrames::SincePicture = std::max(0.0f, OtherFrames::SincePicture - next);
                isWhole ? Application::StepFrame(next) : StepInParts(next);
            }
        return;
    }
    for (int i = 0; i < count; ++i) Application::StepFrame(seconds);
}

void Play::Pass(float seconds) { Frames(static_cast<int>(std::ceil(seconds * 60 - 0.001f))); }

bool Play::Wait(const std::function<bool()>& holds, float seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
        if (holds()) return true;
        Frames(1);
    }
    return holds();
}

void Play::Do(const std::string& steps) {
    const auto hand = CarryOut(steps);
    EXPECT_TRUE(Wait([&] { return hand.IsDone(); }, 600));
    if (hand.IsDone() && hand.Result()) FAIL() << *hand.Result();
}

void Play::StartToMenu() {
    Options options;
    options.IsOffscreen = true;
    Application::SetArguments(options);
    Preferences::Set("IsGDPRTermsAccepted", true);
    Open("SplashScene");
    Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"\nwait \"INDIA\"\npause 1");
}

static int Failures() { // how many checks of the current test have failed so far
    const auto& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
    int count = 0;
    for (int i = 0; i < result.total_part_count(); ++i) count += result.GetTestPartResult(i).failed();
    return count;
}
void Play::UntilKilled(const std::function<void()>& play) {
    const int before = Failures();
    std::cout.flush(); // otherwise the child process would print the buffered output a second time
    const pid_t run = fork();
    if (run == 0) {
        play();
        std::cout.flush();
        _exit(Failures() > before ? 1 : 0);
    }
    int state = 1;
    waitpid(run, &state, 0);
    ASSERT_EQ(state, 0);
}

bool Play::HasLogged(std::string_view text) const {
    return std::ranges::any_of(Logged, [&](const std::string& line) { return line.find(text) != std::string::npos; });
}

void Play::ExpectCaught(int count) {
    EXPECT_EQ(Log::CaughtCount - Caught, count);
    Caught = Log::CaughtCount;
}

void Play::Open(const std::string& scene, bool added) {
    const auto own = std::filesystem::path(TestsFolder()) / scene;
    const auto load = Scenes::Load(std::filesystem::is_directory(own) ? own.string() : scene, added);
    ASSERT_TRUE(Wait([&] { return load.IsDone(); }, 5)) << "the scene does not load: " << scene;
    // Tests that load BaseScene use its objects one by one. This hold stops the game from going on to the menu by itself.
    if (scene == "BaseScene" && DataManager::Instance()) DataManager::Instance()->m_StartHoldTimeForLoading = 1000;
}
