// Both devices must show the same match: the ball's path, what it hits, who fields it, and where the batsman stands. The
// connection is slow, with a round trip of 260 ms. SEED=7 plays another match; LOGS=FOLDER saves both devices' logs.
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "foundation/EUIPageId.h"
#include "match_screens/CGameEntryPage.h"
#include "match_screens/CPlayerSelection.h"
#include "multiplayer/SimulatedNetwork.h"
#include "multiplayer/TwoDevices.h"
#include "officials/CCameraSetting.h"
#include "platform/core/StepInterpolation.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

class MatchShownOnBothDevicesTest : public MatchOnTwoDevices {
protected:
    using Flight = CBallState_StateEvents;
    using Path = std::vector<Vec3>; // positions in successive frames, as they are drawn
    struct BallPathRecord {
        bool HasHitBody = false;
        int Fielder = 0;
        float StrikerXWhenBallArrives = 0; // the striker's x when the ball arrives
        Path BowledBallPath, HitBallPath, ThrownBallPath;
    };
    BallPathRecord Ball;
    std::map<const SceneObject*, Path> PlayerPaths;
    std::vector<float> PlayerVelocityChanges;
    int Balls = 0;
    bool IsBallBowled = false;

    void SetUp() override {
        FolderOfBothDevices = (std::filesystem::temp_directory_path() / ("cricket-seen-" + std::to_string(getpid()))).string();
        std::filesystem::create_directories(FolderOfBothDevices);
        SimulatedNetwork::CreateSharedNetwork();
        DoesUserChooseRandomly = false;
        for (auto& weather : SimulatedNetwork::Conditions) weather = {.MinLatency = 0.06, .MaxLatency = 0.07, .Loss = 0};
    }
    void TearDown() override {
        CopyLogs();
        std::filesystem::remove_all(FolderOfBothDevices);
    }
    void Connect() override { SimulatedNetwork::Connect(Seed); }
    float SidewaysSwipeLength() override { return RandomFloat(-10, 10); } // aims straight, so that the ball can hit the pads

    // The striker walks to either side in turn. For a ball that he leaves alone he stands in front of the stumps, so that it hits
    // his pads.
    void WalkAlongCrease() const {
        const bool waits = Shown(Page::BATTING_CONTROL_PAGE) && CBallFSM::Instance()->IsInState(Flight::InHand);
        const float x = CGameModuleHandler::Instance()->GetStriker()->Object().Position().x, goal = Balls % 2   ? 0
                                                                                                    : Balls % 4 ? -0.8f
                                                                                                                : 0.8f;
        const float right = (x - goal) * (CCameraSetting::m_SwitchInGameCamera ? -1.0f : 1.0f);
        SetControl("Keyboard/leftArrow", waits && right < -0.05f ? 1 : 0);
        SetControl("Keyboard/rightArrow", waits && right > 0.05f ? 1 : 0);
    }
    static float VelocityChange(Vec3 first, Vec3 second, Vec3 third) {
        return glm::length(Vec2(third.x - 2 * second.x + first.x, third.z - 2 * second.z + first.z));
    }
    // The non-striker changes sides according to the bowler's arm, but only when the camera changes, too.
    static void ExpectNoNonStrikerJump() {
        static Vec3 stood(0), eye(0);
        static bool aimed = false;
        const Vec3 stands = CGameModuleHandler::Instance()->GetNonStriker()->Object().Position(),
                   view = Camera::Main()->Object().Position();
        const float hop = glm::distance(std::exchange(stood, stands), stands),
                    cut = glm::distance(std::exchange(eye, view), view);
        const bool aims = IsInPhase(CInGameState_StateEvents::BowlingControlState);
        if (std::exchange(aimed, aims) && aims && hop > 1) EXPECT_GT(cut, 1) << "the partner hops at " << Time::Now();
    }
    void RecordPlayerPositions(bool isInPlay) {
        const auto hub = CGameModuleHandler::Instance();
        std::vector<const SceneObject*> all{&hub->GetStriker()->Object(), &hub->GetNonStriker()->Object()};
        for (const auto& fielder : hub->GetFieldersList()) all.push_back(&fielder->Object());
        if (!isInPlay) PlayerPaths.clear();
        for (const SceneObject* who : all) {
            Path& way = PlayerPaths[who];
            way.push_back(who->Position());
            if (const size_t steps = way.size(); steps > 2)
                PlayerVelocityChanges.push_back(VelocityChange(way[steps - 3], way[steps - 2], way[steps - 1]));
        }
    }
    // The user's own batsmen must walk in under their own flag, and a user who has to choose a player must be able to do so at
    // once.
    static void CheckTeamFlagAndSelectionPages() {
        const int own = S::isUserPlayerOfMultiplayer ? S::UserTeamID() : S::OppoTeamID();
        if (const auto pair = Shown(Page::BatsmanGameEntry).As<CGameEntryPage>(); pair && !HasFailure())
            EXPECT_EQ(pair->StrikerTeamFlag->Shown,
                      ::Load<Sprite>("Country/Flags/" +
                                     DataManager::Instance()->GetTeamDataByID(own, S::TeamIdMode::DefaultMode)->Flag));
        for (const Page page : {Page::BattingSelection_PAGE, Page::BowlingSelection_PAGE, Page::BATTING_ORDER_SELECTION_PAGE,
                                Page::BOWLING_ORDER_SELECTION_PAGE})
            if (const auto choice = Shown(page).As<CPlayerSelection>(); choice && !HasFailure())
                EXPECT_TRUE(choice->m_PlayButton->Get<Button>()->IsUsable) << NameOf(page);
    }
    void PlayAndRecordFrame() {
        const auto machine = CBallFSM::Instance();
        const auto hub = CGameModuleHandler::Instance();
        const auto ball = hub->BallModuleHandler()->Ball();
        if (!machine || !machine->m_currentState || !ball || !hub->GetStriker() || !hub->GetNonStriker()) return;
        if (Shown(Page::BATTING_CONTROL_PAGE) && Balls % 2) HasPlayedStroke = true; // the batsman leaves every second ball alone
        WalkAlongCrease();
        ExpectNoNonStrikerJump();
        const ScopedInterpolation asDrawn;
        const Vec3 place = ball->Object().Position();
        IsBallBowled |= machine->IsInState(Flight::BowlingProjectile);
        if (machine->IsInState(Flight::BowlingProjectile) && place.z < 5)
            Ball.StrikerXWhenBallArrives = hub->GetStriker()->Object().Position().x;
        if (machine->IsInState(Flight::BallBodyHit) && std::exchange(IsBallBowled, false)) Ball.HasHitBody = true;
        if (machine->IsInState(Flight::BowlingProjectile)) Ball.BowledBallPath.push_back(place);
        if (machine->IsInState(Flight::ThirdProjectile)) Ball.HitBallPath.push_back(place);
        if (machine->IsInState(Flight::Throw)) Ball.ThrownBallPath.push_back(place);
        const auto decision = hub->GetFieldingAIData();
        const auto fielder = decision ? hub->FieldingModuleHandler()->FielderAt(decision->FielderID) : Ref<CFielder>();
        if (machine->IsInState(Flight::ThirdProjectile) && fielder) Ball.Fielder = fielder->PlayerId();
        RecordPlayerPositions(machine->IsInState(Flight::ThirdProjectile) || machine->IsInState(Flight::FielderInHand) ||
                              machine->IsInState(Flight::Throw));
    }
    void SaveBallRecord() { // called in every frame; writes a ball's data once the ball is in the score
        static std::shared_ptr<CBallDataVO> known;
        if (std::exchange(known, LastBall) == LastBall) return;
        ++Balls;
        std::ofstream file(DeviceFilePath(ThisDevice, "seen"), std::ios::app);
        file << Ball.HasHitBody << " " << Ball.Fielder << " " << Ball.StrikerXWhenBallArrives;
        for (const Path& way : {Ball.BowledBallPath, Ball.HitBallPath, Ball.ThrownBallPath}) {
            file << " " << way.size();
            for (const Vec3& place : way) file << " " << place.x << " " << place.y << " " << place.z;
        }
        file << std::endl;
        Ball = {};
    }
    std::vector<BallPathRecord> ReadBallRecords(size_t device) const {
        std::ifstream file(DeviceFilePath(device, "seen"));
        std::vector<BallPathRecord> balls;
        for (BallPathRecord ball; file >> ball.HasHitBody >> ball.Fielder >> ball.StrikerXWhenBallArrives; balls.push_back(ball))
            for (Path* way : {&ball.BowledBallPath, &ball.HitBallPath, &ball.ThrownBallPath}) {
                size_t size = 0;
                file >> size;
                way->resize(size);
                for (Vec3& place : *way) file >> place.x >> place.y >> place.z;
            }
        return balls;
    }
    static float MaxPathDistance(const Path& one, const Path& other) {
        float apart = 0;
        for (size_t i = 0; i < std::min(one.size(), other.size()); ++i) apart = std::max(apart, glm::distance(one[i], other[i]));
        return apart;
    }
    static void ExpectSmoothPath(const Path& way) {
        constexpr size_t offTheBat = 9; // frames after the contact in which the ball is still drawn near the bat
        for (size_t i = offTheBat; i < way.size(); ++i) {
            const Vec3 before = way[i - 1] - way[i - 2], now = way[i] - way[i - 1];
            EXPECT_GE(before.x * now.x + before.z * now.z, 0) << "it runs back in frame " << i;
            EXPECT_LT(VelocityChange(way[i - 2], way[i - 1], way[i]), 0.05f) << "it jumps in frame " << i;
        }
    }
};

TEST_F(MatchShownOnBothDevicesTest, IsTheSameOnBothScreens) {
    Start([this] {
        FindOpponent();
        PlayOnlineUntil([this] {
            if (Game->IsCurrentState(CGameState_StateEvents::GAMEPLAY_STATE) && !Shown(Page::RESULT_PAGE)) PlayAndRecordFrame();
            CheckTeamFlagAndSelectionPages();
            SaveBallRecord();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
        std::ranges::sort(PlayerVelocityChanges);
        EXPECT_LT(PlayerVelocityChanges.empty() ? 0 : PlayerVelocityChanges[PlayerVelocityChanges.size() * 99 / 100], 0.1f)
            << "people move unevenly";
        EXPECT_LT(SimulatedNetwork::PeakBytesPerSecond, 6000u) << "a line of 64 kbit/s carries 8,000, and loses some of them";
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    const auto balls = ReadBallRecords(0), others = ReadBallRecords(1);
    ASSERT_EQ(balls.size(), others.size());
    int struck = 0, onPads = 0;
    for (size_t i = 0; i < balls.size(); ++i) {
        SCOPED_TRACE("ball " + std::to_string(i + 1));
        const BallPathRecord &one = balls[i], &other = others[i];
        EXPECT_EQ(one.HasHitBody, other.HasHitBody);
        EXPECT_EQ(one.Fielder, other.Fielder);
        EXPECT_NEAR(one.StrikerXWhenBallArrives, other.StrikerXWhenBallArrives, 0.15f);
        EXPECT_LT(MaxPathDistance(one.HitBallPath, other.HitBallPath), 1.5f); // metres, which a fast ball covers in two frames
        EXPECT_LT(MaxPathDistance(one.ThrownBallPath, other.ThrownBallPath), 1.5f);
        for (const BallPathRecord* seen : {&one, &other}) ExpectSmoothPath(seen->HitBallPath);
        struck += !one.HitBallPath.empty();
        onPads += one.HasHitBody;
    }
    EXPECT_GE(struck, 1); // a match in which no ball is struck or hits the pads would test nothing
    EXPECT_GE(onPads, 1);
}

// The batsman's device is silent for a moment: either before the bowler's run-up, which then starts late, or during the ball's
// flight, so that the wicketkeeper already has the ball when the shot arrives.
class MatchWithLateMessages : public MatchShownOnBothDevicesTest, public testing::WithParamInterface<bool> {
protected:
    void SetUp() override {
        MatchShownOnBothDevicesTest::SetUp();
        for (auto& weather : SimulatedNetwork::Conditions)
            weather.MaxLatency = 0.16; // latency varies, so that messages arrive irregularly
    }
    void DelayMessagesAroundDelivery() const {
        const auto ball = CBallFSM::Instance();
        if (!S::IsPlayerBatting || !ball || !ball->m_currentState) return;
        if (!ball->IsInState(GetParam() ? Flight::BowlingProjectile : Flight::InHand)) return;
        S::loftOn = true; // a difference in timing between the devices changes a lofted shot most
        auto& outages = SimulatedNetwork::Conditions[ThisDevice].Outages;
        const double now = SimulatedNetwork::Now();
        if (outages.empty() || outages.back().To <= now) outages.push_back({now, now + (GetParam() ? 1.2 : 0.6), false});
    }
    static void ExpectForwardPath(const Path& way) {
        constexpr float most = 1.5f; // metres that the ball may move back, because it is drawn at the bat around the contact
        for (size_t i = 1; i < way.size(); ++i)
            EXPECT_GT(glm::dot(way[i] - way[i - 1], Normalised(way.back() - way.front())), -most)
                << "it comes back in frame " << i;
    }
};
INSTANTIATE_TEST_SUITE_P(WhileItFlies, MatchWithLateMessages, testing::Bool());
TEST_P(MatchWithLateMessages, ShowsTheSameStrokes) {
    Start([this] {
        FindOpponent();
        PlayOnlineUntil([this] {
            if (Game->IsCurrentState(CGameState_StateEvents::GAMEPLAY_STATE) && !Shown(Page::RESULT_PAGE)) PlayAndRecordFrame();
            SaveBallRecord();
            DelayMessagesAroundDelivery();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    const auto balls = ReadBallRecords(0), others = ReadBallRecords(1);
    ASSERT_EQ(balls.size(), others.size());
    for (size_t i = 0; i < balls.size(); ++i) {
        SCOPED_TRACE("ball " + std::to_string(i + 1));
        EXPECT_LT(MaxPathDistance(balls[i].HitBallPath, others[i].HitBallPath), 5);
        for (const Path& way : {balls[i].BowledBallPath, balls[i].HitBallPath, others[i].BowledBallPath, others[i].HitBallPath})
            ExpectForwardPath(way);
    }
}
