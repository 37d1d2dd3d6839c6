#include "economy/StadiumButtonData.h"
#include "data/CGameSettings_Match.h"
#include "foundation/MenuRecords.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

void CPreviewStadiumIcon::ChangeStadiumPreview(int dayMode) {
    const std::array pictures{&m_Morning, &m_Afternoon, &m_Evening, &m_Night};
    if (m_ImageHolder && dayMode >= 0 && static_cast<size_t>(dayMode) < pictures.size())
        m_ImageHolder->Shown = *pictures[static_cast<size_t>(dayMode)];
}
StadiumUnlockStatus* StadiumButtonData::UnlockStatusInCurrentMode() {
    const auto entry =
        std::ranges::find(m_StadiumUnlockStatus, CGameSettings::m_CurrentTeamIdMode, &StadiumUnlockStatus::m_TeamIdMode);
    return entry == m_StadiumUnlockStatus.end() ? nullptr : &*entry;
}
StadiumLockedType StadiumButtonData::GetCurrentLockStatus() {
    const auto* entry = UnlockStatusInCurrentMode();
    return entry ? entry->m_CurrentLockStatus : StadiumLockedType::NOT_AVAILABLE;
}
bool StadiumButtonData::IsOpen() { return GetCurrentLockStatus() == StadiumLockedType::OPEN; }

DESCRIBE_ENUM(StadiumLockedType, FREE, RENTONCE, OPEN, COMINGSOON, NOT_AVAILABLE)
DESCRIBE(StadiumUnlockStatus, m_TeamIdMode, m_StadiumLockType, m_CurrentLockStatus)
DESCRIBE(CPreviewStadiumIcon, m_ImageHolder, m_Morning, m_Afternoon, m_Evening, m_Night)
DESCRIBE(StadiumButtonData, m_PreviewStadiumIcon, m_GameScene, m_StadiumLocation, m_IAPStadiumID, m_StadiumUnlockStatus,
         RentOnceButton, OwnNow, RentForCash, RentCoin, OwnCash, RentAmd, OwnCashAmd, AdsBtn, RentBtn, FreeBtn, OwnBtn,
         m_StadiumUnlockAdId, m_IsPurchaseThroughIAP, ShowOwnNowButtonOnly)
