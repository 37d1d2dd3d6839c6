/*
 * Puts a ball, boxes and rays into small scenes and compares places, speeds and contacts with
 * values worked out by hand. A recorder turns the trigger and collision callbacks of its object
 * into lines of one shared list, so that a test can check their order as well as their number. The
 * fixture empties this list and builds a new ball before each test. The engine moves the ball
 * after SetKinematic(false); otherwise the test places it with SetPosition between fixed steps.
 */
#include "platform/physics/Physics.h"
#include "GameTest.h"
#include "platform/core/Describe.h"

namespace {
std::vector<std::string> RecordedContacts;
class ContactRecorder : public Behaviour {
public:
    void OnTriggerEnter(Collider& other) override {
        RecordedContacts.push_back(Object().Name + " enters " + other.Object().Name);
    }
    void OnTriggerExit(Collider& other) override { RecordedContacts.push_back(Object().Name + " leaves " + other.Object().Name); }
    void OnCollision(Collider& other) override { RecordedContacts.push_back(Object().Name + " hits " + other.Object().Name); }
};
} // namespace
DESCRIBE(ContactRecorder)

class Physics : public GameTest {
protected:
    Ref<Body> Ball;
    void SetUp() override {
        GameTest::SetUp();
        RecordedContacts.clear();
        const auto ball = SceneObject::Create("ball");
        ball->Layer = LayerNumber("Ball");
        ball->Add<SphereCollider>()->Radius = 0.036f;
        ball->Add<ContactRecorder>();
        Ball = ball->Add<Body>();
    }
    // The place is the centre and the size is the full extent: a ground at y = -1 with a height of
    // 2 has its surface at y = 0. The collider is returned so that a test can still change its
    // bounce, friction or layer.
    Ref<BoxCollider> AddBox(const char* name, Vec3 place, Vec3 size, bool isTrigger) {
        const auto object = SceneObject::Create(name);
        object->SetPosition(place);
        const auto box = object->Add<BoxCollider>();
        box->Size = size;
        box->IsTrigger = isTrigger;
        return box;
    }
};

// The 50 steps make up one second, so the ball should be at x = 3, y = 1.8 + 6 - 4.905 and z = 20.
// The tolerance of 1 mm rules out plain Euler steps, which would be almost 10 cm off in height.
TEST_F(Physics, AThrowArrivesWhereTheFormulaSays) {
    Ball->Object().SetPosition({0, 1.8f, 0});
    Ball->SetKinematic(false);
    EXPECT_EQ(Ball->Velocity, Vec3(0));
    Ball->AddVelocity({3, 6, 20});
    AdvanceFrames(50, Time::FixedStep);
    EXPECT_LT(glm::length(Ball->Object().Position() - Vec3(3, 1.8f + 6 - 9.81f / 2, 20)), 0.001f);
}

TEST_F(Physics, AFastBallMissesNothingOnItsWay) {
    // The far box is added first, so the expected order can only come from the ball's way and not
    // from the order of creation.
    AddBox("far", {0, 0, 3.6f}, {1, 1, 0.02f}, true);
    AddBox("near", {0, 0, 3.2f}, {1, 1, 0.02f}, true);
    AdvanceFrames(1, Time::FixedStep);
    for (int i = 1; i < 6; ++i) { // the game moves the ball at 45 m/s
        // The ball stops at 2.7 and 3.6, so it jumps right over the near box at 3.2. Only a test
        // of the whole way between two steps finds that box.
        Ball->Object().SetPosition({0, 0, 0.9f * static_cast<float>(i)});
        AdvanceFrames(1, Time::FixedStep);
    }
    EXPECT_EQ(RecordedContacts,
              (std::vector<std::string>{"ball enters near", "ball leaves near", "ball enters far", "ball leaves far"}));
    RecordedContacts.clear();
    // The ball returns to the bowler in one jump, which must not touch the stumps on the way.
    Ball->Object().SetPosition({0, 0, -8});
    AdvanceFrames(1, Time::FixedStep);
    EXPECT_TRUE(RecordedContacts.empty());
}

TEST_F(Physics, AFreeBallBouncesOffTheGroundAndComesToRest) {
    AddBox("ground", {0, -1, 0}, {100, 2, 100}, false)->Bounce = 0.5f;
    Ball->Object().SetPosition({0, 1.036f, 0});
    Ball->SetKinematic(false);
    float highest = 0;
    for (int i = 0; i < 400; ++i) {
        AdvanceFrames(1, Time::FixedStep);
        // Skips the fall before the first contact. The ball drops 1 m, and a bounce of 0.5 halves
        // its speed, which leaves a quarter of the height: 0.25 m.
        if (!RecordedContacts.empty() && i < 60) highest = std::max(highest, Ball->Object().Position().y - 0.036f);
    }
    EXPECT_EQ(RecordedContacts[0], "ball hits ground");
    EXPECT_NEAR(highest, 0.25f, 0.06f);
    EXPECT_NEAR(Ball->Object().Position().y, 0.036f, 0.01f);
}

TEST_F(Physics, ALowBallRollsOnUntilFrictionStopsIt) {
    AddBox("ground", {0, -1, 0}, {200, 2, 200}, false)->Friction = 0.1f;
    Ball->Object().SetPosition({0, 0.2f, 0});
    Ball->SetKinematic(false);
    Ball->AddVelocity({0, 0, 6});
    std::vector<float> ways;
    for (int i = 0; i < 500; ++i) {
        if (i % 50 == 0) ways.push_back(Ball->Object().Position().z);
        AdvanceFrames(1, Time::FixedStep);
        EXPECT_GT(Ball->Object().Position().y, 0.03f);
    }
    // One entry is taken per second. Friction of 0.1 slows the ball by 0.981 m/s each second, so
    // in the third second it still covers a little less than 4 m.
    EXPECT_NEAR(ways[3] - ways[2], 4, 0.7f);
    // The stopping distance v² / 2a is 36 / 1.962, about 18.3 m. The ball needs about 6 of the 10
    // seconds for it.
    EXPECT_NEAR(Ball->Object().Position().z, 6 * 6 / (2 * 0.981f), 1.5f);
    EXPECT_EQ(Ball->Velocity, Vec3(0));
    EXPECT_EQ(std::count(RecordedContacts.begin(), RecordedContacts.end(), "ball hits ground"),
              static_cast<long>(RecordedContacts.size()));
    // A rolling ball touches the ground all the time, but must not report a new hit in each step.
    EXPECT_LT(RecordedContacts.size(), 5u);
}

TEST_F(Physics, ABallThatBouncesBackReachesNothingBehindTheWall) {
    AddBox("before", {0, 1, 0.5f}, {1, 1, 0.02f}, true);
    AddBox("wall", {0, 1, 0.8f}, {1, 1, 0.02f}, false);
    AddBox("behind", {0, 1, 0.9f}, {1, 1, 0.02f}, true);
    Ball->Object().SetPosition({0, 1, 0});
    Ball->SetKinematic(false);
    // At 50 m/s a step covers 1 m, which would reach the box behind the wall. The ball has to turn
    // at the wall within the step, and so it meets the box before the wall twice.
    Ball->AddVelocity({0, 0, 50});
    AdvanceFrames(2, Time::FixedStep);
    EXPECT_EQ(RecordedContacts, (std::vector<std::string>{"ball enters before", "ball leaves before", "ball hits wall",
                                                          "ball enters before", "ball leaves before"}));
    EXPECT_LT(Ball->Velocity.z, -15);
}

TEST_F(Physics, TwoBodiesMeetOnce) {
    const auto target = AddBox("target", {0, 1, 1}, {0.5f, 0.5f, 0.1f}, false);
    target->Object().Add<ContactRecorder>();
    target->Object().Add<Body>()->IsFrozen = true;
    Ball->Object().SetPosition({0, 1, 0.5f});
    AdvanceFrames(1, Time::FixedStep);
    Ball->Object().SetPosition({0, 1, 1.5f}); // a ball whose position the game sets itself does not bounce
    AdvanceFrames(1, Time::FixedStep);
    // Both sides carry a recorder, and each hears of the hit once, although the ball passes
    // through the whole target.
    EXPECT_EQ(RecordedContacts, (std::vector<std::string>{"ball hits target", "target hits ball"}));
    EXPECT_EQ(Ball->Object().Position(), Vec3(0, 1, 1.5f));
}

TEST_F(Physics, ASwungBatMeetsTheBall) {
    const auto bat = AddBox("bat", {0, 0, 0}, {0.1f, 0.8f, 0.04f}, true);
    // The bat hangs from its pivot and reaches from 0.1 to 0.9 below it, so the ball at 0.7 lies
    // in its swing. At 70 degrees to either side the bat is clear of the ball, so only the turn
    // between the two poses can touch it.
    bat->Centre = {0, -0.5f, 0};
    bat->Object().SetRotation(FromEuler({70, 0, 0}));
    Ball->Object().SetPosition({0, -0.7f, 0});
    AdvanceFrames(1, Time::FixedStep);
    EXPECT_TRUE(RecordedContacts.empty());
    bat->Object().SetRotation(FromEuler({-70, 0, 0})); // the bat passes the ball within a single fixed step
    AdvanceFrames(1, Time::FixedStep);
    EXPECT_FALSE(RecordedContacts.empty());
}

TEST_F(Physics, RaysFindTheNearestOfTheirLayers) {
    const auto ground = AddBox("ground", {0, -1, 0}, {100, 2, 100}, false),
               marker = AddBox("marker", {0, 0.5f, 0}, {1, 0.1f, 1}, true);
    ground->Object().Layer = LayerNumber("Ground");
    marker->Object().Layer = LayerNumber("Marker");
    // Moves the ball out of the way of the rays at x = 0. No frame runs in this test, so the rays
    // have to see the colliders as they stand now.
    Ball->Object().SetPosition({50, 0, 0});
    // The marker's top is at 0.55, above the ground, so the first ray stops there although the
    // marker is a trigger. The second ray ignores its layer and travels the 10 m to the ground.
    const auto any = CastRay({0, 10, 0}, {0, -1, 0}, 100), low = CastRay({0, 10, 0}, {0, -1, 0}, 100, Layers({"Ground"}));
    ASSERT_TRUE(any && low);
    EXPECT_EQ(any->Hit, Ref<Collider>(marker));
    EXPECT_NEAR(low->Distance, 10, 0.01f);
    EXPECT_FALSE(CastRay({0, 10, 0}, {0, 1, 0}, 100));
    marker->SetEnabled(false);
    EXPECT_EQ(CastRay({0, 10, 0}, {0, -1, 0}, 100)->Hit, Ref<Collider>(ground));
}
