// Animation controllers in a compiled form, in which animators find states and parameters quickly by their hash.
#pragma once

struct AnimationController;
struct AnimationState;
struct Clip;

struct StatePlan {
    const AnimationState* State = nullptr;
    int Name = 0, Path = 0, BlendBy = 0; // hashes; `Path` is that of the layer's name, a dot and the state's name
    int Next = -1;
    struct Part {
        std::shared_ptr<const Clip> Clip;
        float At = 0;
    };
    struct Call {
        float Seconds = 0;
        std::string Name;
    };
    const std::vector<Part>& Parts() const; // loads the clips when the state is first needed
    const std::vector<Call>& Calls() const; // the state's events, sorted by time
    float Seconds() const;                  // the state's length at its normal speed

private:
    void Load() const;
    mutable bool IsLoaded = false;
    mutable std::vector<Part> Clips;
    mutable std::vector<Call> Events;
};
struct EntryPlan {
    int By = 0, While = 0, State = 0;
    std::optional<int> Is;
};
struct ControllerPlan {
    std::vector<StatePlan> States;
    std::vector<EntryPlan> Entries;
    int First = -1;
    int Find(int hash) const; // the index of a state, or -1 if no state has this hash
    static std::shared_ptr<const ControllerPlan> Of(const std::shared_ptr<const AnimationController>& controller);
};
