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
    Ref<CWicketKeeper> m_WicketKeeperInstance; // on the field
    Ref<CWicketKeeper> WicketKeeper() const { return m_WicketKeeperInstance; }
    int m_OriginalWicketkeeperID = -1;
    float m_ThrowTimeToReachWicketKeeper = 0;    // seconds
    CWicketKeeperAnimationData m_CatchAnimation; // for the delivery on its way; so the next ones
    Vec3 m_vPositionToMove{0};
    std::string m_Grid;
    Vec3 a_BallPos{0}; // when it comes to him
    float m_RightMax = 0, m_LeftMax = 0;
    bool m_bWicketKeeperFielding = false; // he runs after the hit ball
    std::string itemXMLFile;
    std::vector<CWicketKeeperAnimationData> m_LstOfAnimations;

    // CWicketKeeperModuleHandler.cpp: its life, and throws
    void Initialize() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override;
    void DestroyAvatar() override;
    void RevokeAllInvokes() override;
    void ApplyShadowBasedOnTheStadiumMode();
    void LoadAnimationsData();
    void ChangeStateTo(EStateEvents a_event); // not while the keeper fields
    Vec3 ConvertToWorldCooardinates(Vec3 local) const;
    Vec3 GetWicketKeeperThrowCatchPosition() const;
    void SetBallThrowTime(float seconds); // until the throw reaches him
    void OnWicketKeeperWaitForThrowState();

    // CWicketKeeperModuleHandler_Take.cpp: how he takes a delivery
    void CalculateWicketkeeperGrid(Vec3 ball); // where it will come to him
    void InitiateWicketkeeping();              // it has left the bowler's hand
    void SetAnimationForWicketkeeper();
    void SetWicketKeeperToMove();
    void SetCatchMissedBallLogic();
    void CancelCollectingMissedBall();
    void StayWhereHeIs(); // he does not go where the last ball was to come
    void PlayCatchAnimation();

    // Older names, which nothing here calls
    bool IsOriginalKeeperKeeping() const;

private:
    void Dress(std::shared_ptr<CMatchDataVO> side, bool isUsers);
    void DestroyWicketkeeper();
    const CWicketKeeperAnimationData* Record(WicketKeeperAnimation animation) const;
    const CWicketKeeperAnimationData* RunOutTake() const;
    void InvokeCatchAnimationTrigger();
    float ReachFor(const CWicketKeeperAnimationData& take, float slideSeconds) const;
    float TimeAt(float z) const; // seconds after the release
    Routine InitiateWKMovement();
    void InvokeCollectMissedBallAnimationTrigger();
};
