#include "officials/CinematicHandler.h"

void CinematicHandler::PlayCinematics(CinematicScene, std::function<void()>) { NOT_BUILT(); }
void CinematicHandler::StopCinematic(CinematicScene) { NOT_BUILT(); }
void CinematicHandler::ResetCinematics() { NOT_BUILT(); }
