#include "data/CGameSettings_CutScenes.h"

#include "data/ResettableVariables.h"
#include "officials/OfficialsEnums.h"
#include "presentation/CAnimationEnums.h"

namespace CGameSettings {
bool CutSceneStateExecuted;
float probabilityofPlayingCutScene;
CutSceneState currentExecutingcutscene;
CAnimationEnums::BatsmanAnimation strikerAnimations;
CAnimationEnums::BowlerAnimation bowlerAnimations;
CAnimationEnums::FielderAnimation fielderAnimations;
CAnimationEnums::WicketKeeperAnimation wicketkeeperAnimations;
Vec3 cameraPositionStartAt, cameraRotationStartAt, cameraPositionEndAt, cameraRotationEndAt;
float cameraStartAtFOV, cameraEndAtFOV, cameraTransitiontime;

// These variables return to their first value after each ball.
PER_BALL_VARIABLE(m_SwitchCameraToUmpire, true);
PER_BALL_VARIABLE(OverCompleteCutsceneEnded);
PER_BALL_VARIABLE(m_SkipCutscenesExecution);

// These variables return to their first value when another match begins.
PER_MATCH_VARIABLE(m_BallnotHitOverEndCheck);
PER_MATCH_VARIABLE(isUmpireInMotion);
PER_MATCH_VARIABLE(PlayCutsceneforDefenseShots);
} // namespace CGameSettings
