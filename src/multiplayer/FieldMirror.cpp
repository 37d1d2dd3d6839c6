#include "multiplayer/FieldMirror.h"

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
// Seconds. Positions are not sent more often, because a connection of 64 kbit/s carries only twice as much data.
constexpr float Pause = 0.25f, LongestAge = 0.5f;
// A cricketer who has stopped is sent for another second, so that he also comes to a stop on the other device.
constexpr float UntilThere = 1;
constexpr size_t MostPeople = 20;

// Both devices compute the same path of the ball to the bat and off the bat. Only the cricketers may drift apart, so their
// positions are corrected from the hit until the ball is returned.
bool IsInPlay() {
    using enum CBallState_StateEvents;
    const auto ball = CBallFSM::Instance();
    return ball && (ball->IsIn(ThirdProjectile) || ball->IsIn(Throw) || ball->IsIn(FielderInHand) || ball->IsIn(BallMissCatch));
}
template <class Call> void ForPeople(CGameModuleHandler& hub, Call call) {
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
// Before the shot, the batsman may walk along his crease.
bool IsGuarding() {
    const auto striker = CStrikerFSM::Instance;
    return striker && striker->m_currentState && striker->m_currentState->m_stateEvent == CBatsmanState_StateEvents::Alert;
}
} // namespace

void FieldMirror::Listen(Ref<Behaviour> owner) {
    Service<Relay>().LatestReceived.Add(owner, [this](const RelayValues& values) { Take(values); });
}
void FieldMirror::Take(const RelayValues& values) {
    if (values.size() > MostPeople) return;
    std::map<int, Place> places;
    for (const RelayValue& value : values) {
        const auto* fields = std::get_if<RelayValues>(&value.Value);
        int32_t id = 0;
        Place place{};
        if (!fields || !RelayFields::ReadAll(*fields, id, place.At, place.Turn) || !(glm::length(place.At) < 200) ||
            !std::isfinite(place.Turn))
            return;
        places[id] = place;
    }
    Shown = std::move(places);
    IsNew = true;
    Age = 0;
}
void FieldMirror::Turn(CGameModuleHandler& hub, float seconds) {
    Age += seconds;
    SinceSent += seconds;
    const auto& game = *CGameFSM::S_FSM;
    const bool isInPlay = IsInPlay();
    if (!game.IsMultiplayerOnlineGame() || !game.IsMultiplayerMasterGame() || (!isInPlay && !IsGuarding())) return;
    const auto striker = hub.GetStriker();
    RelayValues values;
    // Cricketers who stand still are left out, because they have already stopped at the same position on the other device.
    ForPeople(hub, [&](int id, SceneObject& who) {
        const Vec3 at = who.Position();
        auto& [stood, still] = Stood[id];
        still += seconds;
        if (glm::distance(stood, at) > 0.05f) stood = at, still = 0;
        if (isInPlay ? still < UntilThere : striker && &who == &striker->Object())
            values.push_back({RelayFields::WriteAll(id, at, ToEuler(who.Rotation()).y)});
    });
    if (SinceSent < Pause || values.empty()) return;
    SinceSent = 0;
    Service<Relay>().SendLatest(std::move(values));
}
std::optional<float> FieldMirror::AlongCrease(const CBatsman& striker) const {
    const auto player = striker.QBPlayer();
    const auto there = player ? Shown.find(-player->m_iID) : Shown.end();
    return there == Shown.end() || Age > LongestAge ? std::nullopt : std::optional(there->second.At.x);
}
void FieldMirror::Step(CGameModuleHandler& hub, float seconds) {
    const auto& game = *CGameFSM::S_FSM;
    if (Age > LongestAge || !game.IsMultiplayerOnlineGame() || game.IsMultiplayerMasterGame() || !IsInPlay()) return;
    if (std::exchange(IsNew, false)) {
        Away.clear();
        ForPeople(hub, [this](int id, SceneObject& who) {
            const auto there = Shown.find(id);
            if (there == Shown.end()) return;
            const auto& [at, turn] = there->second;
            const Vec3 way = at - who.Position();
            Away[id] = {{way.x, 0, way.z}, std::remainder(turn - ToEuler(who.Rotation()).y, 360.0f)};
        });
    }
    const float share = 1 - std::exp(-4 * seconds); // only a part of the distance in each step, so that nobody jumps
    ForPeople(hub, [&](int id, SceneObject& who) {
        const auto away = Away.find(id);
        if (away == Away.end()) return;
        auto& [way, turn] = away->second;
        who.SetPosition(who.Position() + way * share);
        who.SetRotation(FromEuler({0, turn * share, 0}) * who.Rotation());
        way *= 1 - share;
        turn *= 1 - share;
    });
}
