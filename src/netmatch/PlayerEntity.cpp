/*
 * Carries a player's state changes and animations to both devices: they go out as network calls by
 * name, and the handlers bound in Awake apply them to the player. The binding therefore has to
 * come before the first state is entered. The player's record is looked up when the network object
 * is initialised, and it decides his clothes and the hand with which later animations are played.
 */
#include "netmatch/PlayerEntity.h"

#include "foundation/DebugUtils.h"
#include "multiplayer/SkinPainter.h"
#include "netmatch/CustomProperties.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/PlayerAvatar.h"
#include "netmatch/PlayerStates.h"
#include "netmatch/ProjectInstaller.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "presentation/figure/Kits.h"

namespace tAvmo::CricketGame::Entities {
DESCRIBE(PlayerEntity, m_Bats)

void PlayerEntity::Awake() {
    NetworkObjects::Instance->BindMethod("ChangePlayerType", &PlayerEntity::ChangePlayerType);
    NetworkObjects::Instance->BindMethod("RPC_ReplicateAnimation", &PlayerEntity::RPC_ReplicateAnimation);
    Object().Get<NetworkObject>()->Initialised.Add(this, [this] { InitializePlayer(); });
}
void PlayerEntity::OnDestroy() {
    // The member is emptied first, so the state is left only once, while `last` keeps it alive
    // during `OnExit`. The striker's alert state relies on this call to remove its signal handler.
    if (const auto last = std::exchange(CurrentState, nullptr)) last->OnExit();
}

void PlayerEntity::InitializePlayer() {
    const Data::Teams& teams = *ProjectInstaller::Get().Teams;
    const auto who = teams.GetPlayer(static_cast<uint32_t>(Object().Get<NetworkObject>()->PlayerId));
    PlayerData = who.Player;
    PlayerAttributes = who.Attributes;
    // Batsmen need no comparison of kits, so they are finished here.
    if (m_Bats) return Object().Get<SkinPainter>()->ChangeSkin(PlayerData);
    Data::PlayerAndAttributes keeper;
    teams.GetBowlingLineupAndKeeper(PlayerData.TeamID, keeper);
    const auto teamOf = [](const std::string& player) {
        return player.empty() ? 0 : PlayerProperties::GetOrCreate(player).TeamId();
    };
    // An id is 0 while the player behind it is unknown. If team 3 fields against team 5, one
    // device has mine=3 and theirs=5, the other the reverse, and both find that 5 is batting. If
    // the result is 0, the fielders keep their own side's kit.
    const uint32_t mine = teamOf(Service<Relay>().MyPlayerId()), theirs = teamOf(RemoteCalls::OpponentId());
    // The batting team's id: the kits of the fielders must not look like that team's kit.
    const uint32_t batting = mine == PlayerData.TeamID ? theirs : mine;
    const std::string side = teams.GetTeam(PlayerData.TeamID).AssetExtension;
    Object().Get<PlayerAvatar>()->Dress(PlayerData,
                                        batting ? ChooseKitAgainst(side, teams.GetTeam(batting).AssetExtension) : side,
                                        keeper.Player.ID == PlayerData.ID ? "Keeper" : "Fielder");
}

void PlayerEntity::ChangeStateTo(std::shared_ptr<States::PlayerEntityState> state, const char* name, Data::PlayerType type) {
    DebugUtils::Log("PlayerEntity state will change from=" + CurrentStateName + " to=" + name);
    // The old state is left before the new one is entered, but the new one's constructor has
    // already run. Positions read there are those from before `OnExit`.
    if (CurrentState) CurrentState->OnExit();
    CurrentState = std::move(state);
    CurrentStateName = name;
    CurrentState->OnEnter();
    Object().Get<NetworkObject>()->Call("ChangePlayerType", type);
    Object().Name = "player [" + CurrentStateName + "]";
}

void PlayerEntity::OnTick(float dt) {
    // this copy keeps the state alive if its `OnTick` changes `CurrentState`
    if (const auto state = CurrentState) state->OnTick(dt);
}
void PlayerEntity::ResetTransform(Vec3 position, Vec3 direction) {
    // Without this mark, the other device would show the player gliding to his new place.
    Object().Get<NetworkObject>()->MarkTeleport();
    Object().SetPosition(position);
    Face(direction);
}
void PlayerEntity::Face(Vec3 direction) {
    // Only the heading counts, so a target above the ground does not tilt the player. A direction
    // shorter than about 1 mm has no usable heading and leaves him as he was.
    direction.y = 0;
    if (glm::dot(direction, direction) > 1e-6f) Object().SetRotation(LookRotation(direction));
}
Vec3 PlayerEntity::BallAttachPosition() const { return Object().Get<PlayerAvatar>()->HandPosition(); }

void PlayerEntity::ChangePlayerType(Data::PlayerType type) {
    // The type arrives through a network call, so a number beyond the last enumerator is ignored.
    if (type <= Data::PlayerType::WicketKeeper) PlayerData.PlayerType = type;
}
void PlayerEntity::ShouldShowAnimation(const std::string& move, float meetsIn) {
    Object().Get<NetworkObject>()->Call("RPC_ReplicateAnimation", move, meetsIn);
}
void PlayerEntity::RPC_ReplicateAnimation(const std::string& move, float meetsIn) {
    // Positions are shown with a delay, and the animation waits equally long to stay in step with
    // them. The player may be destroyed meanwhile, which empties `self`.
    NetworkObjects::Instance->CallAfterInterpolationDelay([self = Ref(this), move, meetsIn] {
        if (!self) return;
        const auto hand = self->m_Bats ? self->PlayerData.BattingHand : self->PlayerData.BowlingHand;
        self->Object().Get<PlayerAvatar>()->Play(move, hand == Data::PlayerHand::Left, meetsIn);
    });
}
} // namespace tAvmo::CricketGame::Entities
