// Checks the sound files of the game for faults that everybody would hear.
#include <filesystem>
#include <fstream>
#include <sstream>

#include "GameTest.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"
#include "platform/audio/SoundLog.h"
#include "platform/audio/Speaker.h"
#include "platform/core/Describe.h"
#include "presentation/CBackgroundMusic.h"
#include "presentation/CCommentary.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManager.h"
#include "presentation/MenuSounds.h"

namespace fs = std::filesystem;
using Sfx = CSFX::Type;
using Kind = CGameSoundManager::CommentaryType;
using Event = CGameState_StateEvents;

class GameSounds : public GameTest {
protected:
    Ref<CGameSoundManager> Manager;
    Ref<CommentaryManager> CommentaryPlayer;
    void SetGameState(Event event) {
        if (!CGameFSM::S_FSM) {
            const auto machine = SceneObject::Create("Machine")->Add<CGameFSM>();
            CGameFSM::S_FSM = machine;
            // this state machine only tells the state of the game and does not run
            machine->SetEnabled(false);
            machine->CurrentState = machine->Object().Add<CGameState>();
        }
        CGameFSM::S_FSM->CurrentState->m_stateEvent = event;
    }
    void LoadSoundManager() {
        const auto fetched = Fetch<SceneObject>("SoundManager");
        ASSERT_TRUE(WaitUntil([&] { return fetched.IsDone(); }, 1));
        Instantiate(*fetched.Result());
        AdvanceFrames(1);
        Manager = CGameSoundManager::Instance;
        CommentaryPlayer = Manager->m_CommentaryManager();
        for (const std::string& line : LogLines) EXPECT_EQ(line.find("There is no"), std::string::npos) << line;
    }
    std::set<std::string> PlayingSounds() { // names of the playing sources, without the path of their objects
        std::set<std::string> names;
        for (const auto& source : FindAllInScenes<AudioSource>())
            if (source->IsPlaying()) names.insert(source->Object().Name);
        return names;
    }
};

TEST_F(GameSounds, NeitherClipNorClickNorRunDry) {
    int count = 0;
    double bytes = 0;
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(Assets::AssetFolder()) / "sounds")) {
        if (!entry.is_regular_file()) continue;
        const std::string name = entry.path().lexically_relative(Assets::AssetFolder()).replace_extension().string();
        const auto clip = Load<AudioClip>(name);
        ASSERT_TRUE(clip) << name;
        int channels = 1, rate = 0;
        const std::vector<int16_t> samples = ReadSamples(*clip, &channels, &rate);
        const size_t frames = samples.size() / channels;
        ASSERT_NEAR(static_cast<double>(frames) / rate, clip->Seconds, 0.001) << name;
        const auto at = [&](size_t frame) { return samples[frame * channels] / 32768.0; };
        double peak = 0, power = 0, step = 0;
        for (size_t i = 0; i < frames; ++i) {
            peak = std::max(peak, std::abs(at(i)));
            power += at(i) * at(i);
            if (i) step = std::max(step, std::abs(at(i) - at(i - 1)));
        }
        EXPECT_LT(peak, 0.98) << name << " is cut at the top";
        EXPECT_GT(peak, 0.04) << name << " cannot be heard";
        const std::string loops = "sounds/crowd/hum sounds/crowd/lively sounds/crowd/chant sounds/crowd/horns";
        if (name.starts_with("sounds/music/") || loops.find(name) != std::string::npos)
            EXPECT_LT(std::abs(at(0) - at(frames - 1)), step) << name << " clicks where it begins again";
        else {
            EXPECT_LT(std::abs(at(0)), 0.02) << name << " begins with a click";
            EXPECT_LT(std::abs(at(frames - 1)), 0.01) << name << " ends with a click";
        }
        if (name.starts_with("sounds/commentary/")) { // all commentary lines must be equally loud
            EXPECT_NEAR(10 * std::log10(power / static_cast<double>(frames)), -18, 4) << name;
            EXPECT_LT(clip->Seconds, 6) << name;
        }
        bytes += static_cast<double>(entry.file_size());
        ++count;
    }
    EXPECT_GT(count, 250);
    EXPECT_LT(bytes, 30e6);
}

// The sound log contains what a device would play.
TEST_F(GameSounds, TheCrowdStepsBackForHimWhoSpeaks) {
    LoadSoundManager();
    SoundLog::Open(Folder + "/notes");
    const auto volume = [&] { // the volume of the crowd's hum in the last entry of the log
        float last = 0;
        std::ifstream notes(Folder + "/notes");
        for (std::string line; std::getline(notes, line);) {
            std::istringstream words(line);
            std::string second, voice, what;
            words >> second >> voice >> what;
            if (voice == "1" && (what == "plays" || what == "has")) words >> last;
        }
        return last;
    };
    const auto hum = Manager->GetCrowdSound(Sfx::sfx_Crowd_Hum)->GetAudioSource();
    hum->Sound = Manager->GetCrowdSound(Sfx::sfx_Crowd_Hum)->m_clip;
    hum->Loops = true;
    hum->Play();
    AdvanceFrames(5);
    const float alone = volume();
    CommentaryPlayer->m_AudioSource->Sound = Load<AudioClip>("sounds/commentary/four_1");
    CommentaryPlayer->m_AudioSource->Play();
    AdvanceTime(1);
    EXPECT_NEAR(volume(), alone * hum->Beside, 0.01f);
    EXPECT_LT(hum->Beside, 0.9f);
    CommentaryPlayer->m_AudioSource->Stop();
    AdvanceTime(1);
    EXPECT_NEAR(volume(), alone, 0.01f);
}

TEST_F(GameSounds, EveryTypeAndKindHasItsSound) {
    LoadSoundManager();
    for (int type = 1; type < 130; ++type) {
        const auto sound = Manager->GetCrowdSound(static_cast<Sfx>(type));
        ASSERT_TRUE(sound) << NameOf(static_cast<Sfx>(type));
        EXPECT_TRUE(sound->m_clip && sound->GetAudioSource()) << NameOf(sound->m_Type);
    }
    for (int kind = 0; kind <= static_cast<int>(Kind::notout); ++kind) {
        const auto type = static_cast<Kind>(kind);
        if (type == Kind::newbatsmenentry || type == Kind::goodfielding || type == Kind::fastBall)
            continue; // the game never plays these three kinds of commentary
        const auto& lists = CommentaryPlayer->m_VarekMoltzCommentries;
        const auto found = std::find_if(lists.begin(), lists.end(), [&](const auto& data) { return data.m_Type == type; });
        ASSERT_NE(found, lists.end()) << NameOf(type);
        EXPECT_GE(found->m_Commentries.size(), 3u) << NameOf(type);
        const auto isGeneral = [](const Ref<CCommentary>& line) {
            return line->m_ShotHitRegion == CHitRegionTypes_RegionType::None &&
                   line->m_FieldingState == CFieldingState_StateEvents::None &&
                   line->m_BallPitchingRegion == CGameSettings_eBallPitchingRegion::None &&
                   line->m_Contact == CCommentary_Contact::None;
        };
        EXPECT_GE(std::count_if(found->m_Commentries.begin(), found->m_Commentries.end(), isGeneral), 3) << NameOf(type);
        const bool isReplayed = std::any_of(found->m_Commentries.begin(), found->m_Commentries.end(),
                                            [](const auto& line) { return line->m_ReplayClip != nullptr; });
        EXPECT_EQ(isReplayed, CommentaryManager::IsTypeBoundaryOrOut(type)) << NameOf(type);
    }
}

TEST_F(GameSounds, EventsGiveTheirSoundsAndLines) {
    SetGameState(Event::GAMEPLAY_STATE);
    LoadSoundManager();
    struct Case {
        const char* Name;
        Event State;
        std::function<void()> TriggerEvent;
        std::set<std::string> Sounds;
        std::string Line; // type of the commentary line
    };
    const auto cheer = [&] { return NameOf(Manager->m_LastPlayedCrowdSound->m_Type); };
    const std::vector<Case> cases{{"four",
                                   Event::GAMEPLAY_STATE,
                                   [&] {
                                       Manager->PlaySound(Sfx::sfx_cricket_inGame_bat_hit_ball_GoodShot, Vec3{0.4f, 0.6f, 8.5f});
                                       Manager->PlayRandomAvailableLoudCrowdCheer(false);
                                       CommentaryPlayer->PlayCommentary(Kind::four);
                                   },
                                   {"sfx_cricket_inGame_bat_hit_ball_GoodShot", "cheer", "Voice"},
                                   "four"},
                                  {"dot ball",
                                   Event::GAMEPLAY_STATE,
                                   [&] {
                                       Manager->PlaySound(Sfx::sfx_cricket_inGame_bat_ball_contact_defend);
                                       CommentaryPlayer->PlayCommentary(Kind::dotball);
                                   },
                                   {"sfx_cricket_inGame_bat_ball_contact_defend", "Voice"},
                                   "dotball"},
                                  {"wicket",
                                   Event::GAMEPLAY_STATE,
                                   [&] {
                                       Manager->PlaySound(Sfx::sfx_cricket_inGame_bowled_out_yorker);
                                       Manager->PlayRandomAvailableLoudCrowdCheer(false);
                                       CommentaryPlayer->PlayCommentary(Kind::bowled);
                                   },
                                   {"sfx_cricket_inGame_bowled_out_yorker", "cheer", "Voice"},
                                   "bowled"},
                                  {"menu",
                                   Event::MAINMENU_STATE,
                                   [&] {
                                       MenuSounds::PlayClick();
                                       MenuSounds::PlayMusic();
                                       Manager->PlayRandomAvailableLoudCrowdCheer(false);
                                       CommentaryPlayer->PlayCommentary(Kind::four);
                                   },
                                   {"sfx_cricket_zentrabo_button_press1_03", "morning"},
                                   ""}};
    for (const Case& one : cases) {
        SetGameState(one.State);
        for (const auto& source : FindAllInScenes<AudioSource>()) source->Stop();
        Manager->m_LastPlayedCrowdSound = {};
        CommentaryPlayer->m_AudioSource->Sound = nullptr;
        one.TriggerEvent();
        std::set<std::string> expected = one.Sounds;
        if (expected.erase("cheer")) expected.insert(cheer());
        EXPECT_EQ(PlayingSounds(), expected) << one.Name;
        std::string line;
        for (const auto& spoken : FindAllInScenes<CCommentary>())
            if (spoken->m_clip == CommentaryPlayer->m_AudioSource->Sound) line = spoken->Object().Parent()->Name;
        EXPECT_EQ(line, one.Line) << one.Name;
    }
}
