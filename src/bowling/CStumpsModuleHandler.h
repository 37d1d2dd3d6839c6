#pragma once
#include "match/CBaseModuleHandler.h"

class CStumps;
class CStumpsNonStrikerFSM;
class CStumpsStrikerFSM;
enum class CStumpsState_StateEvents;

class CStumpsModuleHandler : public CBaseModuleHandler { // creates the wickets at both ends and changes their states
public:
    std::string ResourceFileName = "MainCharacters/stumps_glow";
    Vec3 StrikerStumpVector3{0, 0, 10}, NonStrikerStumpVector3{0, 0, -10};
    Ref<CStumpsStrikerFSM> m_StumpsStrikerFSM;
    Ref<CStumpsNonStrikerFSM> m_StumpsNonStrikerFSM;
    // edges of the striker's wicket in metres, for leg before wicket
    float m_fPositiveXValue = 0, m_fNegativeXValue = 0, m_fHeightYValue = 0;
    Ref<SceneObject> m_StumpsHolder;
    Ref<CStumps> m_NonStriker, m_Striker;

    Ref<CStumps> StrikerStumps() const { return m_Striker; }
    Ref<CStumps> NonStrikerStumps() const { return m_NonStriker; }
    void Initialize() override { m_eModuleHandler = EModuleHandler::StumpsModule; }
    Routine SetupAvatar() override; // creates the wickets in the first innings; the second innings keeps them
    Routine Resume_SetupAvatar() override { return CreateBothStumps(); }
    Routine SetupAvatarForNets() override { return CreateBothStumps(); }
    bool IsAvatarSetUpCompletedForMultiplayer() override { return m_Striker && m_NonStriker; }
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void ChangeStrikerStateTo(CStumpsState_StateEvents a_event);
    void ChangeNonStrikerStateTo(CStumpsState_StateEvents a_event);
    void ResetStumps();
    void CleanupStumpsModule();

private:
    Routine CreateBothStumps();
    Ref<CStumps> CreateStumps(const SceneObject& original, const char* name, Vec3 place);
    bool IsWaitingForStumpsCreation() const; // true in a multiplayer match until the stumps have been created
};
