#include "GameTest.h"
#include "RecordedCalls.h"
#include "bowling/CBowlingModuleHandler.h"
#include "fielding/CFieldingModuleHandler.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "platform/core/Describe.h"

namespace {
using Phase = CInGameState_StateEvents;

class RecordingFieldingModule : public Telling<CFieldingModuleHandler> {
public:
    void OnStart() override { Say("starts"); }
    void OnStop() override { Say("stops"); }
    void OnGameUpdate(float) override { Say("ticks"); }
};
class RecordingPhase : public CInGameState {
public:
    void OnEnter() override { RecordedCalls.push_back("enter " + Object().Name); }
    void OnExit() override { RecordedCalls.push_back("exit " + Object().Name); }
    void Ring() { RecordedCalls.push_back("ring"); }
};
} // namespace
DESCRIBE(RecordingFieldingModule)
DESCRIBE(RecordingPhase)

class Hub : public GameTest {
protected:
    Ref<CGameModuleHandler> TheHub;
    void SetUp() override {
        GameTest::SetUp();
        RecordedCalls.clear();
        TheHub = SceneObject::Create("hub")->Add<CGameModuleHandler>();
    }
    template <class T> Ref<T> Add(const char* name) {
        const auto handler = SceneObject::Create(name)->Add<T>();
        TheHub->AddModuleHandlerToList(handler);
        return handler;
    }
    static Ref<RecordingPhase> AddPhase(Phase id, const char* name) {
        const auto phase = SceneObject::Create(name)->Add<RecordingPhase>();
        phase->m_stateEvent = id;
        return phase;
    }
};

TEST_F(Hub, StartsItsHandlersOneFrameApart) {
    for (const char* name : {"first", "second"}) Add<RecordingFieldingModule>(name);
    TheHub->DoStart();
    TheHub->Run(TheHub->SetupAllModuleHandler());
    TheHub->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"first starts", "first ticks"}));
    AdvanceFrames(1);
    TheHub->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"second starts", "first ticks", "second ticks"}));
    TheHub->DestroyModuleHandler(CBaseModuleHandler::EModuleHandler::FieldingModule); // stops the first handler of this kind
    TheHub->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"first stops", "second ticks"}));
    TheHub->DoStop();
    EXPECT_EQ(TakeRecordedCalls(), Lines{"second stops"});
    EXPECT_TRUE(TheHub->ModuleHandlersList().empty());
}

TEST_F(Hub, FindsHandlersByTypeAndForgetsTheDestroyed) {
    EXPECT_FALSE(TheHub->FieldingModuleHandler());
    EXPECT_TRUE(HasLogged("Module Handler not Found!"));
    const auto first = Add<RecordingFieldingModule>("first"), second = Add<RecordingFieldingModule>("second");
    EXPECT_EQ(TheHub->FieldingModuleHandler(), Ref<CFieldingModuleHandler>(first));
    EXPECT_FALSE(TheHub->BowlingModuleHandler());
    DestroyNow(&first->Object());
    EXPECT_EQ(TheHub->ModuleHandlersList().size(), 1u);
    EXPECT_EQ(TheHub->FieldingModuleHandler(), Ref<CFieldingModuleHandler>(second));
}

TEST_F(Hub, RunsThePhasesOfAMatch) {
    const auto match = Add<CInGameModuleHandler>("match");
    match->m_InGameFSM = SceneObject::Create("phases")->Add<CInGameFSM>();
    const auto batting = AddPhase(Phase::BattingEntryState, "batting"),
               between = AddPhase(Phase::BeforeResetForNextBall, "between");
    AddPhase(Phase::BattingEntryState, "late"); // the first phase with an id is used
    match->DoStart();
    TheHub->InGameChangeStateTo(Phase::BattingEntryState);
    TheHub->InGameChangeStateTo(Phase::BattingEntryState);
    TheHub->InGameChangeStateTo(Phase::BeforeResetForNextBall);
    TheHub->InGameChangeStateTo(Phase::BeforeResetForNextBall); // a ball can end only once
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"enter batting", "exit batting", "enter batting", "exit batting", "enter between"}));
    try {
        TheHub->InGameChangeStateTo(Phase::WeatherReportState);
        ADD_FAILURE() << "a phase that nobody has was entered";
    } catch (const std::exception& error) {
        EXPECT_EQ(std::string(error.what()).find("No such state found: 'WeatherReportState' in FSM: '"), 0u);
    }
    EXPECT_EQ(match->m_InGameFSM->GetCurrentState(), Ref<CInGameState>(between));
    EXPECT_EQ(match->m_InGameFSM->m_previousInGameState, Ref<CInGameState>(batting));

    batting->Invoke(&RecordingPhase::Ring, 0.1f);
    match->DoStop(); // pending calls of the phases must not run after the match has stopped
    AdvanceTime(0.5f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{});
}

TEST_F(Hub, WaitsForAStadiumToTurn) {
    Add<CInGameModuleHandler>("match");
    TheHub->OverComplete();
    EXPECT_TRUE(HasLogged("There is no stadium to turn yet"));
}

TEST_F(Hub, StandsInTheBaseSceneWithTheFirstPhases) {
    DestroyNow(&TheHub->Object());
    OpenScene("BaseScene");
    const auto hub = CGameModuleHandler::Instance();
    hub->Run(hub->SetupAllModuleHandler());
    hub->InGameChangeStateTo(Phase::Idle);
    EXPECT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(Phase::Idle));
    hub->InGameChangeStateTo(Phase::None);
    EXPECT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(Phase::None));
}
