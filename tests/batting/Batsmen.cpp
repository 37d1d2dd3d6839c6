#include "GameTest.h"
#include "RecordedCalls.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CNonStrikerFSM.h"
#include "batting/CStrikerFSM.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingData.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

namespace {
using Event = CBatsmanState_StateEvents;

template <class Base> class CallRecordingState : public Base {
public:
    void OnEnter() override { RecordedCalls.push_back("enter " + this->Object().Name); }
    void GameUpdate(float) override { RecordedCalls.push_back("tick " + this->Object().Name); }
    void OnExit() override { RecordedCalls.push_back("exit " + this->Object().Name); }
    void RecordDelayedCall() { RecordedCalls.push_back("ring"); }
};
using StrikerState = CallRecordingState<CStrikerState>;
using NonStrikerState = CallRecordingState<CNonStrikerState>;
} // namespace
DESCRIBE(StrikerState)
DESCRIBE(NonStrikerState)

class Batsmen : public GameTest {
protected:
    Ref<CGameModuleHandler> Hub;
    Ref<CBatsmanModuleHandler> Module;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        RecordedCalls.clear();
        Hub = CGameModuleHandler::Instance();
        Module = Hub->BatsmanModuleHandler();
        for (const Ref<CBatsmanFSM> machine : {Ref<CBatsmanFSM>(Module->m_StrikerFSM), Ref<CBatsmanFSM>(Module->m_NonStrikerFSM)})
            std::erase_if(machine->m_lstBatsmanStates, [](const auto& state) { return state->m_stateEvent != Event::None; });
    }
    template <class T> static Ref<T> Add(Event event, const char* name) {
        const auto state = SceneObject::Create(name)->Add<T>();
        state->m_stateEvent = event;
        return state;
    }
    static Ref<CBatsman> Batsman(const char* name) { return SceneObject::Create(name)->Add<CBatsman>(); }
    static std::string ExceptionText(const std::function<void()>& call) {
        try {
            call();
        } catch (const std::exception& error) { return error.what(); }
        return {};
    }
};

TEST_F(Batsmen, ChangeTheirStatesByEvent) {
    const auto alert = Add<StrikerState>(Event::Alert, "alert");
    Add<StrikerState>(Event::ShotHit, "hit");
    Add<NonStrikerState>(Event::Idle, "idle");
    Module->StrikerChangeStateTo(Event::Alert); // has no effect before the match has begun
    EXPECT_FALSE(Module->m_StrikerFSM->m_currentState);

    Module->m_NonStriker = Batsman("partner");
    Module->DoStart();
    EXPECT_EQ(Module->GetStrikerState(), Event::None);
    EXPECT_EQ(Module->GetNonStrikerState(), Event::None);
    Hub->StrikerChangeStateTo(Event::Alert);
    Hub->StrikerChangeStateTo(Event::Alert); // a change to the current state leaves and enters this state again
    Hub->NonStrikerChangeStateTo(Event::Idle);
    alert->TransitionTo(Event::ShotHit);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"enter alert", "exit alert", "enter alert", "enter idle", "exit alert", "enter hit"}));
    Module->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"tick hit", "tick idle"}));
    EXPECT_EQ(Hub->GetStrikerFSMCurrentState(), Event::ShotHit);

    const auto machine = Module->m_StrikerFSM;
    const auto hit = machine->GetStateByTransitionEvent(Event::ShotHit);
    EXPECT_EQ(ExceptionText([&] { Hub->StrikerChangeStateTo(Event::Idle); }).find("No such state found: 'Idle' in FSM: '"), 0u);
    EXPECT_EQ(ExceptionText([&] { hit->RevertBackToParent(); }),
              "Assertion failed! Object: null parent to revert for state: hit");
    hit->SetParentState(alert);
    EXPECT_EQ(hit->RevertBackToParent(), Ref<CBatsmanState>(alert));
    EXPECT_EQ(machine->GetCurrentState(), Ref<CBatsmanState>(alert));
    Add<StrikerState>(Event::Alert, "second");
    EXPECT_NE(ExceptionText([&] { machine->Init(); }), "");
}

TEST_F(Batsmen, KeepTheirMachinesAndDataOverTheInnings) {
    Module->DoStart();
    const size_t strokes = Module->m_LstOfAnimations.size();
    EXPECT_GT(strokes, 0u);
    Add<StrikerState>(Event::Alert, "late");
    const struct {
        CGameSettings::EMatchInnings Innings;
        bool IsMatchResumed, AreAnimationsReloaded;
    } cases[] = {
        {CGameSettings::EMatchInnings::SecondInning, false, false},
        {CGameSettings::EMatchInnings::SecondInning, true, true},
        {CGameSettings::EMatchInnings::FirstInning, false, true},
    };
    for (const auto& [innings, isResumed, isNew] : cases) {
        Module->DoStop();
        Module->m_LstOfAnimations.clear();
        Module->m_StrikerFSM->m_dicOfStates.erase(Event::Alert);
        CGameSettings::ECurrentInning = innings;
        CGameSettings::ResumeMatch = isResumed;
        Module->DoStart();
        EXPECT_EQ(Module->m_LstOfAnimations.size(), isNew ? strokes : 0);
        EXPECT_EQ(Module->m_StrikerFSM->DictOfBastmanState().contains(Event::Alert), isNew);
        EXPECT_EQ(Module->GetStrikerState(), Event::None);
    }
}

TEST_F(Batsmen, EndWithTheMatch) {
    const auto alert = Add<StrikerState>(Event::Alert, "alert");
    Module->m_Striker = Batsman("striker");
    Module->DoStart();
    alert->Invoke(&StrikerState::RecordDelayedCall, 0.1f);
    Module->DoStop();
    AdvanceTime(0.5f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{});
    EXPECT_FALSE(Module->m_Striker);
    Module->OnStrikerNoneStateInitialization(); // must not crash although there is no striker any more
}

TEST_F(Batsmen, WalkInAndOffAsTheOneWhoIsOut) {
    for (const auto event : {Event::Entry, Event::Exit}) {
        Add<StrikerState>(event, "striker");
        Add<NonStrikerState>(event, "partner");
    }
    Module->m_Striker = Batsman("a");
    Module->m_NonStriker = Batsman("b");
    Module->DoStart();
    for (const bool isStrikerOut : {false, true}) {
        Module->m_Striker->m_IsBatsmanOut = isStrikerOut;
        const auto out = isStrikerOut ? Ref<CBatsmanFSM>(Module->m_StrikerFSM) : Ref<CBatsmanFSM>(Module->m_NonStrikerFSM);
        Module->OnBatsmanExit();
        EXPECT_EQ(out->m_currentState->m_stateEvent, Event::Exit);
        Module->OnBatsmanEntry();
        EXPECT_EQ(out->m_currentState->m_stateEvent, Event::Entry);
        EXPECT_EQ(Module->GetStrikerState(), isStrikerOut ? Event::Entry : Event::None);
    }
    const auto striker = Module->m_Striker, partner = Module->m_NonStriker;
    Module->SwapBatsmans();
    EXPECT_EQ(Module->Striker(), partner);
    EXPECT_EQ(Module->NonStriker(), striker);
}

TEST_F(Batsmen, TellWhoWaitsForACelebration) {
    Add<StrikerState>(Event::StrikerCutSceneState, "celebration");
    Module->DoStart();
    Module->BatsmanDanceAnimationCompleted(Event::Run); // must not crash although no callback is set yet
    Module->ChangeState(Event::StrikerCutSceneState, [](Event event) { RecordedCalls.push_back(NameOf(event)); });
    // Without a striker there was no animation to wait for, so `ChangeState` called the callback at once. Now there is one.
    Module->m_Striker = Batsman("striker");
    Module->ChangeState(Event::StrikerCutSceneState, nullptr);
    Module->BatsmanDanceAnimationCompleted(Event::StrikerCutSceneState);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"enter celebration", "StrikerCutSceneState"}));
}

TEST_F(Batsmen, StandAndRun) {
    Module->m_NonStriker = Batsman("partner");
    for (const auto& [side, x] :
         {std::pair{CBowlingData::EBowlingSide::RoundTheWicket, -1.5f}, {CBowlingData::EBowlingSide::OverTheWicket, 1.5f}}) {
        Hub->BowlingData()->bowlingSide = side;
        Module->SetNonStrikerPositionOppositeToBowlerBowlingSide();
        EXPECT_EQ(Module->m_NonStriker->Object().Position(), Vec3(x, 0, -9));
    }

    Module->m_Striker = Batsman("striker");
    Module->m_Striker->m_FootSteps = SceneObject::Create("feet");
    Module->m_Striker->m_FootSteps->SetPosition({3, 0.2f, 6});
    Module->m_Striker->NormalizedRunningSpeed = 5;
    CGameSettings::m_CNonStrikerEndAnimationShiftPosition = {0, 1, 10};
    CGameSettings::m_RunCompleteAnimationTime = 0.5f;
    Module->CalculateRunningBetweenWicketsTime();
    EXPECT_FLOAT_EQ(Module->m_SingleRunTime, 1.5f); // 5 metres at 5 m/s, and 0.5 s for the animation; heights are ignored

    EXPECT_FLOAT_EQ(Module->ProcessAsPerTheOutfield(50, OutfieldType::Wet), 45);
    EXPECT_FLOAT_EQ(Module->ProcessAsPerTheOutfield(50, OutfieldType::Dry), 50);
}

TEST_F(Batsmen, HitAndRunByTheirSkillsAndTheDifficulty) {
    const auto batsman = Batsman("striker");
    const auto player = std::make_shared<CQBModelPlayer>();
    player->m_PlayerAttributes.m_Batting = {65, 65, 65, 65};
    player->m_PlayerAttributes.m_Fielding = {65, 65};
    batsman->SetQBPlayer(player);
    CGameFSM::S_FSM->m_DifficultyConfig = std::make_shared<PlayerAttributeDifficultyConfig>();
    CGameFSM::S_FSM->m_DifficultyConfig->Power = 20;
    for (const auto& [isPlayers, loft, ground] : {std::tuple{true, 75.0f, 78.5f}, {false, 73.61f, 79.04f}}) {
        CGameSettings::IsPlayerBatting = isPlayers;
        batsman->SetDefaultResourceForBatsman();
        EXPECT_NEAR(batsman->m_Power.NormalizedPowerLoftShot, loft, 0.01f);
        EXPECT_NEAR(batsman->m_Power.NormalizedPowerGroundShot, ground, 0.01f);
        EXPECT_FLOAT_EQ(batsman->m_Elevation.NormalizedElevation, 32.5f);
        EXPECT_FLOAT_EQ(batsman->NormalizedRunningSpeed, 6.5f);
    }
    batsman->m_currentShotData = std::make_shared<CBatsmanAnimationData>();
    batsman->m_currentShotData->m_Animation = CAnimationEnums::BatsmanAnimation::H2_LateCut;
    EXPECT_FLOAT_EQ(batsman->GetStrikerElevationAngle(), -7) << "a cut is played down";
}

TEST_F(Batsmen, ComeInByTheirSkillOrByTheOrderOfTheirSide) {
    CMatchDataVO side;
    const struct {
        const char* Name;
        int Order;
        CPlayerAttributes::Batting Skills;
    } players[] = {
        {"a", 4, {50, 50, 50, 50}}, {"b", 3, {90, 60, 50, 40}}, {"c", 1, {50, 50, 40, 60}}, {"d", 2, {30, 30, 30, 99}}};
    for (const auto& [name, order, skills] : players) {
        const auto player = std::make_shared<CQBModelPlayer>();
        player->m_strPlayerName = name;
        player->PlayerOrder = order;
        player->m_PlayerAttributes.m_Batting = skills;
        side.m_TeamData.push_back(std::make_shared<CTeamDataVO>());
        side.m_TeamData.back()->m_ModelPlayer = player;
    }
    // Players a and c have equal skills and keep their order.
    for (const auto& [isPredefined, wanted] : {std::pair{false, "bacd"}, {true, "cdba"}}) {
        CGameSettings::m_UsePredefinedPlayerOrder = isPredefined;
        CBatsmanModuleHandler::SortTeamByBattingData(side);
        std::string order;
        for (const auto& player : side.m_TeamData) order += player->m_ModelPlayer->m_strPlayerName;
        EXPECT_EQ(order, wanted);
    }
}

TEST_F(Batsmen, StayAwayFromBowlingDrillsThatDoNotWantThem) {
    const auto career = SceneObject::Create("career")->Add<CCareerModeManager>();
    CCareerModeManager::Instance = career;
    const struct {
        CGameFSM::EGameMode Mode;
        NodeType Node;
        bool IsBattingEnabled, IsValid;
    } cases[] = {
        {CGameFSM::EGameMode::Nets, NodeType::BowlingTraining, false, false},
        {CGameFSM::EGameMode::Nets, NodeType::BowlingTraining, true, true},
        {CGameFSM::EGameMode::Nets, NodeType::BattingTraining, false, true},
        {CGameFSM::EGameMode::QuickMatch, NodeType::BowlingTraining, false, true},
    };
    for (const auto& [mode, node, isBattingEnabled, isValid] : cases) {
        CGameFSM::S_FSM->CurrentGameMode = mode;
        career->CurrentNodeType = node;
        career->IsBattingEnabled = isBattingEnabled;
        EXPECT_EQ(Module->IsValid(), isValid) << NameOf(node);
    }
}

TEST_F(Batsmen, WaitForEachOtherOnline) {
    Add<StrikerState>(Event::Alert, "alert");
    Module->DoStart();
    Module->StrikerChangeStateTo(Event::Alert);
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::Multiplayer;
    Module->m_Striker = Batsman("striker");
    Module->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{"enter alert"});
    Module->m_NonStriker = Batsman("partner");
    Module->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{"tick alert"});
}
