// Base class of every cricketer and umpire on the field, with the player's record, outfit, shadows and animator.
#pragma once
#include "foundation/CActiveObject.h"
#include "foundation/CObjectBehaviour.h"
#include "presentation/CSkinMeshModel.h"

class CAvatarController;
class CCombineAndAtlas;
class CNightShadowManager;
class CPlayerModel;
class CQBModelPlayer;
class Label;
enum class Limb;
struct AnimationController;

class CQBPlayer : public CObjectBehaviour {
public:
    CQBPlayer();
    ~CQBPlayer() override;
    std::shared_ptr<CQBModelPlayer> m_QBPlayer;
    CSkinMeshModel m_HeadModel, m_HairModel, m_BeardModel, m_BatModel, m_BodyModel, m_GlovesModel, m_PadModel, m_ShoeModel,
        m_LogoModel, m_ProgressionModel, m_HelmetModel, m_GogglesModel, m_CapModel, m_FielderHairModel;
    Ref<SceneObject> m_Player;
    Ref<Label> jerseyNumberText;
    bool m_HandleNightShadowOnStart = false;
    std::vector<CActiveObject> m_lstActiveObjects;
    std::vector<Ref<CCombineAndAtlas>> m_lstOfCombineAssets;
    Ref<CNightShadowManager> m_NightShadowManager;
    Ref<SceneObject> m_RealTimeShadowObject, m_NightShadowObject, m_BlobShadowObject;
    Ref<SceneObject> m_PlayerBody; // the blob shadow follows this object
    Ref<::Animator> m_Animator;    // set by the derived classes when they start
    Ref<CAvatarController> AvatarController;
    Ref<::Animator> m_ShadowAnimator;

    std::shared_ptr<CQBModelPlayer> QBPlayer() const { return m_QBPlayer; }
    void SetQBPlayer(std::shared_ptr<CQBModelPlayer> player) { m_QBPlayer = std::move(player); }

    // These functions dress the avatar. `a_IsUserTeam` has no effect.
    void MakeBatsman(std::string a_TeamDressName, CQBModelPlayer_EPlayerTier a_Tier, bool a_IsUserTeam);
    void MakeWicketKeeper(std::string a_TeamDressName, CQBModelPlayer_EPlayerTier a_Tier, bool a_IsUserTeam);
    void MakeBowlerPlayer(std::string a_TeamDressName, CQBModelPlayer_EPlayerTier a_Tier, bool a_IsUserTeam);
    void MakeFielderPlayer(std::string a_TeamDressName, CQBModelPlayer_EPlayerTier a_Tier, bool a_IsUserTeam);
    void CreateCommanParts(const std::string& a_Prefix, const std::string& a_DressKey, CQBModelPlayer_EPlayerTier a_Tier,
                           bool a_IsUserTeam);
    void SetBodyPart(CSkinMeshModel& a_Slot, const std::string& a_Key, CQBModelPlayer_EPlayerTier a_Tier);
    void setActiveMesh(CSkinMeshModel& a_Slot, bool a_On);
    void ShowProgression(const std::shared_ptr<CPlayerModel>& a_Model, bool a_IsUserTeam);
    void MakeWholeBodyByParts();
    void SetActiveObject(bool a_Flag);
    // false while an avatar still waits for a part of its outfit or for a texture that is being painted
    static bool AreAllOutfitsReady();
    virtual void setupPlayer() {}

    // These functions do nothing if there is no animator.
    void SetRuntimeAnimator(std::shared_ptr<const AnimationController> a_Controller);
    void SetAnimatorParameter(int a_Hash, bool a_Value);
    void SetAnimatorParameter(const std::string& a_Name, bool a_Value);
    void SetAnimatorParameter(int a_Hash, float a_Value);
    void SetAnimatorParameter(const std::string& a_Name, float a_Value);
    void SetAnimatorTrigger(int a_Hash);
    void ReSetAnimatorTrigger(int a_Hash);
    void ResetTriggerInAnimator(int a_Hash);
    void PlayAnimationInAnimator(int a_StateHash);
    void SetRootMotionInAnimator(bool a_On);
    void SetIKPositionInAnimator(Limb a_Goal, float a_X, float a_Y, float a_Z);
    void SetIKPositionWeightInAnimator(Limb a_Goal, float a_Weight);
    void SetAnimatorSpeed(float a_Speed);
    void SetLookAtPositionInAnimator(float a_X, float a_Y, float a_Z);
    void SetLookAtWeightInAnimator(float a_Weight, float a_BodyWeight, float a_HeadWeight, float a_EyesWeight,
                                   float a_ClampWeight);
    float GetCurrentAnimationClipLength();

    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void HandleNightShadow();

protected:
    // finds the renderers, shadows and body of templates/Figure for the members that the scene leaves empty
    void Awake() override;
    void LateUpdate() override;

private:
    struct DeferredBlobShadowTransform;
    std::unique_ptr<DeferredBlobShadowTransform> m_DeferredBlobShadowTransform;
};

// An older component with an avatar's list of objects to show or hide.
class CCustomizePlayer : public CObjectBehaviour {
public:
    std::shared_ptr<CPlayerModel> m_PlayerModelDetail;
    std::vector<CActiveObject> m_lstActiveObjects;

    std::shared_ptr<CPlayerModel> PlayerModelDetail() const { return m_PlayerModelDetail; }
    void SetPlayerModelDetail(std::shared_ptr<CPlayerModel> model) { m_PlayerModelDetail = std::move(model); }
    void MakeWholeBodyByParts();
    void SetActiveObject(bool a_Flag);
};
