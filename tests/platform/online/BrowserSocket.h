// What a browser gives its pages, for a test: a WebSocket that is read whenever somebody looks at it.
#pragma once
#include "platform/online/WebSocketTransport.h"

std::unique_ptr<Online::WebSocket> OpenBrowserSocket(const std::string& address, std::function<void(std::string_view)> received);

// The wire of a phone.
std::unique_ptr<Online::Transport> MakePhoneTransport(const std::string& address, Online::Credentials who,
                                                      std::shared_ptr<Online::Mailbox> mailbox);
