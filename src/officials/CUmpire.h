#pragma once
#include "presentation/CQBPlayer.h"

class CUmpireModuleHandler;
enum class CAnimationEnums_UmpireAnimation;
enum class CUmpireState_StateEvents;

struct Umpire_Constants {
    static constexpr const char *AvatarController = "AvatarController", *Umpire_Generic = "MainCharacters/umpire_01",
                                *AnimationController = "AnimationController/UmpireAnimationController";
    struct Config {
        static constexpr Vec3 Reset_Position{0, 0, -14}; // behind the bowler's stumps
        // `Leg_Umpire_Reset_Position1` is for a left-handed striker, `Leg_Umpire_Reset_Position2` for a right-handed one.
        static constexpr Vec3 Leg_Umpire_Reset_Position1{-15, 0, 8};
        static constexpr Vec3 Leg_Umpire_Reset_Position2{15, 0, 8};
        static constexpr float Delay_BetweenConsecutiveAnimations = 0.1f;
        static constexpr Vec3 Umpire_Move_Position{0, 0, -14};
    };
};

// One of the two umpires. Only the one behind the bowler's stumps gives signals. The animation clip of a signal reports its end
// by one of the AnimEvent functions.
class CUmpire : public CQBPlayer {
public:
    using UmpireAnimation = CAnimationEnums_UmpireAnimation;
    Ref<SceneObject> SkinnedMesh, WalkieTalkie;
    bool isMainUmp = false;
    int m_currentHash = -1; // hash of the animator trigger that was set last
    std::shared_ptr<const AnimationController> m_RunTimeAnimController;
    Ref<CUmpireModuleHandler> m_umpireModuleHandler;
    // If `m_Clothes` is empty, the character wears an umpire's clothes. The character "vip" uses this class with the clothes
    // "commentator".
    std::string m_Head = "head_european_05", m_Clothes;

    void OnStart() override;
    void CreateControllerAndAvatar();
    void PlayAnimation(UmpireAnimation a_anim);

    void AnimEventWideBallAnimationCompleted();
    void AnimEventNoBallAnimationCompleted();
    void AnimEventNoBallWithFreeHitAnimationCompleted() { AnimEventFreeHitAnimationCompleted(); }
    void AnimEventFreeHitAnimationCompleted();
    void AnimEventFourAnimationCompleted();
    void AnimEventSixAnimationCompleted();
    void AnimEventOutAnimationCompleted();
    void AnimEventNotOutAnimationCompleted();
    void AnimEventDeadBallAnimationCompleted();
    void AnimEventByeAnimationCompleted();
    void AnimEventLegByeAnimationCompleted() { AnimEventByeAnimationCompleted(); }
    void AnimEventThirdUmpireAnimationCompleted();
    void AnimEventUmpireWalkieTalkieCompleted();
    void AnimEventUmpireRevokeLastDecisionCompleted();
    void AnimEventShowWalkieTalkie() { ShowWalkieTalkie(true); }
    void AnimEventHideWalkieTalkie() { ShowWalkieTalkie(false); }
    void ShowWalkieTalkie(bool isShown);

protected:
    void Awake() override;

private:
    void NotifySignalEnd(CUmpireState_StateEvents signal);
};
