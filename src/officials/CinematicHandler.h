#pragma once
#include "officials/OfficialsEnums.h"

class CinematicHandler : public Behaviour { // plays the scenes that are told with the camera, one at a time
public:
    void PlayCinematics(CinematicScene scene, std::function<void()> stopped);
    void StopCinematic(CinematicScene scene); // NONE: whichever runs
    void ResetCinematics();
};
