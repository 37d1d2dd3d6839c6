#pragma once
#include "fielding/WicketKeeperRecords.h"
#include "match/CBaseModuleHandler.h"

class CWicketKeeper;
class CWicketKeeperFSM;
enum class CWicketKeeperState_EStateEvents;
struct CMatchDataVO;

class CWicketKeeperModuleHandler : public CBaseModuleHandler {
public:
    using EStateEvents = CWicketKeeperState_EStateEvents;
    using WicketKeeperAnimation = CAnimationEnums_WicketKeeperAnimation;

    Ref<CWicketKeeperFSM> WicketKeeperFSM;
    Ref<SceneObject> m_WicketKeeperrHolder;
    Ref<CWicketKeeper> m_WicketKeeperInstance; // the character on the field
    Ref<CWicketKeeper> WicketKeeper() const { return m_WicketKeeperInstance; }
    int m_OriginalWicketkeeperID = -1;
    float m_ThrowTimeToReachWicketKeeper = 0; // flight time of the last throw in seconds
    // For the current delivery: the catching clip, the position to slide to, and the grid cell where the ball arrives
    CWicketKeeperAnimationData m_CatchAnimation;
    Vec3 m_vPositionToMove{0};
    std::string m_Grid;
    Vec3 a_BallPos{0}; // where the ball will be when it reaches the wicketkeeper
    float m_RightMax = 0, m_LeftMax = 0;
    bool m_bWicketKeeperFielding = false; // the wicketkeeper runs after the hit ball, as one of the fielders
    std::string itemXMLFile;
    std::vector<CWicketKeeperAnimationData> m_LstOfAnimations;

    // Defined in CWicketKeeperModuleHandler.cpp: setup, and throws to the wicketkeeper
    void Initialize() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override;
    void DestroyAvatar() override;
    void ApplyShadowBasedOnTheStadiumMode();
    void LoadAnimationsData();
    void ChangeStateTo(EStateEvents a_event); // does nothing while the wicketkeeper runs after a hit ball
    Vec3 ConvertToWorldCooardinates(Vec3 local) const;
    Vec3 GetWicketKeeperThrowCatchPosition() const;
    void SetBallThrowTime(float seconds); // seconds until the throw reaches the wicketkeeper
    void OnWicketKeeperWaitForThrowState();

    // Defined in CWicketKeeperModuleHandler_Take.cpp: how the wicketkeeper takes a delivery
    void CalculateWicketkeeperGrid(Vec3 ball); // `ball`: the ball's position when it reaches the wicketkeeper
    void InitiateWicketkeeping();              // called as soon as the ball has left the bowler's hand
    void SetAnimationForWicketkeeper();
    void SetWicketKeeperToMove();
    void SetCatchMissedBallLogic();
    void CancelMissedBallCollection();
    void CancelMovement(); // stops the wicketkeeper, who may still move to where the last ball would have arrived
    void PlayCatchAnimation();

    // Obsolete: the game no longer calls this function. It is only kept for compatibility.
    bool IsOriginalKeeperKeeping() const;

private:
    void SetUpKeeper(std::shared_ptr<CMatchDataVO> side, bool isUsers);
    void DestroyWicketkeeper();
    const CWicketKeeperAnimationData* ClipData(WicketKeeperAnimation animation) const;
    const CWicketKeeperAnimationData* RunOutCatchClip() const;
    void InvokeCatchAnimationTrigger();
    float SidewaysReachBlendWeight(const CWicketKeeperAnimationData& take, float slideSeconds) const;
    float SecondsFromReleaseToZ(float z) const; // seconds from the release until the delivery passes this z
    Routine InitiateWKMovement();
    void InvokeCollectMissedBallAnimationTrigger();
};
