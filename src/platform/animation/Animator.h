// Avatars, hands, banners and cameras that move by clips and are driven by names.
#pragma once
#include "platform/animation/Clips.h"

struct StateBlend {
    std::string Clip;
    float At = 0;
};
struct StateEntry {
    std::string By;
    std::optional<int> Is;
    std::string While;
};
struct AnimationState {
    std::string Name, Clip, BlendBy, Next;
    bool Loop = false, RootMotion = false, Mirrored = false;
    float Speed = 1, Fade = 0.15f;
    float Stride = 0; // metres of a cycle: it goes as fast as its object over the ground, so that feet stay where they are set
    std::vector<StateBlend> Blends;
    std::vector<StateEntry> Enters;
    std::vector<StateCall> Events; // besides those of the clip
};
struct AnimationController {
    std::string Layer = "Base Layer", First, Like;
    bool Mirrored = false;
    std::vector<AnimationState> States;
    void AfterLoad(); // takes over the states of the controller that this one is like
};
struct AnimationName { // made from a text or from its hash
    int Hash = 0;
    AnimationName(int hash) : Hash(hash) {}
    AnimationName(const char* text);
    AnimationName(const std::string& text);
};
// What controllers call a state or parameter of the code: the same, where animation/names.xml gives no other name; 0 for nothing.
int TriggerNamed(const std::string& name);
// Fills a record of hashes by the names of its fields.
void ReadAnimationNames(const struct TypeInfo& type, void* record);

enum class Limb { LeftFoot, RightFoot, LeftHand, RightHand };
class Animator final : public Behaviour {
public:
    std::shared_ptr<const AnimationController> Controller; // where the scene sets one; from code by SetController
    float Speed = 1;
    bool RootMotion = true;

    Animator();
    ~Animator() override;
    void SetController(std::shared_ptr<const AnimationController> controller);
    void SetFloat(AnimationName name, float value);
    void SetInt(AnimationName name, int value);
    void SetBool(AnimationName name, bool value);
    bool Bool(AnimationName name) const;
    void SetTrigger(AnimationName name);
    void ResetTrigger(AnimationName name);
    void ResetTriggers();
    void Play(AnimationName state, float from = 0); // at once
    void FadeTo(AnimationName state);               // from the pose that he is in, unless he is put elsewhere
    void Rebind();
    const AnimationState* State();
    float Progress() const; // 0 to 1
    float Length();         // of the state, in seconds at speed 1
    std::optional<float>
    TimeUntil(const std::string& call); // seconds from now; nothing where the state does not call that any more
    int ClipCount();
    void Reach(Limb limb, Vec3 point); // this and the next three only in OnPose
    void SetReachWeight(Limb limb, float weight);
    void LookAt(Vec3 point);
    void SetLookWeights(float all, float body, float head, float eyes, float clamp);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Implementation;
    std::unique_ptr<Implementation> In;
    bool IsLed = false; // a sequence poses it
    friend class Director;
    friend struct Animators;
};
