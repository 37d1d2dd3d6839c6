#include "batting/CNonStrikerFSM.h"
#include "batting/CBatsman.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

Ref<CNonStrikerFSM> CNonStrikerFSM::Instance;

Ref<CBatsman> CNonStrikerFSM::NonStriker() const {
    const auto hub = CGameModuleHandler::Instance();
    return hub ? hub->GetNonStriker() : Ref<CBatsman>();
}
Ref<CNonStrikerState> CNonStrikerFSM::CurrentState() const { return GetCurrentState<CNonStrikerState>(); }

CNonStrikerState::CNonStrikerState() {
    m_StrikerEndPosition = {2.5f, 0, 10};
    m_NonStrikerEndPosition = {2.5f, 0, -10};
}
Ref<CBatsman> CNonStrikerState::NonStriker() const {
    return CNonStrikerFSM::Instance ? CNonStrikerFSM::Instance->NonStriker() : Ref<CBatsman>();
}

DESCRIBE(CNonStrikerFSM)
