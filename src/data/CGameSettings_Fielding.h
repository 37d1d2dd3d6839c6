// Fielders and keeper.
#pragma once
#include "data/CGameSettingsEnums.h"

namespace QB {
class CFieldingAIData;
}
class CFieldingPreset;

namespace CGameSettings {
extern EFielderThrowAtEnd m_eThrowAt;
extern int CurrentFielderId;
extern bool FielderCatchMissed, isCatchMiss, m_IsFielderAvailableAtNonStrikerEndForStumping;
extern bool m_IsFielderAvailableAtStrikerEndForStumping;
extern ENonStrikerStumpingBallHitArea m_NonStrikerStumpingBallHitArea, m_StrikerStumpingBallHitArea;
extern EWicketkeeperMovement m_eWKSideMovement;
extern EWKBallHitArea m_eWKBallHitArea;
extern bool m_WKStayOnPosition, m_bWicketkeeperMissTheBall, m_bOnWKStumped;
extern int m_ifieldsetID;
extern bool m_isFieldingPresetsSetOnUI, m_IsAIFieldingUpdatedDuringOver;
extern std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
extern std::shared_ptr<CFieldingPreset> CustomFieldingPreset; // set by hand
extern bool IsCustomPresetActive, customPresetUpdated;
extern EFielderThrowAtEnd replayThrowEnd;
extern bool replayBallAndShotInSameRegion, replayIsDirectHit;

void ResetCustomFielding();
} // namespace CGameSettings
