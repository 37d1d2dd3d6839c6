// Where online play and the players' accounts are, and the one connection to it.
#pragma once

namespace Online {
class ServerLink;

std::string Server(); // its address: --server, else the line in assets/server.txt; "": everything lives on board
std::shared_ptr<ServerLink> SharedLink(); // none before the sign-in
double Pause(); // seconds that a game without a window has to wait, or it would be hours ahead before an answer comes
void SignInAs(const std::string& secret); // the same again changes nothing
} // namespace Online
