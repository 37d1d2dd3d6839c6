// Where online play and the players' accounts are, and the one connection to it.
#pragma once

namespace Online {
class ServerLink;

std::string Server(); // its address: --server, else the line in assets/server.txt; "": everything lives on board
std::shared_ptr<ServerLink> SharedLink(); // null before the sign-in
double Pause(); // seconds to sleep: a game without a window runs faster than real time, the network does not
void SignInAs(const std::string& secret); // the same again changes nothing
} // namespace Online
