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
    void RPC_StumpsOnTriggerEntered(int colliderLayer) { CheckIfBowled(colliderLayer); }

protected:
    void OnTriggerEnter(Collider& other) override;

private:
    void CheckIfBowled(int colliderLayer);
};
