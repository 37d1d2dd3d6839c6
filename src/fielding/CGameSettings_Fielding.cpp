#include "data/CGameSettings_Fielding.h"

#include "data/BallEnums.h"
#include "data/KeptFact.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "match/CGameModuleHandler.h"

namespace CGameSettings {
ENonStrikerStumpingBallHitArea m_NonStrikerStumpingBallHitArea, m_StrikerStumpingBallHitArea;
EWKBallHitArea m_eWKBallHitArea;
bool m_WKStayOnPosition;
bool m_isFieldingPresetsSetOnUI;
std::shared_ptr<CFieldingPreset> CustomFieldingPreset;
bool IsCustomPresetActive, customPresetUpdated;
EFielderThrowAtEnd replayThrowEnd;
bool replayBallAndShotInSameRegion, replayIsDirectHit;

// Reset after each ball
BALL_FACT(m_eThrowAt, EFielderThrowAtEnd::WicketkeeperInHand);
BALL_FACT(CurrentFielderId, -1);
BALL_FACT(m_IsFielderAvailableAtNonStrikerEndForStumping);
BALL_FACT(m_IsFielderAvailableAtStrikerEndForStumping);
BALL_FACT(m_eWKSideMovement, EWicketkeeperMovement::None);
BALL_FACT(m_bWicketkeeperMissTheBall);
BALL_FACT(m_bOnWKStumped);

// Reset when another match begins
MATCH_FACT(FielderCatchMissed);
MATCH_FACT(isCatchMiss);
MATCH_FACT(m_ifieldsetID);
KEPT_FACT(m_IsAIFieldingUpdatedDuringOver);
MATCH_FACT(m_FieldingAIData);
} // namespace CGameSettings

void CGameSettings::ResetCustomFielding() {
    CustomFieldingPreset = nullptr;
    const auto match = CGameModuleHandler::m_ModuleHandler;
    if (match && match->FieldingModuleHandler()) match->FieldingModuleHandler()->ResetFieldSetWithBackUp();
}
