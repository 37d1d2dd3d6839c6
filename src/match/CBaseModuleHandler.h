#pragma once
#include "foundation/CObjectBehaviour.h"

class CGameModuleHandler;

// Base of the parts of a match, such as camera, umpires, fielders and bowling. `CGameModuleHandler` starts, updates and stops all
// of them in a fixed order.
class CBaseModuleHandler : public CObjectBehaviour {
public:
    enum class EModuleHandler {
        None,
        InGameModule,
        CameraModule,
        FieldingModule,
        WicketKeeperModule,
        UmpireModule,
        BatsmanModule,
        StumpsModule,
        GameAssistModule
    };
    EModuleHandler m_eModuleHandler = EModuleHandler::None;
    EModuleHandler ModuleHandlerType() const { return m_eModuleHandler; }
    Ref<CGameModuleHandler> GameModuleHandler() const;

    void OnStop() override { RevokeAllInvokes(); }
    virtual void Initialize() {}
    virtual Routine SetupAvatar() { co_await NextFrame(); } // creates the module's character models for a match
    virtual void SetPathsInList() {}
    virtual bool IsAvatarSetUpCompletedForMultiplayer() { return true; }
    virtual std::vector<std::string> GetPathListForMultiplayer() { return {}; }
    virtual void MakeSyncTransformEnabled() {}
    virtual void MakeSyncTransformDisabled() {}
    virtual Routine Resume_SetupAvatar() { co_await NextFrame(); }
    virtual Routine SetupAvatarForNets() { co_await NextFrame(); }
    virtual void DestroyAvatar() {}
    virtual void RevokeAllInvokes(); // ends all delays and routines of the module, its states and its figures

protected:
    void Awake() override { Initialize(); }
    void OnDestroy() override;
};
