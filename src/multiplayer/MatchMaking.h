#pragma once

class MatchMaking : public Behaviour { // finds a room with another player
public:
    void Leave(); // the room, or the search for one
};
