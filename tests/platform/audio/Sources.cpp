#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <set>
#include <thread>

#include "GameTest.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"

// Replaces a function of OpenAL, because no test can unplug a real sound device. The game calls it only to ask whether the device
// is connected.
static bool IsAudioDeviceUnplugged = false;
void alcGetIntegerv(ALCdevice*, ALCenum what, ALCsizei, ALCint* value) {
    if (what == ALC_CONNECTED) *value = !IsAudioDeviceUnplugged;
}

class Sources : public GameTest {
protected:
    Ref<AudioSource> Source;
    void SetUp() override {
        GameTest::SetUp();
        Source = SceneObject::Create("Radio")->Add<AudioSource>();
        const auto clip = std::make_shared<AudioClip>();
        clip->Seconds = 2;
        Source->Sound = clip;
    }
};

TEST_F(Sources, LastAsLongAsTheirClipWhateverTheTimeScale) {
    for (const float scale : {1.0f, 0.0f, 0.25f}) {
        Time::SetScale(scale);
        Source->Play();
        AdvanceFrames(115);
        EXPECT_TRUE(Source->IsPlaying()) << "at " << scale;
        EXPECT_NEAR(Source->Position(), 115 / 60.0f, 0.001f);
        AdvanceFrames(7);
        EXPECT_FALSE(Source->IsPlaying()) << "at " << scale;
        EXPECT_EQ(Source->Position(), 0);
    }
    Time::SetScale(1);
    Source->Pitch = 2;
    Source->Play();
    AdvanceFrames(62);
    EXPECT_FALSE(Source->IsPlaying());
}

TEST_F(Sources, LoopRestartAndPause) {
    Source->Loops = true;
    Source->Play();
    AdvanceFrames(150);
    EXPECT_TRUE(Source->IsPlaying());
    EXPECT_NEAR(Source->Position(), 0.5f, 0.01f);
    Source->SetPaused(true);
    AdvanceFrames(60);
    EXPECT_FALSE(Source->IsPlaying());
    Source->SetPaused(false);
    EXPECT_NEAR(Source->Position(), 0.5f, 0.01f);
    Source->Play();
    EXPECT_EQ(Source->Position(), 0);
    Source->Object().SetActive(false);
    EXPECT_FALSE(Source->IsPlaying());
}

TEST_F(Sources, KeepOnlyTheirLastSoundsInMemory) {
    std::vector<std::shared_ptr<const AudioClip>> clips;
    for (const char* name :
         {"music/morning", "music/evening", "music/night_game", "crowd/hum", "crowd/lively", "crowd/horns", "crowd/chant"}) {
        clips.push_back(Load<AudioClip>(std::string("sounds/") + name));
        ASSERT_TRUE(clips.back()) << name;
        Source->Sound = clips.back();
        Source->Play();
        for (int i = 0; i < 2000 && clips.back()->MemorySize() == 0;
             ++i, AdvanceFrames(1)) // the clip is decoded in the background
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        EXPECT_GT(clips.back()->MemorySize(), 0) << name << " is not heard";
        size_t all = 0;
        for (const auto& clip : std::set(clips.begin(), clips.end())) all += clip->MemorySize();
        EXPECT_LT(all, 33u << 20) << name;
    }
}

TEST_F(Sources, GoOnAtTheNextDevice) {
    const auto heard = [] { // the position in each sound that the device plays, in seconds
        std::vector<float> places;
        for (ALuint source = 1; source < 100; ++source) {
            ALint state = 0;
            if (alIsSource(source)) alGetSourcei(source, AL_SOURCE_STATE, &state);
            if (state == AL_PLAYING) alGetSourcef(source, AL_SEC_OFFSET, &places.emplace_back());
        }
        return places;
    };
    const auto waitUntilHeard = [&](size_t count) {
        for (int i = 0; i < 2000 && heard().size() < count; ++i, AdvanceFrames(1)) // the clips are decoded in the background
            std::this_thread::sleep_for(std::chrono::milliseconds(16));
        return heard();
    };
    Source->Sound = Load<AudioClip>("sounds/music/morning");
    ASSERT_GT(Source->Sound->Seconds, 45);
    Source->Play();
    ASSERT_EQ(waitUntilHeard(1).size(), 1u);
    IsAudioDeviceUnplugged = true;
    AdvanceFrames(1);
    EXPECT_TRUE(heard().empty());
    IsAudioDeviceUnplugged = false;
    AdvanceTime(15); // the game looks for a new sound device only every 30 seconds
    const auto later = SceneObject::Create("Later")->Add<AudioSource>();
    later->Sound = Load<AudioClip>("sounds/music/evening");
    later->Play();
    EXPECT_TRUE(heard().empty());
    AdvanceTime(16);
    const std::vector<float> places = waitUntilHeard(2);
    ASSERT_EQ(places.size(), 2u);
    EXPECT_NEAR(std::ranges::max(places), Source->Position(), 3);
    EXPECT_NEAR(std::ranges::min(places), later->Position(), 3);
}
