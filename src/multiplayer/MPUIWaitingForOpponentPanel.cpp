#include "multiplayer/MPUIWaitingForOpponentPanel.h"

#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void MPUIWaitingForOpponentPanel::SetText(const std::string& text) {
    if (m_WaitingText) m_WaitingText->Text = text;
}
void MPUIWaitingForOpponentPanel::OnEnable() {
    isBeingHidden = false;
    if (m_Panel) m_Panel->Place = m_StartPosition;
}
void MPUIWaitingForOpponentPanel::Update() {
    if (m_LoaderTransform)
        m_LoaderTransform->SetLocalRotation(FromEuler({0, 0, -200 * static_cast<float>(std::fmod(Time::Now(), 360))}));
    if (!m_Panel) return;
    const float step = m_SlidingSpeed * Time::Delta();
    float& x = m_Panel->Place.x;
    if (!isBeingHidden)
        x = x > 0 ? std::max(0.0f, x - step) : x;
    else if (x < m_StartPosition.x)
        x += step;
    else
        VQ_UIManager::Instance()->HidePage(EUIPageId::MP_WAITING_FOR_OPPONENT_PANEL);
}
DESCRIBE(MPUIWaitingForOpponentPanel, m_PageId, m_FadeSeconds, m_LoaderTransform, m_Panel, m_StartPosition, m_SlidingSpeed,
         m_WaitingText)
