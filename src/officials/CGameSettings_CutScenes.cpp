#include "data/CGameSettings_CutScenes.h"

#include "data/Facts.h"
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
BALL_FACT(m_SwitchCameraToUmpire, true);
BALL_FACT(OverCompleteCutsceneEnded);
BALL_FACT(m_SkipCutscenesExecution);

// These variables return to their first value when another match begins.
MATCH_FACT(m_BallnotHitOverEndCheck);
MATCH_FACT(isUmpireInMotion);
MATCH_FACT(PlayCutsceneforDefenseShots);
} // namespace CGameSettings
