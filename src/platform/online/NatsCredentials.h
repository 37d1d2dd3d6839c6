// Lets the NATS library sign in to a message server with the credentials of a device or a worker.
#pragma once
#include <nats/nats.h>

#include "platform/online/Identity.h"

namespace Online {
// `who` must outlive the connection, because the library asks for the credentials again whenever it reconnects.
inline void SetCredentials(const Credentials& who, natsOptions* options) {
    const auto self = const_cast<Credentials*>(&who);
    natsOptions_SetUserCredentialsCallbacks(
        options,
        [](char** token, char**, void* self) {
            *token = strdup(static_cast<const Credentials*>(self)->Token().c_str());
            return NATS_OK;
        },
        self,
        [](char**, unsigned char** signature, int* size, const char* nonce, void* self) {
            const std::string written = static_cast<const Credentials*>(self)->User.Sign(nonce);
            // libnats before 3.8 loses a signature that begins with a zero byte. The next attempt signs another text.
            if (written[0] == 0) return NATS_ERR;
            *signature = static_cast<unsigned char*>(malloc(written.size()));
            memcpy(*signature, written.data(), written.size());
            *size = static_cast<int>(written.size());
            return NATS_OK;
        },
        self);
}
} // namespace Online
