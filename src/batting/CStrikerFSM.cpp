#include "batting/CStrikerFSM.h"
#include "batting/CBatsman.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

Ref<CStrikerFSM> CStrikerFSM::Instance;

Ref<CBatsman> CStrikerFSM::Striker() const {
    const auto hub = CGameModuleHandler::Instance();
    return hub ? hub->GetStriker() : Ref<CBatsman>();
}
Ref<CStrikerState> CStrikerFSM::CurrentState() const { return GetCurrentState<CStrikerState>(); }

CStrikerState::CStrikerState() {
    m_StrikerEndPosition = {-2.5f, 0, 10};
    m_NonStrikerEndPosition = {-2.5f, 0, -10};
}
Ref<CBatsman> CStrikerState::Striker() const {
    return CStrikerFSM::Instance ? CStrikerFSM::Instance->Striker() : Ref<CBatsman>();
}

DESCRIBE(CStrikerFSM)
