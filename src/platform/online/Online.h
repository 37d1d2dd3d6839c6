// The address of the game's server, and the one connection that accounts and online matches share.
#pragma once

namespace Online {
class ServerLink;

// The address from `--server`, or else from assets/server.txt. If it is empty, accounts are stored on this device and there are
// no online matches.
std::string ServerAddress();
std::shared_ptr<ServerLink> SharedLink(); // null before the player signs in
// How many seconds a game without a window must sleep before its next frame. Otherwise it would run faster than real time, and
// other devices would seem to answer too late.
double SecondsToSleep();
// Call this before `main` returns. OpenSSL cleans up at the end of the program, and a thread that still uses it would crash.
void Disconnect();
// Connects with the identity that belongs to this secret. Does nothing if that connection exists already.
void ConnectToServerWithSecret(const std::string& secret);
} // namespace Online
