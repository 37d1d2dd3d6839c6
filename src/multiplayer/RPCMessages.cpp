#include "multiplayer/RPCMessages.h"

#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"

namespace {
using enum RPCMessageType::From;
using enum RPCMessageType::Phase;
// The device of the user who bats is the room's master and decides what happens to the ball. The other user bowls and sets the
// field.
constexpr RPCMessageType Messages[]{
    {"RPC_SetOpponentPlayerPicForMultiplayer", "siii", Room},
    {"RPC_BattingSelectionNextButtonClicked", "ii", Selection},
    {"RPC_OnBowlerSelectionByUser", "i", Selection},
    {"RPC_SetBowlingTrajectoryPositions", "s", Play},
    {"RPC_UpdateBatsmanSelectedForMultiplayer", "", Selection},
    {"RPC_BatsmanSelected", "ii", Selection},
    {"RPC_StartMultiplayerGame", "", Selection},
    {"RPC_BowlerSelected", "i", Selection},
    {"RPC_TriggerGameStartAnalyticsEvent", "ssi", Selection},
    {"RPC_BatsmanSelected_CSeccondInningEntryState", "ii", Play},
    {"RPC_StartMultiplayerGame_CSeccondInningEntryState", "", Play},
    {"RPC_BowlerSelected_CSeccondInningEntryState", "i", Play},
    {"RPC_BattingSelected_CSeccondInningEntryState", "", Play},
    {"RPC_SetClientRunOutBool", "b", Play, Master},
    {"RPC_ForceDeclareWinnerOnMultiplayerDisconnection", "bs", Play},
    {"RPC_GivingUpCounts", "", Play},
    {"RPC_OnBatsmanReady", "", Play, Master},
    {"RPC_InitiateBowlingDataSetupForMultiplayerMaster", "iiiiffffffffffffbbifffb", Play, Peer},
    {"RPC_InitiateBowlerRunForClient", "b", Play},
    {"RPC_EnableAllSyncTransforms", "", Play, Master},
    {"RPC_CancelBall", "", Play},
    {"RPC_NoBall", "", Play},
    {"RPC_SetBatsmanRunOut", "bbbb", Play, Master},
    {"RPC_EnableCustomFieldingTimer", "", Play},
    {"RPC_SetWaitingForBowlerText", "s", Play},
    {"RPC_SetBallStateForMultiplayer", "iiiiibb", Play, Master},
    {"RPC_StumpsOnTriggerEntered_Striker", "i", Play, Master},
    {"RPC_StumpsOnTriggerEntered_NonStriker", "i", Play, Master},
    {"RPC_SetBatsmanInAlertState", "", Play, Master},
    {"RPC_SetupBatsmanAvatar", "bi", Play},
    {"RPC_RegisterInput", "i", Play, Master},
    {"RPC_AboutToConsecutiveRunOrComplete", "b", Play, Master},
    {"RPC_CheckForConsecutiveOrCompleteRun", "b", Play, Master},
    {"RPC_OnRunCompleteAnimComplete", "b", Play, Master},
    {"RPC_OnCancelAnimComplete", "b", Play, Master},
    {"RPC_OnDiveAnimComplete", "b", Play, Master},
    {"RPC_UpdateMasterFieldSetId", "i", Play, Peer},
    {"RPC_SendFieldingPresetToOtherPlayer", "si", Play},
    {"RPC_BatsmanSelected_CNewBattingSelection", "i", Selection},
    {"RPC_OnConfirmButtonClciked_CNewBattingSelection", "", Selection},
    {"RPC_BatsmanSelected_CNewBattingSelectionPage", "i", Play},
    {"RPC_BowlerSelected_CNewBowlingSelection", "i", Selection},
    {"RPC_BowlerSelected_CNewBowlingSelectionPage", "i", Play},
    {"RPC_HideBowlingSelectionPage_CNewBowlingSelectionPage", "", Play},
    {"RPC_TimerEnded", "", Play, Master},
    {"RPC_OnSkipButtonClicked", "", Play},
    {"RPC_SelectToss", "bb", Toss, Master},
    {"RPC_HideTimer", "b", Toss},
    {"RPC_ShowTimer", "b", Toss, Master},
    {"RPC_OnPlayerSelection", "b", Toss},
    {"RPC_EnableHeadTailButtonsOnMasterSide", "", Toss, Peer},
    {"RPC_MakePlayerUnready", "b", Room},
    {"RPC_MakePlayerReady", "b", Room},
    {"RPC_StartMultiplayerMatch", "", Room, Master},
    {"RPC_SetupPitchStadiumAndMatchId", "iis", Room, Master},
    {"RPC_InitiateBattingInputForMultiplayerClient", "bffffvvvss", Play, Master},
    {"RPC_SetContact", "ibbiiiifb", Play, Master},
    {"RPC_ChangeStateToBallHit", "vvvbffv", Play, Master},
    {"RPC_SetThrowEnd", "i", Play, Master},
    {"RPC_SetLBWParameters", "ivbb", Play, Master},
};

std::optional<RPCMessageType::Phase> CurrentMatchPhase() {
    using enum CGameState_StateEvents;
    const auto game = CGameFSM::S_FSM;
    const auto isIn = [&](std::initializer_list<CGameState_StateEvents> states) {
        return std::ranges::any_of(states, [&](auto state) { return game->IsCurrentState(state); });
    };
    if (!game || !game->CurrentState) return {};
    if (isIn({MULTIPLAYER_MATCH_MAKING_STATE, MULTIPAYER_MATCH_START_STATE})) return Room;
    if (isIn({TOSS_STATE})) return Toss;
    if (isIn({FIRST_INNING_ENTRY_STATE})) return Selection;
    if (isIn({GAMEPLAY_STATE, SECOND_INNING_ENTRY_STATE})) return Play;
    return {};
}
bool HasType(char kind, const RelayValue& value) {
    switch (kind) {
    case 'b': return std::holds_alternative<bool>(value.Value);
    case 'i': return std::holds_alternative<int32_t>(value.Value);
    case 'f': return std::holds_alternative<float>(value.Value);
    case 's': return std::holds_alternative<std::string>(value.Value);
    default: {
        const auto* parts = std::get_if<RelayValues>(&value.Value);
        return parts && parts->size() == 3 &&
               std::ranges::all_of(*parts, [](const RelayValue& part) { return HasType('f', part); });
    }
    }
}
} // namespace

const RPCMessageType* RPCMessageType::Find(std::string_view id) {
    const auto found = std::ranges::find(Messages, id, &RPCMessageType::Id);
    return found == std::end(Messages) ? nullptr : found;
}
bool RPCMessageType::HasValidTypes(const std::vector<RelayValue>& values) const {
    return std::ranges::equal(ArgumentTypeLetters, values, &HasType);
}
bool RPCMessageType::IsAllowedNow(const std::vector<RelayValue>& values) const {
    // One device may already be in the next phase of the match, so messages of the neighbouring phases are accepted, too.
    const auto now = CurrentMatchPhase();
    if (now && std::abs(static_cast<int>(*now) - static_cast<int>(MatchPhaseForMessage)) > 1) return false;
    const bool isFromMaster = !Service<Relay>().IsMaster();
    if (Sender != Anyone && (Sender == Master) != isFromMaster) return false;
    // Each device may only declare its own user ready.
    if (Id == "RPC_MakePlayerReady" || Id == "RPC_MakePlayerUnready") return std::get<bool>(values[0].Value) == isFromMaster;
    // Each device may only declare that its own user has lost.
    if (Id == "RPC_ForceDeclareWinnerOnMultiplayerDisconnection")
        return std::get<bool>(values[0].Value) == CGameSettings::isUserPlayerOfMultiplayer &&
               std::get<std::string>(values[1].Value) != CGameSettings::ServerUnreachableEndReason &&
               // a match that has not begun cannot be lost
               !CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE);
    return true;
}
