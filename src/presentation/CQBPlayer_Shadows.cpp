#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "platform/core/DeferredTransforms.h"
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

// Moves the blob shadow only when its position is read, because that requires the pose of the body, which is costly to compute.
struct CQBPlayer::DeferredBlobShadowTransform final : DeferredTransforms {
    explicit DeferredBlobShadowTransform(CQBPlayer& player) : Player(player) {}
    CQBPlayer& Player;
    using DeferredTransforms::DeferTransforms;
    void ComputeTransforms() override {
        const auto& blob = Player.m_BlobShadowObject;
        if (!blob) return;
        blob->SetRotation(Quat(1, 0, 0, 0));
        if (!Player.m_PlayerBody) return;
        const Vec3 body = Player.m_PlayerBody->Position();
        blob->SetPosition({body.x, blob->Position().y, body.z});
    }
};
CQBPlayer::CQBPlayer() : m_DeferredBlobShadowTransform(std::make_unique<DeferredBlobShadowTransform>(*this)) {}
CQBPlayer::~CQBPlayer() = default;

void CQBPlayer::LateUpdate() { // not in `OnGameUpdate`, because avatars are already visible before the match updates them
    if (!m_BlobShadowObject) return;
    m_BlobShadowObject->SetActive(CGameSettings::EnableBlobShadow); // the graphics may change during a match
    m_DeferredBlobShadowTransform->DeferTransforms(*m_BlobShadowObject);
}

void CQBPlayer::HandleNightShadow() {
    if (m_BlobShadowObject) m_BlobShadowObject->SetActive(CGameSettings::m_SelectedDayMode == DayMode::Night);
}

void CBlobNightShadow::Start() { m_BlobNightShadow->SetActive(CGameSettings::EnableBlobShadow); }
