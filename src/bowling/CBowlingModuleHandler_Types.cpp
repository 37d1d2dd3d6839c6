// Types of bowlers, and the bowling action for each.
#include "bowling/Bowler_Constants.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "presentation/CAnimationEnums.h"

namespace {
using Type = CBowlingModuleHandler::EBowlerType;
using Action = CBowlingModuleHandler::BowlerAnimation;
// Type::None stands for both a missing bowler and a bowler without a player model, so the type
// tests below need no null checks of their own.
Type TypeOfCurrentBowler(const CBowlingModuleHandler& module) {
    const auto bowler = module.Bowler();
    return bowler && bowler->m_QBPlayer ? bowler->m_QBPlayer->m_PlayerBowlerType : Type::None;
}
} // namespace

// Accepts the family value and both handed values. The two forms are not interchangeable
// elsewhere: the animation lookup by bowling style knows only handed types, while the lookup by
// family and hand takes only the family.
bool CBowlingModuleHandler::IsBowlerLegSpinner(EBowlerType type) {
    return type == Type::LegSpin || type == Type::LegSpin_RH || type == Type::LegSpin_LH;
}
bool CBowlingModuleHandler::IsBowlerOffSpinner(EBowlerType type) {
    return type == Type::OffSpin || type == Type::OffSpin_RH || type == Type::OffSpin_LH;
}
// Medium types belong to a family of their own and give false here, which IsPaceBowler passes on
// because it relies on this test.
bool CBowlingModuleHandler::IsFastBowler(EBowlerType type) {
    return type == Type::Fast || type == Type::Fast_RH || type == Type::Fast_LH;
}
bool CBowlingModuleHandler::IsMediumBowler(EBowlerType type) {
    return type == Type::Medium || type == Type::Medium_RH || type == Type::Medium_LH;
}
bool CBowlingModuleHandler::IsBowlerSpinner() const {
    const Type type = TypeOfCurrentBowler(*this);
    return type != Type::Fast_RH && type != Type::Fast_LH && type != Type::Medium_RH && type != Type::Medium_LH;
}
bool CBowlingModuleHandler::IsPaceBowler() const { return IsFastBowler(TypeOfCurrentBowler(*this)); }
// Goes by the animation data currently selected, not by the type stored with the player, so the
// answer follows CurrentBowlingAnimData. Without such data it is false.
bool CBowlingModuleHandler::IsCurrentBowlerIsFastBowler() const {
    if (!CurrentBowlingAnimData) return false;
    switch (CurrentBowlingAnimData->m_Animation) {
    case Action::FAST_START:
    case Action::Fast_Bowler_Right:
    case Action::Fast_Bowler_Left:
    case Action::MEDIUM_START:
    case Action::Medium_Bowler_Left:
    case Action::Medium_Bowler_Right: return true;
    default: return false;
    }
}

// The type chooses a list of actions, and the style of the current bowler chooses the place in it.
// The caller must pass a handed type: Type::Fast or Type::None has no list and yields
// Action::NONE.
CBowlingModuleHandler::BowlerAnimation CBowlingModuleHandler::ConvertToBowlingAnimationEnum(EBowlerType type) const {
    // Built on the first call and reused afterwards. The position in a list is the numeric value
    // of the style, so inserting an action in the middle shifts the later styles to other actions.
    // No list may be empty, because index 0 is the fallback.
    static const std::map<Type, std::vector<Action>> actions = {
        // ordered by bowling style; a style without an entry uses the first action
        {Type::LegSpin_RH, {Action::Leg_Spin_Bowler_Right, Action::Leg_Spin_Zorv, Action::Leg_Spin_Pekkar}},
        {Type::LegSpin_LH, {Action::Leg_Spin_Bowler_Left}},
        {Type::OffSpin_RH,
         {Action::Off_Spin_Bowler_Right, Action::Off_Spin_Halvek, Action::Off_Spin_Glenvo, Action::Off_Spin_Omerkesh}},
        {Type::OffSpin_LH, {Action::Off_Spin_Bowler_Left, Action::Off_Spin_Halvek_Left, Action::Off_Spin_Glenvo_left}},
        {Type::Fast_RH,
         {Action::Fast_Bowler_Right, Action::Fast_Bowler_Right1, Action::Fast_Bowler_Right2, Action::Fast_Bowler_Brantel,
          Action::Fast_Bowler_Dovik, Action::Fast_Bowler_VodeshMolund, Action::Fast_Bowler_LongRun_Right}},
        {Type::Fast_LH,
         {Action::Fast_Bowler_Left, Action::Fast_Bowler_Left1, Action::Fast_Bowler_Left2, Action::Fast_Bowler_LongRun_Left}},
        {Type::Medium_RH,
         {Action::Medium_Bowler_Right, Action::Medium_Bowler_Right1, Action::Medium_Bowler_Right2, Action::Medium_Bowler_Right3,
          Action::Medium_Bowler_Dunvil}},
        {Type::Medium_LH,
         {Action::Medium_Bowler_Left, Action::Medium_Bowler_Left1, Action::Medium_Bowler_Left2, Action::Medium_Bowler_Left3}},
    };
    const auto found = actions.find(type);
    if (found == actions.end()) return Action::NONE;
    const auto bowler = Bowler();
    const auto style = bowler && bowler->m_QBPlayer ? static_cast<size_t>(bowler->m_QBPlayer->BowlingStyle()) : 0;
    // For example, style 2 picks Fast_Bowler_Right2 for Fast_RH, but LegSpin_LH has one action, so
    // style 2 falls back to Leg_Spin_Bowler_Left.
    return found->second[style < found->second.size() ? style : 0];
}
// Gives the basic action of a family without looking at a bowler or a style. Handed types such as
// Type::Fast_RH end in the default branch, and a hand other than Right counts as left.
CBowlingModuleHandler::BowlerAnimation CBowlingModuleHandler::ConvertToBowlingAnimationEnum(EBowlerType family,
                                                                                            EPlayerHandness hand) {
    const bool isRight = hand == EPlayerHandness::Right;
    switch (family) {
    case Type::LegSpin: return isRight ? Action::Leg_Spin_Bowler_Right : Action::Leg_Spin_Bowler_Left;
    case Type::OffSpin: return isRight ? Action::Off_Spin_Bowler_Right : Action::Off_Spin_Bowler_Left;
    case Type::Fast: return isRight ? Action::Fast_Bowler_Right : Action::Fast_Bowler_Left;
    case Type::Medium: return isRight ? Action::Medium_Bowler_Right : Action::Medium_Bowler_Left;
    default: return Action::NONE;
    }
}
// Returns a copy of the first match, so changing the result leaves m_bowlingAnimationData as it
// is. An action without data gives an empty optional, which the caller has to check.
std::optional<CBowlingAnimData> CBowlingModuleHandler::GetBowlingAnimationData(BowlerAnimation action) const {
    const auto found = std::find_if(m_bowlingAnimationData.begin(), m_bowlingAnimationData.end(),
                                    [&](const auto& data) { return data.m_Animation == action; });
    return found == m_bowlingAnimationData.end() ? std::nullopt : std::optional(*found);
}
// The hand makes no difference to the time. Family values and None give 0, so a caller that
// divides by the result must rule them out first.
float CBowlingModuleHandler::GetBowlerAnimationTime(EBowlerType type) {
    switch (type) {
    case Type::LegSpin_RH:
    case Type::LegSpin_LH: return Bowler_Constants::Config::AnimTime_LegSpin;
    case Type::OffSpin_RH:
    case Type::OffSpin_LH: return Bowler_Constants::Config::AnimTime_OffSpin;
    case Type::Fast_RH:
    case Type::Fast_LH: return Bowler_Constants::Config::AnimTime_Fast;
    case Type::Medium_RH:
    case Type::Medium_LH: return Bowler_Constants::Config::AnimTime_Med;
    default: return 0;
    }
}
