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

class RecordingFieldingModule : public CallRecorder<CFieldingModuleHandler> {
public:
    void OnStart() override { RecordCall("starts"); }
    void OnStop() override { RecordCall("stops"); }
    void OnGameUpdate(float) override { RecordCall("ticks"); }
};
class CallRecordingPhase : public CInGameState {
public:
    void OnEnter() override { RecordedCalls.push_back("enter " + Object().Name); }
    void OnExit() override { RecordedCalls.push_back("exit " + Object().Name); }
    void RecordDelayedCall() { RecordedCalls.push_back("ring"); }
};
} // namespace
DESCRIBE(RecordingFieldingModule)
DESCRIBE(CallRecordingPhase)

class GameModuleHandlerTest : public GameTest {
protected:
    Ref<CGameModuleHandler> TestedModuleHandler;
    void SetUp() override {
        GameTest::SetUp();
        RecordedCalls.clear();
        TestedModuleHandler = SceneObject::Create("hub")->Add<CGameModuleHandler>();
    }
    template <class T> Ref<T> Add(const char* name) {
        const auto handler = SceneObject::Create(name)->Add<T>();
        TestedModuleHandler->AddModuleHandlerToList(handler);
        return handler;
    }
    static Ref<CallRecordingPhase> AddPhase(Phase id, const char* name) {
        const auto phase = SceneObject::Create(name)->Add<CallRecordingPhase>();
        phase->m_stateEvent = id;
        return phase;
    }
};

TEST_F(GameModuleHandlerTest, StartsItsHandlersOneFrameApart) {
    for (const char* name : {"first", "second"}) Add<RecordingFieldingModule>(name);
    TestedModuleHandler->DoStart();
    TestedModuleHandler->Run(TestedModuleHandler->SetupAllModuleHandler());
    TestedModuleHandler->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"first starts", "first ticks"}));
    AdvanceFrames(1);
    TestedModuleHandler->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"second starts", "first ticks", "second ticks"}));
    TestedModuleHandler->DestroyModuleHandler(
        CBaseModuleHandler::EModuleHandler::FieldingModule); // stops the first handler of this kind
    TestedModuleHandler->GameUpdate(0.1f);
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"first stops", "second ticks"}));
    TestedModuleHandler->DoStop();
    EXPECT_EQ(TakeRecordedCalls(), Lines{"second stops"});
    EXPECT_TRUE(TestedModuleHandler->ModuleHandlersList().empty());
}

TEST_F(GameModuleHandlerTest, FindsHandlersByTypeAndForgetsTheDestroyed) {
    EXPECT_FALSE(TestedModuleHandler->FieldingModuleHandler());
    EXPECT_TRUE(HasLogged("Module Handler not Found!"));
    const auto first = Add<RecordingFieldingModule>("first"), second = Add<RecordingFieldingModule>("second");
    EXPECT_EQ(TestedModuleHandler->FieldingModuleHandler(), Ref<CFieldingModuleHandler>(first));
    EXPECT_FALSE(TestedModuleHandler->BowlingModuleHandler());
    DestroyNow(&first->Object());
    EXPECT_EQ(TestedModuleHandler->ModuleHandlersList().size(), 1u);
    EXPECT_EQ(TestedModuleHandler->FieldingModuleHandler(), Ref<CFieldingModuleHandler>(second));
}

TEST_F(GameModuleHandlerTest, RunsThePhasesOfAMatch) {
    const auto match = Add<CInGameModuleHandler>("match");
    match->m_InGameFSM = SceneObject::Create("phases")->Add<CInGameFSM>();
    const auto batting = AddPhase(Phase::BattingEntryState, "batting"),
               between = AddPhase(Phase::BeforeResetForNextBall, "between");
    AddPhase(Phase::BattingEntryState, "late"); // ignored, because there is already a phase with this id
    match->DoStart();
    TestedModuleHandler->InGameChangeStateTo(Phase::BattingEntryState);
    TestedModuleHandler->InGameChangeStateTo(Phase::BattingEntryState);
    TestedModuleHandler->InGameChangeStateTo(Phase::BeforeResetForNextBall);
    TestedModuleHandler->InGameChangeStateTo(Phase::BeforeResetForNextBall); // ignored, because a ball can end only once
    EXPECT_EQ(TakeRecordedCalls(), (Lines{"enter batting", "exit batting", "enter batting", "exit batting", "enter between"}));
    try {
        TestedModuleHandler->InGameChangeStateTo(Phase::WeatherReportState);
        ADD_FAILURE() << "a phase that nobody has was entered";
    } catch (const std::exception& error) {
        EXPECT_EQ(std::string(error.what()).find("No such state found: 'WeatherReportState' in FSM: '"), 0u);
    }
    EXPECT_EQ(match->m_InGameFSM->GetCurrentState(), Ref<CInGameState>(between));
    EXPECT_EQ(match->m_InGameFSM->m_previousInGameState, Ref<CInGameState>(batting));

    batting->Invoke(&CallRecordingPhase::RecordDelayedCall, 0.1f);
    match->DoStop(); // pending calls of the phases must not run after the match has stopped
    AdvanceTime(0.5f);
    EXPECT_EQ(TakeRecordedCalls(), Lines{});
}

TEST_F(GameModuleHandlerTest, WaitsForAStadiumToTurn) {
    Add<CInGameModuleHandler>("match");
    TestedModuleHandler->OverComplete();
    EXPECT_TRUE(HasLogged("There is no stadium to turn yet"));
}

TEST_F(GameModuleHandlerTest, StandsInTheBaseSceneWithTheFirstPhases) {
    DestroyNow(&TestedModuleHandler->Object());
    OpenScene("BaseScene");
    const auto hub = CGameModuleHandler::Instance();
    hub->Run(hub->SetupAllModuleHandler());
    hub->InGameChangeStateTo(Phase::Idle);
    EXPECT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(Phase::Idle));
    hub->InGameChangeStateTo(Phase::None);
    EXPECT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(Phase::None));
}
