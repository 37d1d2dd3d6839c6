#include "Play.h"
#include "platform/audio/Audio.h"

class Sources : public Play {
protected:
    Ref<AudioSource> Source;
    void SetUp() override {
        Play::SetUp();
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
        Frames(115);
        EXPECT_TRUE(Source->IsPlaying()) << "at " << scale;
        EXPECT_NEAR(Source->Position(), 115 / 60.0f, 0.001f);
        Frames(7);
        EXPECT_FALSE(Source->IsPlaying()) << "at " << scale;
        EXPECT_EQ(Source->Position(), 0);
    }
    Time::SetScale(1);
    Source->Pitch = 2;
    Source->Play();
    Frames(62);
    EXPECT_FALSE(Source->IsPlaying());
}

TEST_F(Sources, LoopRestartAndPause) {
    Source->Loops = true;
    Source->Play();
    Frames(150);
    EXPECT_TRUE(Source->IsPlaying());
    EXPECT_NEAR(Source->Position(), 0.5f, 0.01f);
    Source->SetPaused(true);
    Frames(60);
    EXPECT_FALSE(Source->IsPlaying());
    Source->SetPaused(false);
    EXPECT_NEAR(Source->Position(), 0.5f, 0.01f);
    Source->Play();
    EXPECT_EQ(Source->Position(), 0);
    Source->Object().SetActive(false);
    EXPECT_FALSE(Source->IsPlaying());
}
