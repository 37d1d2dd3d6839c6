// What an animator looks up in a controller, by hash.
#pragma once

struct AnimationController;
struct AnimationState;
struct Clip;

struct StatePlan {
    const AnimationState* State = nullptr;
    int Name = 0, Path = 0, BlendBy = 0; // Path: layer, dot, name
    int Next = -1;
    struct Part {
        std::shared_ptr<const Clip> Clip;
        float At = 0;
    };
    struct Call {
        float Seconds = 0;
        std::string Name;
    };
    const std::vector<Part>& Parts() const; // loaded when the state is first needed
    const std::vector<Call>& Calls() const; // in the order of their time
    float Seconds() const;                  // at the state's own speed 1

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
    int Find(int hash) const; // -1 for an unknown one
    static std::shared_ptr<const ControllerPlan> Of(const std::shared_ptr<const AnimationController>& controller);
};
