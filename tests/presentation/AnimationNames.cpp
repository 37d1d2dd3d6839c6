#include <filesystem>

#include "Play.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "presentation/CHashId.h"

TEST(AnimationNames, fill_the_table_of_hashes) {
    const CHashId table;
    EXPECT_EQ(table.FL_sfielder_forward_walk, 0); // never given a text
    EXPECT_EQ(table.FL_sfielder_crouch_alert, 0);
    EXPECT_EQ(table.BT_NSStateStart, table.BT_StateNSStart);
    EXPECT_EQ(table.WK_StateStart, table.WK_sIdleHash);
    EXPECT_EQ(table.FL_tfielder_idle, AnimationName("FL_tIdle").Hash);
    EXPECT_EQ(table.UM_Umpire_alert, AnimationName("UM_tumpire_alert").Hash);
    EXPECT_EQ(table.BT_StateStart, AnimationName("Base Layer.Start").Hash);
    EXPECT_EQ(AnimationName("foobar").Hash, static_cast<int>(0xbf9cf968)); // records and saves hold such numbers
}

namespace {
struct KnownName {
    std::string Field, Text, Known;
};
struct KnownNames {
    std::vector<KnownName> Names;
};

// Whatever a controller answers to.
std::set<std::string> TextsOf(const AnimationController& controller) {
    std::set<std::string> texts;
    for (const AnimationState& state : controller.States) {
        texts.insert({state.Name, controller.Layer + "." + state.Name, state.BlendBy});
        for (const StateEntry& entry : state.Enters) texts.insert({entry.By, entry.While});
    }
    return texts;
}
std::vector<std::string> Controllers() {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(Assets::Folder() + "/animation/AnimationController"))
        names.push_back(entry.path().stem().string());
    return names;
}
} // namespace
DESCRIBE(KnownName, Field, Text, Known)
DESCRIBE(KnownNames, Names)

TEST(AnimationNames, are_known_to_their_controllers) {
    const auto rows = Load<KnownNames>("names");
    ASSERT_TRUE(rows && rows->Names.size() > 290);
    std::map<std::string, std::set<std::string>> known;
    for (const std::string& name : Controllers())
        if (const auto controller = Load<AnimationController>("AnimationController/" + name)) known[name] = TextsOf(*controller);
    for (const KnownName& row : rows->Names) {
        EXPECT_TRUE(known[row.Known].contains(row.Text)) << row.Known << " has no state or parameter \"" << row.Text << "\"";
        const int hash = AnimationName(row.Text).Hash;
        EXPECT_TRUE(hash != 0 && hash != -1) << row.Text << " reads as none";
    }
}

// What play waits for: without these calls it stands still.
TEST(AnimationNames, have_clips_with_the_events_that_play_waits_for) {
    const auto calls = [](const AnimationState& state) {
        std::multiset<std::string> names;
        for (const StateCall& call : state.Events) names.insert(call.Call);
        const auto clip = Load<Clip>("clips/" + (state.Blends.empty() ? state.Clip : state.Blends.front().Clip));
        EXPECT_TRUE(clip && clip->Frames > 0) << state.Name;
        if (!clip) return names;
        for (const StateCall& call : clip->Events) {
            EXPECT_LE(call.Frame, clip->Frames) << state.Name << ": " << call.Call;
            names.insert(call.Call);
        }
        return names;
    };
    struct Rule {
        std::string Parameter; // of the states' entries, or their name
        std::vector<std::string> Calls;
    };
    const std::vector<Rule> rules{
        {"BT_bGround_", {"BallInBatZone"}},
        {"BT_bLoft_", {"BallInBatZone"}},
        {"Exit", {"AnimEventOnBatsmanExitCompleted"}},
        {"BL_tFastBowler", {"AnimEventJumpedForBowling", "AnimEventBowlerLandedAfterJump", "AnimEventDetachBall"}},
        {"BL_tMediumBowler", {"AnimEventJumpedForBowling", "AnimEventBowlerLandedAfterJump", "AnimEventDetachBall"}},
        {"BL_tOffSpinBowler", {"AnimEventDetachBall"}},
        {"BL_tLegSpinBowler", {"AnimEventDetachBall"}},
        {"BL_FastPace_", {"AnimEventDetachBall"}},
        {"FL_tfielder_pick_front_throw", {"AnimEventCatchBall", "AnimEventThrowBall"}},
        {"FL_tfielder_skidding", {"AnimEventCatchBall", "AnimEventThrowBall"}},
        {"FL_tfielder_underarm_throw_back_pick", {"AnimEventCatchBall", "AnimEventThrowBall"}},
        {"FL_tfielder_catch_high", {"AnimEventCatchBallInAir"}},
        {"FL_tfielder_jump_catch", {"AnimEventCatchBallInAir"}},
        {"FL_tfielder_stumping_front", {"AnimEventCatchBallForStumping", "AnimEventHandReachesToStumpsOnStumping"}},
        {"FL_tfielder_stumping_back", {"AnimEventCatchBallForStumping", "AnimEventHandReachesToStumpsOnStumping"}},
        {"WK_H", {"AnimEventCatchTheBall", "AnimEventOnStumpingCompleted"}},
        {"WK_W1", {"AnimEventCatchTheBall", "AnimEventOnStumpingCompleted"}},
        {"WK_Stumping_", {"AnimEventCatchTheThrow", "AnimEventOnRunoutStumpingCompleted"}},
        {"UM_tumpire_out", {"AnimEventOutAnimationCompleted"}},
        {"UM_tumpire_wide_ball", {"AnimEventWideBallAnimationCompleted"}},
        {"UM_tumpire_six", {"AnimEventSixAnimationCompleted"}},
    };
    std::vector<int> used(rules.size());
    for (const std::string& name : Controllers()) {
        const auto controller = Load<AnimationController>("AnimationController/" + name);
        ASSERT_TRUE(controller);
        for (const AnimationState& state : controller->States) {
            const auto found = calls(state);
            const std::string by = state.Enters.empty() ? state.Name : state.Enters.front().By;
            for (size_t i = 0; i < rules.size(); ++i) {
                if (!by.starts_with(rules[i].Parameter)) continue;
                ++used[i];
                for (const std::string& call : rules[i].Calls) EXPECT_EQ(found.count(call), 1u) << name << ": " << state.Name << " lacks " << call;
            }
        }
    }
    for (size_t i = 0; i < rules.size(); ++i) EXPECT_GT(used[i], 0) << rules[i].Parameter;
}
