#include "data/CGameSettings_Fielding.h"

#include "data/BallEnums.h"
#include "data/BallFact.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "match/CGameModuleHandler.h"

namespace CGameSettings {
bool FielderCatchMissed, isCatchMiss;
ENonStrikerStumpingBallHitArea m_NonStrikerStumpingBallHitArea, m_StrikerStumpingBallHitArea;
EWKBallHitArea m_eWKBallHitArea;
bool m_WKStayOnPosition;
int m_ifieldsetID;
bool m_isFieldingPresetsSetOnUI, m_IsAIFieldingUpdatedDuringOver;
std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
std::shared_ptr<CFieldingPreset> CustomFieldingPreset;
bool IsCustomPresetActive, customPresetUpdated;
EFielderThrowAtEnd replayThrowEnd;
bool replayBallAndShotInSameRegion, replayIsDirectHit;

// Forgotten after each ball
BALL_FACT(m_eThrowAt, EFielderThrowAtEnd::WicketkeeperInHand);
BALL_FACT(CurrentFielderId, -1);
BALL_FACT(m_IsFielderAvailableAtNonStrikerEndForStumping);
BALL_FACT(m_IsFielderAvailableAtStrikerEndForStumping);
BALL_FACT(m_eWKSideMovement, EWicketkeeperMovement::None);
BALL_FACT(m_bWicketkeeperMissTheBall);
BALL_FACT(m_bOnWKStumped);
} // namespace CGameSettings

void CGameSettings::ResetCustomFielding() {
    CustomFieldingPreset = nullptr;
    IsCustomPresetActive = false;
    const auto match = CGameModuleHandler::m_ModuleHandler;
    if (match && match->FieldingModuleHandler()) match->FieldingModuleHandler()->ResetFieldSetWithBackUp();
}
