// The match hub, through which every part of a match reaches the others.
#pragma once
#include "foundation/CObjectBehaviour.h"

class CBowlingData;
class CFieldingModuleHandler;
class CLevelingModule;
class CMatchData;

class CGameModuleHandler : public CObjectBehaviour {
public:
    static Ref<CGameModuleHandler> m_ModuleHandler;
    static Ref<CLevelingModule> m_LevelModule;
    std::shared_ptr<CMatchData> m_matchdata; // the running match that was loaded
    std::shared_ptr<CBowlingData> m_bowlingData;
    std::shared_ptr<CBowlingData> BowlingData(); // the current delivery
    Ref<CFieldingModuleHandler> m_FieldingModuleHandler;
    Ref<CFieldingModuleHandler> FieldingModuleHandler() const { return m_FieldingModuleHandler; }

protected:
    void Awake() override { m_ModuleHandler = this; }
};
