#pragma once
#include "match/CBaseModuleHandler.h"

class CUmpire;
class CUmpireFSM;
class Material;
class Renderer;
enum class CAnimationEnums_UmpireAnimation;
enum class CGameSettings_TeamIdMode;
enum class CUmpireState_StateEvents;

// the umpires' outfits for one kind of match
struct UmpireSkinTypeForTeamIdModes {
    CGameSettings_TeamIdMode m_TeamIdMode{};
    std::vector<std::shared_ptr<Material>> m_Material;
};

// The two umpires of a match: their positions and signals. They change ends after every over.
class CUmpireModuleHandler : public CBaseModuleHandler {
public:
    using StateEvents = CUmpireState_StateEvents;
    using UmpireAnimationForStateCompleted = std::function<void(StateEvents)>;

    Ref<CUmpireFSM> m_UmpireFSM;
    Ref<CUmpire> _umpire1, _umpire2;
    std::vector<std::string> PlayerAssetPathsList;
    std::vector<Ref<CUmpire>> m_listOfUmpire;
    std::vector<Ref<CUmpire>>& ListOfUmpire() { return m_listOfUmpire; }
    std::vector<UmpireSkinTypeForTeamIdModes> m_UmpireSkinTypeForTeamIdModes;
    UmpireAnimationForStateCompleted CallBack;

    void Initialize() override { m_eModuleHandler = EModuleHandler::UmpireModule; }
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override { return SetupAvatar(); }
    std::vector<std::string> GetPathListForMultiplayer() override { return PlayerAssetPathsList; }

    void ChangeState(StateEvents a_event, UmpireAnimationForStateCompleted aCallbackOnAnimationCompleted = {});
    void AnimationCompleted(StateEvents stateEvents);
    void ResetUmpirePosition();                          // puts both umpires in position for the next ball
    void MoveUmpiresAside(Vec3 pathStart, Vec3 pathEnd); // umpires who stand in the way of a ball or a fielder move aside
    void SetUmpireToCutSceneCamera();
    void PlayUmpireAnimation(CAnimationEnums_UmpireAnimation a_UmpireAnimation, const std::vector<Ref<CUmpire>>& a_Umpires);
    void PlayInAnimatiorUmpire(int a_hashvalue);
    void PlayInAnimatiorUmpire(int a_hashvalue, const std::vector<Ref<CUmpire>>& a_Umpires);
    void UmpiresVisibility(bool isVisible);
    void DestroyInstance();
    Ref<CUmpire> GetUmpire() const; // the umpire behind the bowler's stumps
    void SetMaterialForTeamIdMode(CGameSettings_TeamIdMode teamIdMode, Renderer& skinnedMeshRenderer, int materialIndex) const;
    static void ApplyShadowBasedOnTheStadiumMode(CUmpire& a_Umpire);

private:
    float SecondsUmpireStoodStill = 0;           // how long the umpire has been standing still since a signal was requested
    std::vector<Ref<CUmpire>> UmpiresMovedAside; // umpires who have moved aside, and stay there until the ball is over
    bool IsUmpireSignalAwaited = false, HasUmpireSignalStarted = false;
    void EndUnreportedSignal(float seconds);
    bool HasUmpiresAlready() const; // true if the umpires of an earlier innings are still on the field
    Ref<CUmpire> CreateUmpire(const std::string& character, Vec3 place, int material) const;
    bool PlaceAtSquareLeg(CUmpire& umpire) const;
    static void PlaceBehindStumps(CUmpire& umpire);
};
