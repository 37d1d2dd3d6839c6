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
constexpr float Pause = 0.25f, LongestAge = 0.5f; // seconds; a line of 64 kbit/s carries no more than twice as much
constexpr float UntilThere = 1;                   // and so long it takes until he has come to a stop on the other device, too
constexpr size_t MostPeople = 20;

// Down the pitch both devices compute the same way, and off the bat, too: only people may go apart.
bool IsInPlay() {
    using enum CBallState_StateEvents;
    const auto ball = CBallFSM::Instance();
    return ball && (ball->IsIn(ThirdProjectile) || ball->IsIn(Throw) || ball->IsIn(FielderInHand) || ball->IsIn(BallMissCatch));
}
template <class Call> void ForPeople(CGameModuleHandler& hub, Call call) {
    std::set<int> known;                                        // the bowler is a fielder, too
    const auto each = [&](const auto& who, bool bats = false) { // both may play with the same side, and so with the same people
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
// The batsman may walk along his crease until he strikes.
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
    ForPeople(hub, [&](int id, SceneObject& who) { // but not those who stand still: they stand there on the other device, too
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
    const float share = 1 - std::exp(-4 * seconds); // gently: nobody jumps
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
