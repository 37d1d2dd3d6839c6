// Exchanges the users' profile pictures in online matches.
#include "data/CGameSettings_Online.h"
#include "data/Compression.h"
#include "flow/CGameFSM.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/MPMatchMakingPage.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Relay.h"

constexpr int MaxProfilePictureSideLength = 256; // highest width and height of a profile picture, in pixels

void CGameFSM::SetOpponentPlayerPicForMultiplayer(Picture picture) {
    std::string bytes;
    int width = 0, height = 0;
    const bool isOwn = picture && picture->Picture && picture != MPMatchMakingPage::GuestPicture();
    if (isOwn && picture->Picture->Width <= MaxProfilePictureSideLength &&
        picture->Picture->Height <= MaxProfilePictureSideLength) {
        const auto& pixels = picture->Picture->Pixels();
        width = picture->Picture->Width;
        height = picture->Picture->Height;
        bytes = Compressing::Compression::CompressBytes({reinterpret_cast<const char*>(pixels.data()), pixels.size()});
    }
    CRPCManager::Send("RPC_SetOpponentPlayerPicForMultiplayer", RelayTarget::Others, bytes, width, height, 0);
}
// Pictures come from platform accounts, which do not exist here. So only a changed game sends one, and it could show anything.
void CGameFSM::RPC_SetOpponentPlayerPicForMultiplayer(const std::string&, int, int, int) {
    CGameSettings::SetOpponentPlayerProfilePicTextureForMultiplayer(MPMatchMakingPage::GuestPicture());
}
