#include <filesystem>
#include <regex>

#include "GameTest.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CHashId.h"

TEST(AnimationNames, fill_the_table_of_hashes) {
    const CHashId table;
    EXPECT_EQ(table.FL_tfielder_idle, AnimationName("FL_tIdle").Hash); // animation/names.xml gives this field another name
    EXPECT_EQ(table.BT_bIdle, AnimationName("BT_bIdle").Hash);
    EXPECT_EQ(AnimationName("foobar").Hash, static_cast<int>(0xbf9cf968)); // saves contain such hashes, so they must not change
}
TEST(AnimationNames, are_said_once) {
    // the values of this enumeration have gaps, which `NameOf` must handle
    using enum CAnimationEnums_BowlerAnimation;
    EXPECT_EQ(NameOf(NONE) + NameOf(Fast_Bowler_Left) + NameOf(Medium_Bowler_Dunvil), "NONEFast_Bowler_LeftMedium_Bowler_Dunvil");
    EXPECT_EQ(EnumMemberNamed<CAnimationEnums_StumpsAnimation>("DirectHit"), CAnimationEnums_StumpsAnimation::DirectHit);
}

namespace {
std::vector<std::string> Controllers() {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(Assets::AssetFolder() + "/animation/AnimationController"))
        names.push_back(entry.path().stem().string());
    return names;
}
void ForEachSourceFile(const std::function<void(const std::string&)>& read) {
    for (const auto& entry :
         std::filesystem::recursive_directory_iterator(std::filesystem::path(TestsFolder()).parent_path() / "src"))
        if (entry.path().extension() == ".cpp") read(Assets::ReadFile(entry.path().string()).value_or(""));
}
// The hashes of all states, triggers and parameters in the controllers whose name contains `controllerNamePart`.
std::set<int> FindHashesInControllers(const std::string& controllerNamePart) {
    std::set<int> known;
    const auto add = [&](const std::string& text) { known.insert(AnimationName(text).Hash); };
    for (const std::string& name : Controllers()) {
        const auto controller = Load<AnimationController>("AnimationController/" + name);
        if (!controller || name.find(controllerNamePart) == std::string::npos) continue;
        for (const AnimationState& state : controller->States) {
            for (const std::string& text : {state.Name, controller->Layer + "." + state.Name, state.BlendBy}) add(text);
            for (const StateEntryCondition& entry : state.Enters) add(entry.By), add(entry.While);
        }
    }
    return known;
}
std::set<std::string> FindFunctionsCallableByName() {
    std::set<std::string> actions;
    const std::regex described("DESCRIBE_ACTIONS\\((\\w+),([^)]*)\\)"), word("\\w+");
    ForEachSourceFile([&](const std::string& text) {
        for (std::sregex_iterator match(text.begin(), text.end(), described), end; match != end; ++match) {
            const std::string names = (*match)[2];
            for (std::sregex_iterator name(names.begin(), names.end(), word); name != end; ++name) actions.insert(name->str());
        }
    });
    return actions;
}
void ExpectKnownAnimation(const std::set<int>& known, const std::string& name, const std::string& to) {
    const int hash = AnimationHashOf(name);
    EXPECT_TRUE(hash == 0 || known.contains(hash))
        << "nothing moves for " << name << ": no state or trigger of that name in " << to;
}
} // namespace

// A name that no controller knows has no effect and causes no error, so only this test finds it.
TEST(AnimationNames, are_known_to_their_controllers) {
    const std::map<std::string, std::string> people{{"BT", "StrikerAnimController"},
                                                    {"FL", "Fielder"},
                                                    {"WK", "Fielder"},
                                                    {"BL", "Fielder"},
                                                    {"UM", "Umpire"},
                                                    {"ST", "Stumps"}};
    std::map<std::string, std::set<int>> known;
    for (const auto& [prefix, part] : people) known[prefix] = FindHashesInControllers(part);
    const auto expect = [&](const std::string& name) {
        ExpectKnownAnimation(known.at(name.substr(0, 2)), name, people.at(name.substr(0, 2)));
    };
    for (const ReflectedFieldInfo& field : TypeOf<CHashId>().Fields) expect(field.Name);
    for (const std::string& move : Types::EnumNames(typeid(CAnimationEnums_UmpireAnimation))) expect(move);
    for (const std::string& clip : Types::EnumNames(typeid(CAnimationEnums_FielderAnimation))) expect("FL_t" + clip);
    for (const std::string& clip : Types::EnumNames(typeid(CAnimationEnums_WicketKeeperAnimation)))
        // these clips have no triggers, because a state blends them
        if (!std::regex_match(clip, std::regex("wicketkeeper_[abc][123]_.*")))
            expect(clip.starts_with("WK_") ? clip : "WK_" + clip);
}
TEST(AnimationNames, in_sources_are_known_to_a_controller) {
    const std::set<int> known = FindHashesInControllers("");
    const std::regex call(
        "(SetTrigger|SetBool|SetFloat|SetInt|SetAnimatorTrigger|SetAnimatorParameter|nimator->Play)\\(\"(\\w+)\"[,)]");
    int found = 0;
    ForEachSourceFile([&](const std::string& text) {
        for (std::sregex_iterator match(text.begin(), text.end(), call), end; match != end; ++match, ++found)
            EXPECT_TRUE(known.contains(AnimationName((*match)[2].str()).Hash)) << "no controller knows " << (*match)[0];
    });
    EXPECT_GT(found, 20);
}

// The match waits for these events of the animation clips, and would stop without them.
TEST(AnimationNames, have_clips_with_the_events_that_play_waits_for) {
    const auto calls = [](const AnimationState& state) {
        std::multiset<std::string> names;
        for (const AnimationEvent& call : state.Events) names.insert(call.Call);
        const auto clip = Load<Clip>("clips/" + (state.Blends.empty() ? state.Clip : state.Blends.front().Clip));
        EXPECT_TRUE(clip && clip->Frames > 0) << state.Name << " has no clip \"" << state.Clip << "\"";
        if (!clip) return names;
        for (const AnimationEvent& call : clip->Events) {
            EXPECT_LE(call.Frame, clip->Frames) << state.Name << ": " << call.Call;
            names.insert(call.Call);
        }
        return names;
    };
    struct Rule {
        std::string Parameter; // beginning of the state's name, or of the parameter that leads to the state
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
    };
    const std::set<std::string> heard = FindFunctionsCallableByName();
    std::vector<int> used(rules.size());
    for (const std::string& name : Controllers()) {
        const auto controller = Load<AnimationController>("AnimationController/" + name);
        ASSERT_TRUE(controller);
        SCOPED_TRACE(name);
        for (const AnimationState& state : controller->States) {
            EXPECT_TRUE(state.Next.empty() || std::ranges::count(controller->States, state.Next, &AnimationState::Name))
                << state.Name << " goes on to " << state.Next << ", which is no state";
            const auto found = calls(state);
            for (const std::string& call : found)
                EXPECT_TRUE(heard.contains(call)) << state.Name << " calls " << call << ": nobody has that action";
            const std::string by = state.Enters.empty() ? state.Name : state.Enters.front().By;
            for (size_t i = 0; i < rules.size(); ++i) {
                if (!by.starts_with(rules[i].Parameter)) continue;
                ++used[i];
                for (const std::string& call : rules[i].Calls)
                    EXPECT_EQ(found.count(call), 1u) << name << ": " << state.Name << " lacks " << call;
            }
        }
    }
    for (size_t i = 0; i < rules.size(); ++i) EXPECT_GT(used[i], 0) << rules[i].Parameter;
}
