// Functions and variables that only the source files of platform/core share.
#pragma once
#include "platform/core/Engine.h"

struct EngineInternals {
    static uint64_t Frame;
    static void ResumeWaits(ResumePoint moment);
    static void RunNextFrameCalls();
    static void DestroyTasksAndWaits();
    static void EndRoutine(const std::shared_ptr<RoutineState>& root);
    static void RemoveRoutine(Behaviour& owner, const std::shared_ptr<RoutineState>& root);
    // Objects may be named after cricketers, to whom users give names of their own. These must not get into the log, which is
    // sent to a server. So it only has names from the game's files and code: `NameForLog` remembers and returns such a name.
    static std::string NameForLog(std::string name);
    static std::string PathForLog(const SceneObject& object); // begins with the page; has "*" in place of all other names

    static void StepTweens(float game, float real);
    static void ClearTweens();
    static void RunTimedCalls();
    static float TimeScaleForFrame(float real); // returns game seconds per real second; `real`: length of the frame
    static void AdvanceClocks(float game, float real);
    static void SetTimeDeltasToFixedStep(float realSinceLast);
    static void SetTimeDeltasToFrame();
    static void RecordSceneLoad();
};
