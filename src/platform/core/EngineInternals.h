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

    static void StepTweens(float game, float real);
    static void ClearTweens();
    static void RunTimedCalls();
    static float TimeScaleForFrame(float real); // returns game seconds per real second; `real`: length of the frame
    static void AdvanceClocks(float game, float real);
    static void SetTimeDeltasToFixedStep(float realSinceLast);
    static void SetTimeDeltasToFrame();
    static void RecordSceneLoad();
};
