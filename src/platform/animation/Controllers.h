// Animation controllers in a compiled form, in which animators find states and parameters quickly by their hash.
#pragma once

struct AnimationController;
struct AnimationState;
struct Clip;

struct CompiledAnimationState {
    const AnimationState* State = nullptr;
    int Name = 0, Path = 0, BlendParameter = 0; // hashes; `Path`: hash of the full name, such as "Base Layer.Start"
    int NextStateIndex = -1;
    struct BlendedClip {
        std::shared_ptr<const Clip> Clip;
        float ParameterValueAtFullWeight = 0; // at this value of the state's blend parameter, only this clip plays
    };
    struct TimedAnimationEvent {
        float Seconds = 0;
        std::string Name;
    };
    const std::vector<BlendedClip>& BlendedClips() const;  // loads the clips when the state is first needed
    const std::vector<TimedAnimationEvent>& Calls() const; // the state's events, sorted by time
    float Seconds() const;                                 // the state's length at its normal speed

private:
    void Load() const;
    mutable bool IsLoaded = false;
    mutable std::vector<BlendedClip> Clips;
    mutable std::vector<TimedAnimationEvent> Events;
};
struct StateTransitionRule {
    int Trigger = 0, Condition = 0, State = 0;
    std::optional<int> RequiredAnimatorParameterValue;
};
struct CompiledAnimationController {
    std::vector<CompiledAnimationState> States;
    std::vector<StateTransitionRule> Transitions;
    int FirstState = -1;
    int Find(int hash) const; // the index of a state, or -1 if no state has this hash
    static std::shared_ptr<const CompiledAnimationController>
    Compile(const std::shared_ptr<const AnimationController>& controller);
};
