// Exchanges the users' profile pictures in online matches.
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/MPMatchMakingPage.h"
#include "platform/services/Relay.h"

// Pictures come from platform accounts, which do not exist here. So only a changed game sends one, and it could show anything.
void CGameFSM::SetOpponentPlayerPicForMultiplayer(Picture) {
    CRPCManager::Send("RPC_SetOpponentPlayerPicForMultiplayer", RelayTarget::Others, std::string(), 0, 0, 0);
}
void CGameFSM::RPC_SetOpponentPlayerPicForMultiplayer(const std::string&, int, int, int) {
    CGameSettings::SetOpponentPlayerProfilePicTextureForMultiplayer(MPMatchMakingPage::GuestPicture());
}
