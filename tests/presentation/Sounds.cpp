// Tests the sound manager with a few sounds that the tests create.
#include "GameTest.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Shot.h"
#include "economy/Inventory.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "presentation/CBackgroundMusic.h"
#include "presentation/CCommentary.h"
#include "presentation/CCommentator.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManager.h"
#include "presentation/CommentaryManagerEnums.h"
#include "presentation/Crowd.h"
#include "presentation/MenuSounds.h"

using Sfx = CSFX::Type;
using Kind = CGameSoundManager::CommentaryType;
using Event = CGameState_StateEvents;

class Sounds : public GameTest {
protected:
    Ref<CGameSoundManager> Manager;
    Ref<CommentaryManager> CommentaryPlayer;
    Ref<CGameState> State;

    void SetUp() override {
        GameTest::SetUp();
        const auto machine = SceneObject::Create("Machine")->Add<CGameFSM>();
        CGameFSM::S_FSM = machine;
        // this state machine only tells the state of the game and does not run
        machine->SetEnabled(false);
        State = machine->CurrentState = machine->Object().Add<CGameState>();
        State->m_stateEvent = Event::GAMEPLAY_STATE;
        const auto object = SceneObject::Create("Sounds");
        Manager = object->Add<CGameSoundManager>();
        CommentaryPlayer = object->Add<CommentaryManager>();
        CommentaryPlayer->m_AudioSource = SceneObject::Create("Voice")->Add<AudioSource>();
        for (int type = 1; type < 130; ++type) Manager->m_SFXs.push_back(Add<CSFX>(static_cast<Sfx>(type)));
    }
    static std::shared_ptr<AudioClip> CreateSilentClip(float seconds) {
        const auto clip = std::make_shared<AudioClip>();
        clip->Seconds = seconds;
        return clip;
    }
    template <class T> Ref<T> Add(Sfx type = Sfx::None, float seconds = 2) {
        const auto object = SceneObject::Create("Sound");
        object->Add<AudioSource>();
        const auto sound = object->Add<T>();
        sound->m_clip = CreateSilentClip(seconds);
        if constexpr (std::is_same_v<T, CSFX>) sound->m_Type = type;
        return sound;
    }
    bool IsSoundPlaying(Sfx type) { return Manager->GetCrowdSound(type)->GetAudioSource()->IsPlaying(); }
    std::set<Sfx> PlayingSoundTypes() {
        std::set<Sfx> types;
        for (const auto& sound : Manager->m_SFXs)
            if (sound->GetAudioSource()->IsPlaying()) types.insert(sound->m_Type);
        return types;
    }
    static Ref<CGameState> GoTo(Event id, Ref<CGameState> behind = {}) {
        const auto state = SceneObject::Create("State")->Add<CGameState>();
        state->m_stateEvent = id;
        state->m_lastState = behind;
        CGameFSM::S_FSM->TransitionTo(state);
        return state;
    }
    std::vector<Ref<CCommentary>> AddCommentaryLines(Kind kind, int count) {
        std::vector<Ref<CCommentary>> lines;
        for (int i = 0; i < count; ++i) lines.push_back(Add<CCommentary>());
        CommentaryPlayer->m_VarekMoltzCommentries.push_back({kind, lines});
        return lines;
    }
    Ref<CCommentary>
    PlayCommentaryLine(Kind kind) { // plays commentary for an event and returns the chosen line, or null if none fits
        CommentaryManager::lastplayed = {};
        CommentaryPlayer->PlayCommentary(kind);
        return CommentaryManager::lastplayed;
    }
};

TEST_F(Sounds, LoudCheersComeOnceEachBeforeOneComesAgain) {
    const std::set<Sfx> pool{Sfx::sfx_Stadium_India_Crowd_Cheer_Wicket_fall, Sfx::sfx_Stadium_India_Crowd_Cheer_Boundary,
                             Sfx::sfx_Crowd_Cheer_Boundary_and_Wicket_Intl1, Sfx::sfx_Crowd_Cheer_Boundary_and_Wicket_Intl3};
    for (int round = 0; round < 5; ++round) {
        std::set<Sfx> heard;
        for (int i = 0; i < 4; ++i) {
            Manager->PlayRandomAvailableLoudCrowdCheer(false);
            EXPECT_EQ(PlayingSoundTypes().size(), 1u) << "the one before goes on";
            heard.insert(Manager->m_LastPlayedCrowdSound->m_Type);
        }
        EXPECT_EQ(heard, pool);
    }
}

TEST_F(Sounds, TheCrowdKeepsOutOfTheMainMenu) {
    State->m_stateEvent = Event::MAINMENU_STATE;
    Manager->PlayCrowdSound(Sfx::CROWD_17, true);
    EXPECT_TRUE(PlayingSoundTypes().empty());
    Manager->PlayContinueCrowdSound(Sfx::sfx_Crowd_Hum, 1);
    EXPECT_EQ(PlayingSoundTypes(), std::set{Sfx::sfx_Crowd_Hum});
    Manager->StopCrowdHumming(true);
    EXPECT_TRUE(PlayingSoundTypes().empty());
}

TEST_F(Sounds, MusicBelongsToTheMenuAndTheCrowdToTheGround) {
    const auto music = Manager->m_BackgroundMusics.emplace_back(Add<CBackgroundMusic>(Sfx::None, 60))->GetAudioSource();
    AddCommentaryLines(Kind::toss, 1);
    const auto expect = [&](bool isAtGround, const char* where) {
        AdvanceTime(0.1f);
        EXPECT_EQ(IsSoundPlaying(Sfx::sfx_Crowd_Hum), isAtGround) << where;
        EXPECT_EQ(music->IsPlaying(), !isAtGround) << where;
        EXPECT_EQ(CommentaryPlayer->m_AudioSource->IsPlaying(), isAtGround) << where;
    };
    for (const auto next : {Event::MAINMENU_STATE, Event::TOURNAMENT_LEAGUE_STATE}) {
        GoTo(Event::TOSS_STATE);
        CommentaryPlayer->PlayCommentary(Kind::toss);
        expect(true, "toss");
        const auto match = GoTo(Event::GAMEPLAY_STATE);
        expect(true, "match");
        GoTo(Event::STORE_PAGE, GoTo(Event::SETTINGS_STATE, match));
        expect(true, "store above the settings above the match");
        Manager->SetAudioMute(true); // paused
        CGameFSM::S_FSM->OnQuitToMenuButtonClicked();
        const auto menu = GoTo(next);
        expect(false, "after the match");
        EXPECT_FALSE(music->IsMuted);
        GoTo(Event::SETTINGS_STATE, menu);
        expect(false, "settings of the menu");
    }
    GoTo(Event::GAMEPLAY_STATE);
    Manager->StopCrowdHumming(true); // the match is left, but played again
    GoTo(Event::TOSS_STATE);
    EXPECT_TRUE(IsSoundPlaying(Sfx::sfx_Crowd_Hum));
}

TEST_F(Sounds, SwitchesSilenceEffects) {
    constexpr auto button = Sfx::sfx_cricket_zentrabo_button_press1_03, bat = Sfx::BatBallConnection;
    struct Case {
        Sfx Type;
        bool AreButtonSoundsOn, AreEffectsOn, IsReplay, ShouldMuteOnReplay, ShouldBeHeard;
    };
    for (const Case& one : {Case{button, true, true, false, false, true}, Case{button, false, true, false, false, false},
                            Case{bat, false, true, false, true, true}, Case{bat, true, false, false, false, false},
                            Case{bat, true, true, true, true, false}, Case{bat, true, true, true, false, true}}) {
        CGameFSM::S_FSM->m_UseButtonClickSFX = one.AreButtonSoundsOn;
        CGameSettings::SetCanPlaySfx(one.AreEffectsOn);
        CGameSettings::ReplayMode = one.IsReplay;
        Manager->PlaySound(one.Type, 1, 1, one.ShouldMuteOnReplay);
        EXPECT_EQ(IsSoundPlaying(one.Type), one.ShouldBeHeard) << NameOf(one.Type) << " replay " << one.IsReplay;
        Manager->StopSound(one.Type);
    }
}

TEST_F(Sounds, AFadeEndsWhereANewSoundBegins) {
    const auto cheer = Manager->GetCrowdSound(Sfx::CROWD_1);
    cheer->m_clip = CreateSilentClip(20);
    cheer->m_EnableFadeEffect = true;
    int ended = 0;
    cheer->Play([&] { ++ended; });
    AdvanceFrames(45);
    EXPECT_NEAR(cheer->m_Source->Volume, 0.5f, 0.02f);
    AdvanceFrames(50);
    EXPECT_EQ(ended, 1);
    // the sound fades for three seconds, and its source then loses the clip
    Manager->StopSound(Sfx::CROWD_1);
    AdvanceFrames(60);
    Manager->PlaySound(Sfx::CROWD_1);
    AdvanceFrames(240);
    EXPECT_TRUE(cheer->m_Source->IsPlaying()) << "the old fade has silenced the new sound";
    EXPECT_EQ(cheer->m_Source->Volume, 1);
    Manager->StopSound(Sfx::CROWD_1);
    AdvanceFrames(200);
    EXPECT_FALSE(cheer->m_Source->IsPlaying());
    Manager->PlaySound(Sfx::CROWD_1);
    EXPECT_TRUE(cheer->m_Source->IsPlaying()) << "stopped once, silent for ever";
}

TEST_F(Sounds, MusicLoopsOrGoesOnToTheNextTrack) {
    State->m_stateEvent = Event::MAINMENU_STATE;
    for (int i = 0; i < 3; ++i) {
        Manager->m_BackgroundMusics.push_back(Add<CBackgroundMusic>(Sfx::None, 10));
        Manager->m_BackgroundMusics.back()->m_StoreInfo.m_IsFreeOnStore = true;
    }
    const auto heard = [&] {
        std::vector<int> tracks;
        for (int i = 0; i < 3; ++i)
            if (Manager->m_BackgroundMusics[i]->GetAudioSource()->IsPlaying()) tracks.push_back(i);
        return tracks;
    };
    Manager->PlayBackgroundMusic(false);
    AdvanceTime(25);
    EXPECT_EQ(heard(), std::vector{0});
    Manager->StopBackgroundMusic();
    State->m_stateEvent = Event::GAMEPLAY_STATE;
    Manager->PlayBackgroundMusic(false);
    EXPECT_TRUE(heard().empty());
    Manager->PlayBackgroundMusic(true);
    EXPECT_EQ(heard(), std::vector{0});
    Manager->StopBackgroundMusic();

    State->m_stateEvent = Event::MAINMENU_STATE;
    CGameSettings::SetIsMusicShuffleToggleOn(true);
    Manager->GetShuffledBackgroundMusicTrackList();
    std::vector<int> order;
    for (int i = 0; i < 6; ++i) {
        AdvanceTime(5);
        ASSERT_EQ(heard().size(), 1u);
        order.push_back(heard().front());
        AdvanceTime(5.1f);
    }
    EXPECT_EQ(std::set(order.begin(), order.begin() + 3).size(), 3u);
    EXPECT_TRUE(std::equal(order.begin(), order.begin() + 3, order.begin() + 3));

    State->m_stateEvent = Event::SCORECARD_STATE; // the scorecard was opened from a match
    AdvanceTime(10.1f);
    EXPECT_TRUE(heard().empty());
    State->m_stateEvent = Event::MAINMENU_STATE;
    AdvanceTime(10.1f);

    // the current track must repeat, and no other one may start
    CGameSettings::SetIsMusicShuffleToggleOn(false);
    const auto last = heard();
    AdvanceFrames(300, 0.1f); // with longer frames, the timer for the next track ends while the current track still plays
    EXPECT_EQ(heard(), last);
    Manager->StopBackgroundMusic();
    CGameSettings::m_LastPlayingBackgroundMusic = Manager->m_BackgroundMusics[order[1]];
    Manager->PlayBackgroundMusic(false);
    AdvanceTime(30);
    EXPECT_EQ(heard(), std::vector{order[1]});
    CGameSettings::SetCanPlayMusic(false);
}

TEST_F(Sounds, ShuffleGoesOnToATrackThatIsBoughtLater) {
    State->m_stateEvent = Event::MAINMENU_STATE;
    for (const bool isFree : {true, false})
        Manager->m_BackgroundMusics.emplace_back(Add<CBackgroundMusic>(Sfx::None, 10))->m_StoreInfo.m_IsFreeOnStore = isFree;
    CGameSettings::SetIsMusicShuffleToggleOn(true);
    Manager->GetShuffledBackgroundMusicTrackList();
    const auto bought = Manager->m_BackgroundMusics.back();
    AdvanceTime(10.1f);
    EXPECT_FALSE(bought->GetAudioSource()->IsPlaying());
    bought->m_StoreInfo.m_IsFreeOnStore = true;
    AdvanceTime(10.1f);
    EXPECT_TRUE(bought->GetAudioSource()->IsPlaying());
}

TEST_F(Sounds, TheChosenTrackIsThereAgainAfterARestart) {
    State->m_stateEvent = Event::MAINMENU_STATE;
    for (const char* name : {"MORNING", "EVENING", "NIGHT"}) {
        const auto track = Manager->m_BackgroundMusics.emplace_back(Add<CBackgroundMusic>());
        track->m_StoreInfo.m_StoreItemID = name;
        track->m_StoreInfo.m_IsFreeOnStore = true;
    }
    const auto& tracks = Manager->m_BackgroundMusics;
    const auto restart = [] { CGameSettings::m_LastPlayingBackgroundMusic = {}; };
    MenuSounds::SelectAndPlayTrack(2);
    restart();
    EXPECT_EQ(Manager->GetSelectedBackgroundMusic(), tracks[2]);
    restart();
    tracks[2]->m_StoreInfo.m_IsFreeOnStore = false;
    // the signed-in account has not bought the track
    Inventory::isLoaded = true;
    EXPECT_EQ(Manager->GetSelectedBackgroundMusic(), tracks[0]);
}

TEST_F(Sounds, LinesHaveTheirTurnBeforeOneComesAgain) {
    AddCommentaryLines(Kind::four, 5);
    std::vector<Ref<CCommentary>> order;
    for (int i = 0; i < 10; ++i) order.push_back(PlayCommentaryLine(Kind::four));
    EXPECT_EQ(std::set(order.begin(), order.begin() + 5).size(), 5u);
    EXPECT_TRUE(std::equal(order.begin(), order.begin() + 5, order.begin() + 5));
    EXPECT_EQ(CommentaryManager::nextReplayCommentaryType, Kind::four);

    const auto dots = AddCommentaryLines(Kind::dotball, 1);
    EXPECT_EQ(PlayCommentaryLine(Kind::firstBall), dots[0]) << "has no lines of its own";
    EXPECT_FALSE(PlayCommentaryLine(Kind::hattrick));
    EXPECT_NE(std::find(LogLines.begin(), LogLines.end(), "error: ERROR: Can't Find Commentry Of Type hattrick"), LogLines.end());
    EXPECT_EQ(CommentaryManager::nextReplayCommentaryType, Kind::four) << "a dot ball is not shown again";
}

TEST_F(Sounds, LinesForOneKindOfBallWaitForIt) {
    const auto lines = AddCommentaryLines(Kind::bowled, 3);
    lines[0]->m_BallPitchingRegion = CGameSettings::eBallPitchingRegion::Yorker;
    lines[1]->m_ShotHitRegion = CHitRegionTypes_RegionType::r3;
    CGameSettings::CurrentBallPitchingRegion = CGameSettings::eBallPitchingRegion::Good;
    for (int i = 0; i < 4; ++i) EXPECT_EQ(PlayCommentaryLine(Kind::bowled), lines[2]);
    CGameSettings::CurrentBallPitchingRegion = CGameSettings::eBallPitchingRegion::Yorker;
    std::set<Ref<CCommentary>> heard;
    for (int i = 0; i < 2; ++i) heard.insert(PlayCommentaryLine(Kind::bowled));
    EXPECT_TRUE(heard.contains(lines[0]));

    const auto dots = AddCommentaryLines(Kind::dotball, 2);
    dots[0]->m_Contact = CCommentary_Contact::Missed;
    dots[1]->m_Contact = CCommentary_Contact::Grounded;
    CGameSettings::ShotType = CGameSettings::EShotType::Grounded;
    for (const bool isHit : {true, false, true}) {
        CGameSettings::m_bBallHit = isHit;
        EXPECT_EQ(PlayCommentaryLine(Kind::dotball), dots[isHit]);
    }

    const auto singles = AddCommentaryLines(Kind::onerun, 4); // two of the lines have the same recording
    singles[1]->m_clip = singles[0]->m_clip;
    std::set<std::shared_ptr<const AudioClip>> said;
    for (int i = 0; i < 3; ++i) said.insert(PlayCommentaryLine(Kind::onerun)->m_clip);
    EXPECT_EQ(said.size(), 3u);

    for (const auto& line : AddCommentaryLines(Kind::lbw, 2)) line->m_ShotHitRegion = CHitRegionTypes_RegionType::r7;
    EXPECT_FALSE(PlayCommentaryLine(Kind::lbw)) << "none fits";
}

TEST_F(Sounds, APackBringsItsLinesToTheOtherCommentators) {
    using Who = CommentaryManager::Commentator;
    using Language = CommentaryManager::LanguageType;
    const auto line = Add<CCommentary>(), hindi = Add<CCommentary>();
    line->m_Hindi_clip = CreateSilentClip(3);
    for (const auto& [language, one] : {std::pair(Language::EZRO_English, line), std::pair(Language::Varek_Moltz_Hindi, hindi)}) {
        const auto pack = SceneObject::Create("Pack")->Add<CCommentator>();
        pack->m_LanguageType = language;
        pack->m_Commentries = {{Kind::four, {one}}};
    }
    AdvanceFrames(2);
    struct Case {
        Who SelectedCommentator;
        Language Spoken;
        Ref<CCommentary> Line;
        std::shared_ptr<const AudioClip> ExpectedClip;
    };
    // this commentator's English lines do not come from a pack
    for (const Case& c : {Case{Who::Varek_Moltz, Language::Varek_Moltz_English, {}, {}},
                          Case{Who::Varek_Moltz, Language::Varek_Moltz_Hindi, hindi, hindi->m_clip},
                          Case{Who::Ezro_Quarnel, Language::EZRO_English, line, line->m_clip},
                          Case{Who::Default, Language::English, line, line->m_clip},
                          Case{Who::Default, Language::Hindi, line, line->m_Hindi_clip}}) {
        SCOPED_TRACE(NameOf(c.Spoken));
        CGameSettings::SetCommentaryData(c.SelectedCommentator, c.Spoken);
        EXPECT_EQ(PlayCommentaryLine(Kind::four), c.Line);
        if (c.Line) EXPECT_EQ(CommentaryPlayer->m_AudioSource->Sound, c.ExpectedClip);
    }
}

TEST_F(Sounds, ReplaysHaveTheirOwnLines) {
    const auto lines = AddCommentaryLines(Kind::six, 3);
    lines[1]->m_ReplayClip = CreateSilentClip(3);
    CGameSettings::ReplayMode = true;
    EXPECT_FALSE(PlayCommentaryLine(Kind::six)) << "asked for play only";
    CommentaryManager::lastplayed = {};
    CommentaryPlayer->PlayReplayCommentary(Kind::six);
    EXPECT_EQ(CommentaryManager::lastplayed, lines[1]);
    EXPECT_EQ(CommentaryPlayer->m_AudioSource->Sound, lines[1]->m_ReplayClip);
}

TEST_F(Sounds, WhatIsSaidInAReplayIsStillNewInPlay) {
    const auto lines = AddCommentaryLines(Kind::four, 4);
    for (const auto& line : lines) line->m_ReplayClip = CreateSilentClip(3);
    std::set<Ref<CCommentary>> live, replayed;
    for (int i = 0; i < 4; ++i) {
        CGameSettings::ReplayMode = false;
        live.insert(PlayCommentaryLine(Kind::four));
        CGameSettings::ReplayMode = true;
        CommentaryPlayer->PlayReplayCommentary(Kind::four);
        replayed.insert(CommentaryManager::lastplayed);
        // the second innings must not reset the list of lines that were played already
        if (i == 1) CGameSettings::ECurrentInning = CGameSettings::EMatchInnings::SecondInning;
    }
    EXPECT_EQ(live.size(), 4u);
    EXPECT_EQ(replayed.size(), 4u);
}

TEST_F(Sounds, LinesThatCountRunsAreTrue) {
    const auto lines = AddCommentaryLines(Kind::treerun, 3);
    lines[0]->m_Runs = 3;
    lines[1]->m_Runs = 4;
    for (const int runs : {3, 4, 5, 3}) {
        CGameSettings::ScoreScored = runs;
        for (int i = 0; i < 3; ++i) {
            const auto line = PlayCommentaryLine(Kind::treerun);
            EXPECT_TRUE(line->m_Runs == 0 || line->m_Runs == runs) << runs;
        }
    }
}

TEST_F(Sounds, NoTakeIsHeardTwiceRunning) {
    const auto bat = Manager->GetCrowdSound(Sfx::BatBallConnection);
    bat->m_OtherTakes = {CreateSilentClip(1), CreateSilentClip(1)};
    std::set<std::shared_ptr<const AudioClip>> heard;
    std::shared_ptr<const AudioClip> last;
    for (int i = 0; i < 30; ++i) {
        Manager->PlaySound(Sfx::BatBallConnection);
        EXPECT_NE(std::exchange(last, bat->m_Source->Sound), bat->m_Source->Sound);
        heard.insert(last);
    }
    EXPECT_EQ(heard.size(), 3u);
}

TEST_F(Sounds, TheRoarGoesOnAsTheBallCrossesTheRope) {
    Crowd::CheerShot(true);
    const auto rising = Manager->m_LastPlayedCrowdSound->m_Type;
    Crowd::CheerBoundary(true);
    EXPECT_EQ(PlayingSoundTypes(),
              (std::set{rising, Sfx::sfx_cricket_inGame_pitching_crowd_cheer, Sfx::sfx_cricket_inGame_crowd_cheer_6s_01}));
    Crowd::CheerWicket();
    EXPECT_FALSE(IsSoundPlaying(rising));
}

TEST_F(Sounds, ALineWaitsForTheOneBeforeUnlessTheMatchIsLeft) {
    const auto first = AddCommentaryLines(Kind::onerun, 1), next = AddCommentaryLines(Kind::teamcentury, 1);
    for (const float spoken : {0.0f, 0.5f}) {
        CommentaryPlayer->PlayCommentary(Kind::onerun);
        AdvanceTime(spoken);
        CommentaryPlayer->PlayCommentaryAsNext(Kind::teamcentury);
        AdvanceTime(1.8f - spoken);
        EXPECT_EQ(CommentaryManager::lastplayed, first[0]);
        AdvanceTime(0.3f);
        EXPECT_EQ(CommentaryManager::lastplayed, next[0]);
        AdvanceTime(3);
    }

    for (const bool isStopped : {true, false}) {
        CommentaryPlayer->PlayCommentary(Kind::onerun);
        AdvanceTime(0.5f);
        CommentaryPlayer->PlayCommentaryAsNext(Kind::teamcentury);
        isStopped ? CommentaryPlayer->StopLastPlayedCommentary(true) : void(GoTo(Event::MAINMENU_STATE));
        AdvanceTime(3);
        EXPECT_EQ(CommentaryManager::lastplayed, first[0]) << "spoken after the match";
    }
}
