// Who decides for a side of an offline match: the player, or the computer.
#pragma once

namespace WhoDecides {
extern bool IsComputerAlone; // it leads both sides: so whole matches are played to measure the game
extern bool AreSidesEqual;   // the user's batsmen are no stronger than the computer's: so its matches with itself are fair
bool ComputerBats();         // for the side that is in
bool ComputerBowls();        // for the side in the field
} // namespace WhoDecides
