#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "presentation/CNightShadowManager.h"
#include "presentation/CQBPlayer.h"
#include "presentation/StadiumEnums.h"

void CQBPlayer::OnStart() {
    CObjectBehaviour::OnStart();
    if (m_NightShadowManager) m_NightShadowManager->DoStart();
    if (m_BlobShadowObject) m_BlobShadowObject->SetActive(CGameSettings::EnableBlobShadow);
}

void CQBPlayer::OnGameUpdate(float a_fDeltaTime) {
    CObjectBehaviour::OnGameUpdate(a_fDeltaTime);
    if (m_NightShadowManager) m_NightShadowManager->GameUpdate(a_fDeltaTime);
}

void CQBPlayer::LateUpdate() { // also before the match has started the avatar
    if (!m_BlobShadowObject) return;
    m_BlobShadowObject->SetRotation(Quat(1, 0, 0, 0));
    if (!m_PlayerBody) return;
    const Vec3 body = m_PlayerBody->Position();
    m_BlobShadowObject->SetPosition({body.x, m_BlobShadowObject->Position().y, body.z});
}

void CQBPlayer::HandleNightShadow() {
    if (m_BlobShadowObject) m_BlobShadowObject->SetActive(CGameSettings::m_SelectedDayMode == DayMode::Night);
}

void CBlobNightShadow::Start() { m_BlobNightShadow->SetActive(CGameSettings::EnableBlobShadow); }
