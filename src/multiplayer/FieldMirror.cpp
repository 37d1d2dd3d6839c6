#include "multiplayer/FieldMirror.h"

#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/RelayFields.h"
#include "platform/services/Service.h"

namespace {
constexpr int Ball = -1;
constexpr float Pause = 1 / 30.0f, LongestAge = 0.3f; // seconds
constexpr size_t MostPeople = 20;

// Down the pitch both devices compute the same way; before and after, nothing moves that counts.
bool IsInPlay() {
    using enum CBallState_StateEvents;
    const auto ball = CBallFSM::Instance();
    return ball && (ball->IsIn(ThirdProjectile) || ball->IsIn(Throw) || ball->IsIn(FielderInHand) || ball->IsIn(BallMissCatch));
}
template <class Call> void ForPeople(CGameModuleHandler& hub, Call call) {
    const auto each = [&](const auto& who, bool bats = false) { // both may play with the same side, and so with the same people
        const auto player = who ? who->QBPlayer() : nullptr;
        if (player && player->m_iID > 0) call(bats ? Ball - player->m_iID : player->m_iID, who->Object());
    };
    each(hub.GetStriker(), true);
    each(hub.GetNonStriker(), true);
    each(hub.BowlingModuleHandler()->Bowler());
    each(hub.WicketKeeperModuleHandler()->m_WicketKeeperInstance);
    for (const auto& fielder : hub.GetFieldersList()) each(fielder);
}
} // namespace

void FieldMirror::Listen(Ref<Behaviour> owner) {
    Service<Relay>().Shown.Add(owner, [this](const RelayValues& values) { Take(values); });
}
void FieldMirror::Take(const RelayValues& values) {
    if (values.size() > MostPeople) return;
    std::map<int, Place> places;
    for (const RelayValue& value : values) {
        const auto* fields = std::get_if<RelayValues>(&value.Value);
        int32_t id = 0;
        Place place{};
        if (!fields || !RelayFields::ReadAll(*fields, id, place.At, place.Turn) || !(glm::length(place.At) < 200) || !std::isfinite(place.Turn)) return;
        places[id] = place;
    }
    Shown = std::move(places);
    Age = 0;
}
void FieldMirror::Turn(CGameModuleHandler& hub, float seconds) {
    Age += seconds;
    SinceSent += seconds;
    const auto& game = *CGameFSM::S_FSM;
    const auto ball = hub.BallModuleHandler()->Ball();
    if (!game.IsMultiplayerOnlineGame() || !ball || !IsInPlay()) return;
    if (game.IsMultiplayerMasterGame()) {
        if (SinceSent < Pause) return;
        SinceSent = 0;
        RelayValues values;
        const auto add = [&](int id, SceneObject& who) {
            values.push_back({RelayFields::WriteAll(id, who.Position(), ToEuler(who.Rotation()).y)});
        };
        add(Ball, ball->Object());
        ForPeople(hub, add);
        return Service<Relay>().Show(std::move(values));
    }
    if (Age > LongestAge) return;
    const float share = 1 - std::exp(-8 * seconds); // gently: nobody jumps
    if (const auto there = Shown.find(Ball); there != Shown.end() && !CBallFSM::Instance()->IsIn(CBallState_StateEvents::FielderInHand))
        ball->Object().SetPosition(Lerp(ball->Object().Position(), there->second.At, share));
    ForPeople(hub, [&](int id, SceneObject& who) {
        const auto there = Shown.find(id);
        if (there == Shown.end()) return;
        const Vec3 now = who.Position(), at = there->second.At;
        who.SetPosition({Lerp(now, at, share).x, now.y, Lerp(now, at, share).z});
        who.SetRotation(glm::slerp(who.Rotation(), FromEuler({0, there->second.Turn, 0}), share));
    });
}
