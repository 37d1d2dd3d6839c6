#pragma once

class CoinParticlePlacementController : public Behaviour { // coins that fly to the header's counter
public:
    bool isGC = false, isAnimRun = false;
    float animDuration = 0; // seconds, of the flight that is under way
};
