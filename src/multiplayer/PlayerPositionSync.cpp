#include "multiplayer/PlayerPositionSync.h"

#include "batting/CBatsman.h"
#include "batting/CStrikerFSM.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BattingEnums.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/RelayFields.h"
#include "platform/services/Service.h"

namespace {
// In seconds. Positions are not sent more often, because they already take half of a slow connection (64 kbit/s).
constexpr float PositionSendInterval = 0.25f, MaxPositionAge = 0.5f;
// In seconds. The position of a cricketer who has stopped is still sent for this time, so that he also stops on the other device.
constexpr float PositionSendDurationAfterStopping = 1;
constexpr size_t MaxPlayers = 20;

// Both devices compute the same path of the ball to the bat and off the bat. Only the cricketers may drift apart, so their
// positions are corrected from the hit until the ball is returned.
bool IsBallInPlayAfterHit() {
    using enum CBallState_StateEvents;
    const auto ball = CBallFSM::Instance();
    return ball && (ball->IsInState(ThirdProjectile) || ball->IsInState(Throw) || ball->IsInState(FielderInHand) ||
                    ball->IsInState(BallMissCatch));
}
template <class Call> void ForEachPlayer(CGameModuleHandler& hub, Call call) {
    std::set<int> known; // the bowler is also one of the fielders, but must be visited only once
    // Both users may play with the same team, so a batsman and a fielder can have the same id: batsmen get negative ids.
    const auto each = [&](const auto& who, bool bats = false) {
        const auto player = who ? who->QBPlayer() : nullptr;
        const int id = player ? player->m_iID : 0;
        if (id > 0 && known.insert(bats ? -id : id).second) call(bats ? -id : id, who->Object());
    };
    each(hub.GetStriker(), true);
    each(hub.GetNonStriker(), true);
    each(hub.BowlingModuleHandler()->Bowler());
    each(hub.WicketKeeperModuleHandler()->m_WicketKeeperInstance);
    for (const auto& fielder : hub.GetFieldersList()) each(fielder);
}
// While the striker waits for the ball, the user can move him along the crease. So his position is already sent before the shot.
bool IsStrikerWaiting() {
    const auto striker = CStrikerFSM::Instance;
    return striker && striker->m_currentState && striker->m_currentState->m_stateEvent == CBatsmanState_StateEvents::Alert;
}
} // namespace

void PlayerPositionSync::Listen(Ref<Behaviour> owner) {
    Service<Relay>().LatestReceived.Add(owner, [this](const RelayValues& values) { ReceivePositions(values); });
}
void PlayerPositionSync::ReceivePositions(const RelayValues& values) {
    if (values.size() > MaxPlayers) return;
    std::map<int, PlayerTransform> places;
    for (const RelayValue& value : values) {
        const auto* fields = std::get_if<RelayValues>(&value.Value);
        int32_t id = 0;
        PlayerTransform place{};
        if (!fields || !RelayFields::ReadAll(*fields, id, place.Position, place.Yaw)) return;
        places[id] = place;
    }
    PositionsOnMaster = std::move(places);
    HasNewPositionsFromMaster = true;
    SecondsSincePositionsReceived = 0;
}
void PlayerPositionSync::SendPositions(CGameModuleHandler& hub, float seconds) {
    SecondsSincePositionsReceived += seconds;
    SecondsSincePositionsSent += seconds;
    const auto& game = *CGameFSM::S_FSM;
    const bool isInPlay = IsBallInPlayAfterHit();
    if (!game.IsMultiplayerOnlineGame() || !game.IsMultiplayerMasterGame() || (!isInPlay && !IsStrikerWaiting())) return;
    const auto striker = hub.GetStriker();
    RelayValues values;
    // Cricketers who stand still are left out, because they have already stopped at the same position on the other device.
    ForEachPlayer(hub, [&](int id, SceneObject& who) {
        const Vec3 at = who.Position();
        auto& [stood, still] = StandingTimes[id];
        still += seconds;
        if (glm::distance(stood, at) > 0.05f) stood = at, still = 0;
        if (isInPlay ? still < PositionSendDurationAfterStopping : striker && &who == &striker->Object())
            values.push_back({RelayFields::WriteAll(id, at, ToEuler(who.Rotation()).y)});
    });
    if (SecondsSincePositionsSent < PositionSendInterval || values.empty()) return;
    SecondsSincePositionsSent = 0;
    Service<Relay>().SendLatest(std::move(values));
}
std::optional<float> PlayerPositionSync::StrikerXOnMaster(const CBatsman& striker) const {
    const auto player = striker.QBPlayer();
    const auto there = player ? PositionsOnMaster.find(-player->m_iID) : PositionsOnMaster.end();
    return there == PositionsOnMaster.end() || SecondsSincePositionsReceived > MaxPositionAge
               ? std::nullopt
               : std::optional(there->second.Position.x);
}
void PlayerPositionSync::CorrectPositions(CGameModuleHandler& hub, float seconds) {
    const auto& game = *CGameFSM::S_FSM;
    if (SecondsSincePositionsReceived > MaxPositionAge || !game.IsMultiplayerOnlineGame() || game.IsMultiplayerMasterGame() ||
        !IsBallInPlayAfterHit())
        return;
    if (std::exchange(HasNewPositionsFromMaster, false)) {
        RemainingPositionCorrections.clear();
        ForEachPlayer(hub, [this](int id, SceneObject& who) {
            const auto there = PositionsOnMaster.find(id);
            if (there == PositionsOnMaster.end()) return;
            const auto& [at, turn] = there->second;
            const Vec3 way = at - who.Position();
            RemainingPositionCorrections[id] = {{way.x, 0, way.z}, std::remainder(turn - ToEuler(who.Rotation()).y, 360.0f)};
        });
    }
    // The share of the remaining distance that is corrected now. If all of it was corrected at once, the cricketers would jump.
    const float share = 1 - std::exp(-4 * seconds);
    ForEachPlayer(hub, [&](int id, SceneObject& who) {
        const auto away = RemainingPositionCorrections.find(id);
        if (away == RemainingPositionCorrections.end()) return;
        auto& [way, turn] = away->second;
        who.SetPosition(who.Position() + way * share);
        who.SetRotation(FromEuler({0, turn * share, 0}) * who.Rotation());
        way *= 1 - share;
        turn *= 1 - share;
    });
}
