// Plays animation clips on characters, banners, cameras and elements of pages. The game chooses states and sets parameters by
// name.
#pragma once
#include "platform/animation/Clips.h"

struct BlendClip {
    std::string Clip;
    float At = 0;
};
struct StateEntryCondition {
    std::string By;
    std::optional<int> Is;
    std::string While;
};
struct AnimationState {
    std::string Name, Clip, BlendBy, Next;
    bool Loop = false, RootMotion = false, Mirrored = false;
    float Speed = 1, Fade = 0.15f;
    // Metres that one cycle of the clip covers. If this is set, the clip plays as fast as the object moves over the ground, so
    // that its feet do not slide.
    float Stride = 0;
    std::vector<BlendClip> Blends;
    std::vector<StateEntryCondition> Enters;
    std::vector<AnimationEvent> Events; // events of this state, besides those of its clip
};
struct AnimationController {
    std::string Layer = "Base Layer", First, Like;
    bool Mirrored = false;
    std::vector<AnimationState> States;
    void AfterLoad(); // copies the states of the controller that `Like` names, mirrored if `Mirrored` is set
};
struct AnimationName { // the name of a state or parameter, stored as its hash
    int Hash = 0;
    AnimationName(int hash) : Hash(hash) {}
    AnimationName(const char* text);
    AnimationName(const std::string& text);
};
// The hash of a state or parameter in the controllers. `name` is its name in the code. animation/names.xml lists the names that
// are different in the controllers, and those that no controller has. For the latter, returns 0.
int AnimationHashOf(const std::string& name);
// Sets each field of a record to the hash of the field's own name, translated as in `AnimationHashOf`.
void SetFieldsToNameHashes(const struct TypeInfo& type, void* record);

enum class Limb { LeftFoot, RightFoot, LeftHand, RightHand };
class Animator final : public Behaviour {
public:
    std::shared_ptr<const AnimationController> Controller; // set by scene files; code must call `SetController` instead
    float Speed = 1;
    bool RootMotion = true;

    Animator();
    ~Animator() override;
    void SetController(std::shared_ptr<const AnimationController> controller);
    void SetFloat(AnimationName name, float value);
    void SetInt(AnimationName name, int value);
    void SetBool(AnimationName name, bool value);
    bool GetBool(AnimationName name) const;
    void SetTrigger(AnimationName name);
    void ResetTrigger(AnimationName name);
    void ResetTriggers();
    void Play(AnimationName state, float from = 0); // switches without a fade; `from`: start position, 0 to 1
    void FadeTo(AnimationName state);               // fades from the current pose, unless the object was moved by over a metre
    void Rebind();
    const AnimationState* State();
    float Progress() const; // position within the current state, 0 to 1
    float Length();         // length of the current state, in seconds, if `Speed` is 1
    // seconds until the current state calls this event; empty if it will not, or has done so already
    std::optional<float> TimeUntilEvent(const std::string& call);
    int BlendedClipCount(); // 2 while the current state blends two clips
    // Targets for hands, feet and eyes. They must be set in `OnPose`, in each frame anew.
    void SetLimbTarget(Limb limb, Vec3 point);
    void SetLimbWeight(Limb limb, float weight);
    void LookAt(Vec3 point);
    void SetLookWeights(float all, float body, float head, float eyes, float clamp);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Implementation;
    std::unique_ptr<Implementation> Impl;
    bool IsPosedByDirector = false; // a `Director` poses the object, so the animator's own state stands still
    friend class Director;
    friend struct AnimatorUpdater;
};
