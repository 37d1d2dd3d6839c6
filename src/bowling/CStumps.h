// A wicket: three stumps and two bails, with lamps that flash when the wicket is broken.
#pragma once
#include "foundation/CObjectBehaviour.h"

class CAvatarController;
class CHashId;
class Renderer;
enum class CAnimationEnums_StumpsAnimation;
struct AnimationController;

class CStumpsGlow : public CObjectBehaviour {
public:
    enum class eState { NoGlow, Glow };
    std::vector<Ref<Renderer>> m_GlowingMeshRenderer;
    float m_OnInterval = 0.05f, m_OffInterval = 0.02f; // seconds for which the lamps are on and off while they flash
    bool m_GlowStumps = false;
    float m_timeIntervalPassed = 0;
    eState m_State = eState::NoGlow;

    void StartGlowing();
    void StopGlowing();
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;

private:
    void Show(eState state);
};

class CStumps : public CObjectBehaviour {
public:
    using StumpsAnimation = CAnimationEnums_StumpsAnimation;
    Ref<SceneObject> m_PositiveXMarker, m_NegativeXMarker, m_HeightMarker; // mark the left, right and upper edge of the wicket
    Ref<CStumpsGlow> m_GlowController;
    Ref<::Animator> m_Animator;
    Ref<CAvatarController> m_AvatarController;
    std::shared_ptr<const AnimationController> m_StrikerRunTimeAnimController, m_NonStrikerRunTimeAnimController;
    CHashId* m_Hash = nullptr;
    bool m_IsAtStrikerEnd = false;
    std::string m_RPCId; // name of the message that reports a hit at this end to the other device

    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void AssignControllerAndAvatar(bool isStrikerEnd);
    void DetroyAnimationControllers(bool isStrikerEnd);
    void PlayAnimation(StumpsAnimation animation, bool isStrikerEnd);
    // Decides which stumps of the broken wicket fall, and where to. `ball`: a point on the ball's path; `way`: where it flies to.
    // `PlayAnimation` calls this for the match's ball.
    void BreakAsHitBy(Vec3 ball, Vec3 way);
    void RPC_StumpsOnTriggerEntered(int colliderLayer) { CheckIfBowled(colliderLayer); }

protected:
    void OnTriggerEnter(Collider& other) override;
    void OnPose(Animator&) override;

private:
    // Three stumps, then two bails, in the order of `PartNames`. The clips show a wicket whose middle stump is hit by a ball that
    // flies along the z axis.
    struct Part {
        Ref<SceneObject> Object;
        Vec3 Place{0};                // in the intact wicket
        std::optional<size_t> Copies; // the part of the clip that it moves like; empty if it stays where it is
        Quat Turn{1, 0, 0, 0};        // from the direction in the clip to the one in which it really falls
    };
    std::array<Part, 5> Parts;
    bool IsBroken = false;
    void BreakAsHitByMatchBall();
    void CheckIfBowled(int colliderLayer);
};
