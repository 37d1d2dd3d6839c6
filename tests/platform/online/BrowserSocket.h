// Does for tests what a browser does for a web page: connects to the server with a WebSocket. It reads only when `CurrentState`
// is called.
#pragma once
#include "platform/online/WebSocketTransport.h"

std::unique_ptr<Online::WebSocket> OpenSimulatedBrowserSocket(const std::string& address,
                                                              std::function<void(std::string_view)> received);

// A connection to the message servers like that of a game in a phone's browser.
std::unique_ptr<Online::Transport> MakeSimulatedBrowserTransport(const std::string& address, Online::Credentials who,
                                                                 std::shared_ptr<Online::ReceivedPacketQueue> mailbox);
