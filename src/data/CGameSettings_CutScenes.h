// Cut-scenes between two balls and the movement of their camera
#pragma once

enum class CAnimationEnums_BatsmanAnimation;
enum class CAnimationEnums_BowlerAnimation;
enum class CAnimationEnums_FielderAnimation;
enum class CAnimationEnums_WicketKeeperAnimation;
enum class CutSceneState;

namespace CGameSettings {
extern bool isUmpireInMotion, m_SwitchCameraToUmpire, CutSceneStateExecuted, PlayCutsceneforDefenseShots;
extern bool OverCompleteCutsceneEnded, m_SkipCutscenesExecution, m_BallnotHitOverEndCheck;
extern float probabilityofPlayingCutScene;
extern CutSceneState currentExecutingcutscene;
extern CAnimationEnums_BatsmanAnimation strikerAnimations;
extern CAnimationEnums_BowlerAnimation bowlerAnimations;
extern CAnimationEnums_FielderAnimation fielderAnimations;
extern CAnimationEnums_WicketKeeperAnimation wicketkeeperAnimations;
extern Vec3 cameraPositionStartAt, cameraRotationStartAt, cameraPositionEndAt, cameraRotationEndAt;
extern float cameraStartAtFOV, cameraEndAtFOV, cameraTransitiontime;
} // namespace CGameSettings
