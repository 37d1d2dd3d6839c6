// The match hub, through which every part of a match reaches the others.
#pragma once
#include "match/CBaseModuleHandler.h"
#include "match/CInGameStateEnums.h"

class CBatsman;
class CBowlingData;
class CFieldingModuleHandler;
class CInGameModuleHandler;
class CLevelingModule;
class CMatchData;
class CStadiumControl;

class CGameModuleHandler : public CObjectBehaviour {
public:
    using EModuleHandler = CBaseModuleHandler::EModuleHandler;
    static Ref<CGameModuleHandler> m_ModuleHandler;
    static Ref<CGameModuleHandler> Instance() { return m_ModuleHandler; }
    static Ref<CLevelingModule> m_LevelModule;
    static Ref<CLevelingModule> LevelModule() { return m_LevelModule; }

    std::vector<Ref<CBaseModuleHandler>> m_listOfModuleHandlers; // started, ticked and stopped in this order
    std::shared_ptr<CMatchData> m_matchdata;                     // the running match that was loaded
    std::shared_ptr<CBowlingData> m_bowlingData;
    std::shared_ptr<CBowlingData> BowlingData(); // the current delivery

    // The first of its type; one error line and nothing where the match has none.
    template <class T> Ref<T> GetInstance() const {
        for (const auto& handler : m_listOfModuleHandlers)
            if (Ref<T> found = handler.template As<T>()) return found;
        NotFound();
        return {};
    }
    Ref<CInGameModuleHandler> InGameModuleHandler() const;
    Ref<CFieldingModuleHandler> FieldingModuleHandler() const;
    Ref<CBatsman> GetStriker() const; // none outside a delivery
    Ref<CBaseModuleHandler> GetModuleHandlerFromList(EModuleHandler kind) const;
    void InitModuleHandler(EModuleHandler kind);
    void DestroyModuleHandler(EModuleHandler kind);
    void AddModuleHandlerToList(Ref<CBaseModuleHandler> handler) { m_listOfModuleHandlers.push_back(handler); }
    void RemoveModuleHandlerFromList(Ref<CBaseModuleHandler> handler) { std::erase(m_listOfModuleHandlers, handler); }

    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void OnStop() override;

    // For the loading of a match, one handler after the other.
    Routine SetupAllModuleHandler();
    Routine SetupAllAvatar();
    Routine Resume_SetupAllAvatar();
    Routine SetupAllAvatarForNets();

    void SetStadium(Ref<CStadiumControl> stadium); // the ground's scene is there
    void RemoveStadium() { SetStadium({}); }
    void InGameChangeStateTo(CInGameState_StateEvents a_event);
    bool checkIfAnyMatchIsIncomplete();

protected:
    void Awake() override { m_ModuleHandler = this; }

private:
    static void NotFound();
};
