#include "GameTest.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CPlayerModel.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "officials/BattingGround.h"
#include "officials/CCameraFSM.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "officials/CameraStates.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

namespace {
using Where = CCameraState_StateEvents;
class View : public CCameraState {
public:
    void Initialize() override { m_StateEvent = Id; }
    Where Id{};
};
// Records when the bowler's animation clip releases the ball.
class BallReleaseRecorder : public Behaviour {
public:
    double BallReleaseTime = 0;
    void AnimEventDetachBall() { BallReleaseTime = Time::Now(); }
    void AnimEventJumpedForBowling() {}
    void AnimEventBowlerLandedAfterJump() {}
};
} // namespace
DESCRIBE(View)
DESCRIBE(BallReleaseRecorder)
DESCRIBE_ACTIONS(BallReleaseRecorder, AnimEventDetachBall, AnimEventJumpedForBowling, AnimEventBowlerLandedAfterJump)

class Views : public GameTest {
protected:
    Ref<Camera> MainCamera;
    Ref<CCameraFSM> Machine;
    Ref<CCameraModuleHandler> Module;
    void SetUp() override {
        GameTest::SetUp();
        MainCamera = SceneObject::Create("Camera")->Add<Camera>();
        Machine = SceneObject::Create("Cameras")->Add<CCameraFSM>();
        Module = SceneObject::Create("Module")->Add<CCameraModuleHandler>();
        Module->m_CameraFSM = Machine;
    }
    Ref<View> AddView(Where id, CCameraProperties from, CCameraProperties to = {}, float seconds = 0) {
        const auto view = SceneObject::Create("View")->Add<View>();
        view->m_StateEvent = id;
        view->StartAt = from;
        view->EndAt = to;
        view->TransitionTime = seconds;
        return view;
    }
    void Begin() {
        AdvanceFrames(1);
        Module->DoStart();
    }
};

TEST_F(Views, GlideAndEndWhereTheyWereGoing) {
    const auto glide = SceneObject::Create("Glide")->Add<View>();
    glide->m_StateEvent = Where::CameraIdleState;
    glide->StartAt = {{0, 0, 0}, {0, 350, 0}, 60};
    glide->EndAt = {{10, 0, 0}, {0, 10, 0}, 20};
    glide->TransitionTime = 1;
    AddView(Where::CameraBattingState, {{5, 5, 5}, {0, 0, 0}, 40});
    Begin();
    Module->ChangeStateTo(Where::CameraIdleState);
    glide->SetProperties(glide->StartAt);
    glide->MoveCamera();
    AdvanceTime(0.5f);
    EXPECT_NEAR(MainCamera->Object().Position().x, 5, 0.3f);
    EXPECT_NEAR(MainCamera->FieldOfView, 40, 1.5f);
    EXPECT_NEAR(glm::dot(MainCamera->Object().Rotation() * Vec3(0, 0, 1), Vec3(0, 0, -1)), 1, 0.02f) << "through 180 degrees";
    Module->ChangeStateTo(Where::CameraBattingState);
    EXPECT_EQ(MainCamera->Object().Position(), Vec3(10, 0, 0)) << "a plain state leaves the camera where the last one was going";
}

TEST_F(Views, AreFoundById) {
    const auto first = AddView(Where::CameraUmpireState, {});
    AddView(Where::CameraUmpireState, {}); // ignored, because there is already a state with this id
    Begin();
    std::vector<Where> told;
    Module->OnCameraStateChange = [&](Where where) { told.push_back(where); };
    Module->ChangeStateTo(Where::CameraUmpireState);
    EXPECT_EQ(Machine->GetCurrentState().Get(), first.Get());
    EXPECT_EQ(told, std::vector{Where::CameraUmpireState});
    EXPECT_THROW(Module->ChangeStateTo(Where::CameraTransitionState), std::exception);

    struct Case {
        bool IsSeenFromBowlersEnd;
        CGameSettings_EFielderThrowAtEnd Throw;
        bool IsBallAtNegativeX;
        int Id;
    };
    using enum CGameSettings_EFielderThrowAtEnd;
    for (const Case& test : {Case{true, StrikerEndDirectHit, true, 32}, Case{true, BowlerEndInHand, false, 29},
                             Case{false, WicketkeeperInHand, true, 31}, Case{false, NonStrikerEndDirectHit, true, 34}}) {
        CCameraSetting::m_SwitchInGameCamera = test.IsSeenFromBowlersEnd;
        CGameSettings::m_eThrowAt = test.Throw;
        const auto* camera = Module->GetLoopingCamera(test.IsBallAtNegativeX);
        ASSERT_TRUE(camera);
        EXPECT_EQ(camera->id, test.Id);
    }
}

TEST(Ground, NamesItsPartsByAngle) {
    using enum GroundDivision;
    for (const auto& [degrees, division] : std::initializer_list<std::pair<float, GroundDivision>>{{3, SquareCut},
                                                                                                   {3.1f, CutDrive},
                                                                                                   {18, CutDrive},
                                                                                                   {18.01f, CoverDrive},
                                                                                                   {90, StraightDrive},
                                                                                                   {-180, Hook},
                                                                                                   {180, Hook},
                                                                                                   {-90, Glance}})
        EXPECT_EQ(BattingGround::GetGroundDivisionByAngle(degrees), division) << degrees;
    EXPECT_EQ(BattingGround::GetGroundDivisionByAngle(std::nanf("")), None);
}

TEST_F(Views, FadeFromAndToBlack) {
    const auto cover = SceneObject::Create("Cover");
    cover->Add<Rectangle>();
    cover->Add<Group>();
    const auto image = cover->Add<Picture>();
    const auto fader = cover->Add<CFadeEffect>();
    AdvanceFrames(2);
    fader->FadeIn(1);
    EXPECT_EQ(image->Tint.A, 1) << "black at once";
    AdvanceTime(0.5f);
    EXPECT_NEAR(image->Tint.A, 0.5f, 0.05f);
    fader->FadeOut(1);
    AdvanceTime(1.1f);
    EXPECT_EQ(image->Tint.A, 1);
    fader->StopAllEffects();
    EXPECT_EQ(image->Tint.A, 0);
    bool isDone = false;
    fader->FadeInAndOut([&] { isDone = true; });
    AdvanceTime(1);
    EXPECT_TRUE(isDone);
}
TEST_F(Views, InTheNetsTheNextBallIsSetUpInTheDark) {
    const auto game = SceneObject::Create("Machine")->Add<CGameFSM>();
    game->SetEnabled(false);
    game->CurrentGameMode = CGameFSM_EGameMode::Nets;
    const auto cover = SceneObject::Create("Cover");
    const auto group = cover->Add<Group>();
    const auto fader = cover->Add<CFadeEffect>();
    AdvanceFrames(2);
    float atChange = 0;
    fader->ChangeWhileDark([&] {
        atChange = group->Alpha;
        // a change of the camera position calls this function, too
        fader->StopAllEffects();
    });
    AdvanceTime(0.3f);
    EXPECT_EQ(atChange, 0);
    AdvanceTime(0.3f);
    EXPECT_GT(atChange, 0.9f);
    EXPECT_GT(group->Alpha, 0.5f) << "it clears slowly";
    AdvanceTime(0.5f);
    EXPECT_EQ(group->Alpha, 0);
    fader->ChangeWhileDark([&] { atChange = -1; });
    AdvanceTime(0.2f);
    fader->Cancel();
    AdvanceTime(1);
    EXPECT_GT(atChange, 0) << "he has left";
    EXPECT_EQ(group->Alpha, 0);
}

TEST_F(Views, StandStillBeforeABowlerLetsGo) {
    EXPECT_EQ(CCameraBowlerFollowState::GetTransitionTimeByBolwerType(), 0) << "there is no match";
    const auto hub = SceneObject::Create("hub")->Add<CGameModuleHandler>();
    const auto bowling = SceneObject::Create("bowling")->Add<CBowlingModuleHandler>();
    hub->AddModuleHandlerToList(bowling);
    const auto man = SceneObject::Create("bowler");
    const auto hand = man->Add<BallReleaseRecorder>();
    const auto bowler = man->Add<CBowler>();
    const auto animator = bowler->m_Animator = man->Add<Animator>();
    bowling->m_bowlerInstance = man;
    const auto moves = Load<AnimationController>("AnimationController/FielderAnimationController_NewImpBowler");
    animator->SetController(moves);
    int count = 0;
    for (const AnimationState& state : moves->States) {
        if (!state.Name.starts_with("Bowl ")) continue;
        ++count;
        animator->Play(state.Name);
        const double begun = Time::Now();
        const float glide = CCameraBowlerFollowState::GetTransitionTimeByBolwerType();
        hand->BallReleaseTime = 0;
        AdvanceTime(glide);
        EXPECT_EQ(hand->BallReleaseTime, 0) << state.Name;
        AdvanceTime(0.4f);
        EXPECT_NEAR(hand->BallReleaseTime - begun - glide, 0.25f, 0.05f) << state.Name;
    }
    EXPECT_GT(count, 20);
}
