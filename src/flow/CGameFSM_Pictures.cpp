// Exchanges the users' profile pictures in online matches.
#include "data/CGameSettings_Online.h"
#include "data/Compression.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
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
void CGameFSM::RPC_SetOpponentPlayerPicForMultiplayer(const std::string& bytes, int width, int height, int) {
    Picture picture = MPMatchMakingPage::GuestPicture();
    if (!bytes.empty()) {
        const bool isPossible = width > 0 && height > 0 && width <= MaxProfilePictureSideLength &&
                                height <= MaxProfilePictureSideLength &&
                                bytes.size() <= size_t(4 * MaxProfilePictureSideLength * MaxProfilePictureSideLength);
        const std::string pixels = isPossible ? Compressing::Compression::DecompressBytes(bytes) : "";
        if (!isPossible || pixels.size() != static_cast<size_t>(4 * width * height))
            return DebugUtils::Error("The other player's picture cannot be read");
        const auto texture = Texture::FromBytes(width, height, {reinterpret_cast<const uint8_t*>(pixels.data()), pixels.size()});
        picture = std::make_shared<Sprite>(Sprite{texture, {0, 0, static_cast<float>(width), static_cast<float>(height)}});
    }
    CGameSettings::SetOpponentPlayerProfilePicTextureForMultiplayer(picture);
}
