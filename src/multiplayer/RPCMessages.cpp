#include "multiplayer/RPCMessages.h"

#include "data/CGameSettings_Online.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"

namespace {
using enum RPCMessage::From;
// The room's master bats, and his device decides what happens to the ball; the other one bowls and sets the field.
constexpr RPCMessage Messages[]{
    {"RPC_SetOpponentPlayerPicForMultiplayer", "siii"},
    {"RPC_BattingSelectionNextButtonClicked", "ii"},
    {"RPC_OnBowlerSelectionByUser", "i"},
    {"RPC_SetBowlingTrajectoryPositions", "s"},
    {"RPC_UpdateBatsmanSelectedForMultiplayer", ""},
    {"RPC_BatsmanSelected", "ii"},
    {"RPC_StartMultiplayerGame", ""},
    {"RPC_BowlerSelected", "i"},
    {"RPC_TriggerGameStartAnalyticsEvent", "ssi"},
    {"RPC_BatsmanSelected_CSeccondInningEntryState", "ii"},
    {"RPC_StartMultiplayerGame_CSeccondInningEntryState", ""},
    {"RPC_BowlerSelected_CSeccondInningEntryState", "i"},
    {"RPC_BattingSelected_CSeccondInningEntryState", ""},
    {"RPC_SetClientRunOutBool", "b", Master},
    {"RPC_ForceDeclareWinnerOnMultiplayerDisconnection", "bs"},
    {"RPC_GivingUpCounts", ""},
    {"RPC_OnBatsmanReady", "", Master},
    {"RPC_InitiateBowlingDataSetupForMultiplayerMaster", "iiiiffffffffffffbbifffb", Peer},
    {"RPC_InitiateBowlerRunForClient", "b"},
    {"RPC_EnableAllSyncTransforms", "", Master},
    {"RPC_CancelBall", ""},
    {"RPC_NoBall", ""},
    {"RPC_SetBatsmanRunOut", "bbbb", Master},
    {"RPC_EnableCustomFieldingTimer", ""},
    {"RPC_SetWaitingForBowlerText", "s"},
    {"RPC_SetBallStateForMultiplayer", "iiiiibb", Master},
    {"RPC_StumpsOnTriggerEntered_Striker", "i", Master},
    {"RPC_StumpsOnTriggerEntered_NonStriker", "i", Master},
    {"RPC_SetBatsmanInAlertState", "", Master},
    {"RPC_SetupBatsmanAvatar", "bi"},
    {"RPC_RegisterInput", "i", Master},
    {"RPC_AboutToConsecutiveRunOrComplete", "b", Master},
    {"RPC_CheckForConsecutiveOrCompleteRun", "b", Master},
    {"RPC_OnRunCompleteAnimComplete", "b", Master},
    {"RPC_OnCancelAnimComplete", "b", Master},
    {"RPC_OnDiveAnimComplete", "b", Master},
    {"RPC_UpdateMasterFieldSetId", "i", Peer},
    {"RPC_SendFieldingPresetToOtherPlayer", "si"},
    {"RPC_BatsmanSelected_CNewBattingSelection", "i"},
    {"RPC_OnConfirmButtonClciked_CNewBattingSelection", ""},
    {"RPC_BatsmanSelected_CNewBattingSelectionPage", "i"},
    {"RPC_BowlerSelected_CNewBowlingSelection", "i"},
    {"RPC_BowlerSelected_CNewBowlingSelectionPage", "i"},
    {"RPC_HideBowlingSelectionPage_CNewBowlingSelectionPage", ""},
    {"RPC_TimerEnded", "", Master},
    {"RPC_OnSkipButtonClicked", ""},
    {"RPC_SelectToss", "bb", Master},
    {"RPC_HideTimer", "b"},
    {"RPC_ShowTimer", "b", Master},
    {"RPC_OnPlayerSelection", "b"},
    {"RPC_EnableHeadTailButtonsOnMasterSide", "", Peer},
    {"RPC_MakePlayerUnready", "b"},
    {"RPC_MakePlayerReady", "b"},
    {"RPC_StartMultiplayerMatch", "", Master},
    {"RPC_SetupPitchStadiumAndMatchId", "iis", Master},
    {"RPC_InitiateBattingInputForMultiplayerClient", "bffffvvvss", Master},
    {"RPC_SetContact", "ibbiiiifb", Master},
    {"RPC_ChangeStateToBallHit", "vvvbffv", Master},
    {"RPC_SetLBWParameters", "ivbb", Master},
};

bool IsA(char kind, const RelayValue& value) {
    switch (kind) {
    case 'b': return std::holds_alternative<bool>(value.Value);
    case 'i': return std::holds_alternative<int32_t>(value.Value);
    case 'f': return std::holds_alternative<float>(value.Value);
    case 's': return std::holds_alternative<std::string>(value.Value);
    default: {
        const auto* parts = std::get_if<RelayValues>(&value.Value);
        return parts && parts->size() == 3 && std::ranges::all_of(*parts, [](const RelayValue& part) { return IsA('f', part); });
    }
    }
}
} // namespace

const RPCMessage* RPCMessage::Find(std::string_view id) {
    const auto found = std::ranges::find(Messages, id, &RPCMessage::Id);
    return found == std::end(Messages) ? nullptr : found;
}
bool RPCMessage::Fits(const std::vector<RelayValue>& values) const {
    return std::ranges::equal(Values, values, &IsA);
}
bool RPCMessage::MayCome(const std::vector<RelayValue>& values) const {
    const bool isFromMaster = !Service<Relay>().IsMaster();
    if (Sender != Anyone && (Sender == Master) != isFromMaster) return false;
    if (Id == "RPC_MakePlayerReady" || Id == "RPC_MakePlayerUnready") // each speaks for himself
        return std::get<bool>(values[0].Value) == isFromMaster;
    if (Id == "RPC_ForceDeclareWinnerOnMultiplayerDisconnection") // one may only give up
        return std::get<bool>(values[0].Value) == CGameSettings::isUserPlayerOfMultiplayer;
    return true;
}
