// Functions and variables that only the source files of platform/core share.
#pragma once
#include "platform/core/Engine.h"

struct EngineState {
    static uint64_t Frame;
    static void ResumeWaits(Moment moment);
    static void MakeNextFrameCalls();
    static void ClearWaits();
    static void EndRoutine(const std::shared_ptr<RoutineRoot>& root);
    static void Forget(Behaviour& owner, const std::shared_ptr<RoutineRoot>& root);
    static std::string NameOf(const Behaviour& component);

    static void StepTweens(float game, float real);
    static void ClearTweens();
    static void MakeTimedCalls();
    static float SpeedOfTime(float real); // game seconds per real second in the next frame
    static void StepTime(float game, float real);
    static void BeginFixedStep(float realSinceLast);
    static void EndFixedStep();
    static void NoteSceneLoad();
};
