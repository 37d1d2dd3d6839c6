/*
 * Decides whether a message from the other device may take effect now. Find looks up the id in the
 * table of messages, and IsAllowedNow compares that row with the state of this device: first the
 * phase of the match, then the role of the sender, and for three ids also the values. Phase and
 * role come from this device's own game and relay, not from anything the message says about
 * itself.
 */
#include "multiplayer/RPCMessages.h"

#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "multiplayer/RelayFields.h"
#include "platform/services/Service.h"

namespace {
using enum RPCMessageType::From;
using enum RPCMessageType::Phase;
// The device of the user who bats is the room's master and decides what happens to the ball. The other user bowls and sets the
// field.
constexpr RPCMessageType Messages[]{
    {"RPC_SetOpponentPlayerPicForMultiplayer", Room},
    {"RPC_BattingSelectionNextButtonClicked", Selection, Master},
    {"RPC_OnBowlerSelectionByUser", Selection, Peer},
    {"RPC_SetBowlingTrajectoryPositions", Play},
    {"RPC_UpdateBatsmanSelectedForMultiplayer", Selection},
    {"RPC_BatsmanSelected", Selection},
    {"RPC_StartMultiplayerGame", Selection},
    {"RPC_BowlerSelected", Selection},
    {"RPC_TriggerGameStartAnalyticsEvent", Selection},
    {"RPC_BatsmanSelected_CSeccondInningEntryState", Play},
    {"RPC_StartMultiplayerGame_CSeccondInningEntryState", Play},
    {"RPC_BowlerSelected_CSeccondInningEntryState", Play},
    {"RPC_BattingSelected_CSeccondInningEntryState", Play},
    {"RPC_SetClientRunOutBool", Play, Master},
    {"RPC_ForceDeclareWinnerOnMultiplayerDisconnection", Play},
    {"RPC_GivingUpCounts", Play},
    {"RPC_OnBatsmanReady", Play, Master},
    {"RPC_InitiateBowlingDataSetupForMultiplayerMaster", Play, Peer},
    {"RPC_InitiateBowlerRunForClient", Play, Master},
    {"RPC_EnableAllSyncTransforms", Play, Master},
    {"RPC_CancelBall", Play, Peer},
    {"RPC_NoBall", Play, Peer},
    {"RPC_SetBatsmanRunOut", Play, Master},
    {"RPC_EnableCustomFieldingTimer", Play, Peer},
    {"RPC_SetWaitingForBowlerText", Play, Peer},
    {"RPC_SetBallStateForMultiplayer", Play, Master},
    {"RPC_StumpsOnTriggerEntered_Striker", Play, Master},
    {"RPC_StumpsOnTriggerEntered_NonStriker", Play, Master},
    {"RPC_SetBatsmanInAlertState", Play, Master},
    {"RPC_SetupBatsmanAvatar", Play},
    {"RPC_RegisterInput", Play, Master},
    {"RPC_AboutToConsecutiveRunOrComplete", Play, Master},
    {"RPC_CheckForConsecutiveOrCompleteRun", Play, Master},
    {"RPC_OnRunCompleteAnimComplete", Play, Master},
    {"RPC_OnCancelAnimComplete", Play, Master},
    {"RPC_OnDiveAnimComplete", Play, Master},
    {"RPC_UpdateMasterFieldSetId", Play, Peer},
    {"RPC_SendFieldingPresetToOtherPlayer", Play, Peer},
    {"RPC_BatsmanSelected_CNewBattingSelection", Selection},
    {"RPC_OnConfirmButtonClciked_CNewBattingSelection", Selection},
    {"RPC_BatsmanSelected_CNewBattingSelectionPage", Play, Master},
    {"RPC_BowlerSelected_CNewBowlingSelection", Selection},
    {"RPC_BowlerSelected_CNewBowlingSelectionPage", Play, Peer},
    {"RPC_HideBowlingSelectionPage_CNewBowlingSelectionPage", Play, Peer},
    {"RPC_TimerEnded", Play, Master},
    {"RPC_OnSkipButtonClicked", Play, Master},
    {"RPC_SelectToss", Toss, Master},
    {"RPC_HideTimer", Toss},
    {"RPC_ShowTimer", Toss, Master},
    {"RPC_OnPlayerSelection", Toss},
    {"RPC_EndUndecidedToss", Toss, Master},
    {"RPC_EnableHeadTailButtonsOnMasterSide", Toss, Peer},
    {"RPC_MakePlayerUnready", Room},
    {"RPC_MakePlayerReady", Room},
    {"RPC_StartMultiplayerMatch", Room, Master},
    {"RPC_SetupPitchStadiumAndMatchId", Room, Master},
    {"RPC_InitiateBattingInputForMultiplayerClient", Play, Master},
    {"RPC_SetContact", Play, Master},
    {"RPC_ChangeStateToBallHit", Play, Master},
    {"RPC_SetThrowEnd", Play, Master},
    {"RPC_SetLBWParameters", Play, Master},
};

// Translates the game's current state into a phase. The result is empty without a game, without a
// current state and in states that belong to none of the four phases.
std::optional<RPCMessageType::Phase> CurrentMatchPhase() {
    using enum CGameState_StateEvents;
    const auto game = CGameFSM::S_FSM;
    // Uses the game without checking it, so it must not be called before the null check below.
    const auto isIn = [&](std::initializer_list<CGameState_StateEvents> states) {
        return std::ranges::any_of(states, [&](auto state) { return game->IsCurrentState(state); });
    };
    if (!game || !game->CurrentState) return {};
    if (isIn({MULTIPLAYER_MATCH_MAKING_STATE, MULTIPAYER_MATCH_START_STATE})) return Room;
    if (isIn({TOSS_STATE})) return Toss;
    if (isIn({FIRST_INNING_ENTRY_STATE})) return Selection;
    // The second innings' entry counts as Play, unlike the first one's, which is Selection. So the
    // table lists the messages of the second entry state under Play.
    if (isIn({GAMEPLAY_STATE, SECOND_INNING_ENTRY_STATE})) return Play;
    return {};
}
} // namespace

// Compares whole ids, and returns null for an unknown one. The result points into the constant
// table, so it stays valid and nobody has to free it.
const RPCMessageType* RPCMessageType::Find(std::string_view id) {
    const auto found = std::ranges::find(Messages, id, &RPCMessageType::Id);
    return found == std::end(Messages) ? nullptr : found;
}
bool RPCMessageType::IsAllowedNow(const std::vector<RelayValue>& values) const {
    // One device may already be in the next phase of the match, so messages of the neighbouring phases are accepted, too.
    const auto now = CurrentMatchPhase();
    // The phases count from Room = 0 to Play = 3. During the toss (1), a Selection message (2)
    // differs by 1 and passes, while a Play message (3) differs by 2 and is refused. Without a
    // current phase this check is skipped, but the ones below still apply.
    if (now && std::abs(static_cast<int>(*now) - static_cast<int>(MatchPhaseForMessage)) > 1) return false;
    // The message comes from the other of two devices, so the sender is the master exactly when
    // this device is not.
    const bool isFromMaster = !Service<Relay>().IsMaster();
    // For a Peer row, the comparison with Master is false, so the message passes only if it does
    // not come from the master.
    if (Sender != Anyone && (Sender == Master) != isFromMaster) return false;
    // A user may only speak for himself: declare himself ready, or declare that he has lost.
    bool isPlayerA = false;
    std::string reason;
    // Player A is the master's user here: a master must send true and the other device false. A
    // wrong number or type of values is refused as well.
    if (Id == "RPC_MakePlayerReady" || Id == "RPC_MakePlayerUnready")
        return RelayFields::ReadAll(values, isPlayerA) && isPlayerA == isFromMaster;
    // Here the flag must match the side of this device's own user, not the sender's. The reason
    // for an unreachable server is not accepted from the other device.
    if (Id == "RPC_ForceDeclareWinnerOnMultiplayerDisconnection")
        return RelayFields::ReadAll(values, isPlayerA, reason) && isPlayerA == CGameSettings::isUserPlayerOfMultiplayer &&
               reason != CGameSettings::ServerUnreachableEndReason &&
               // a match that has not begun cannot be lost
               !CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE);
    // For all other ids, the phase and the sender decide alone; their values are not looked at
    // here.
    return true;
}
