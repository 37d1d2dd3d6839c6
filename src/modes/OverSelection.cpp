#include "modes/OverSelection.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "services/CRemoteConfigItems.h"

Listeners<int16_t, bool> OversTab::m_OverSelected;

Ref<Toggle> OversTab::Toggle() {
    if (!m_Toggle) m_Toggle = Object().Get<::Toggle>();
    return m_Toggle;
}
void OversTab::setLockedStatus(bool isLocked) {
    if (!m_AdsBanner) return;
    m_Islocked = isLocked;
    m_AdsBanner->SetActive(isLocked);
}
void OversTab::OnOverSelected() {
    if (!Toggle()) return;
    const bool isOn = m_Toggle->Value();
    m_OverSelected(m_Overs, isOn);
    m_OversText->Weight = isOn ? Weight::Bold : Weight::Regular;
    m_OversText->Tint = isOn ? m_SelectedTextColor : m_UnSelectedTextColor;
}
void OversTab::IsTabInteractable(bool isInteractable) {
    if (Toggle()) m_Toggle->IsUsable = isInteractable;
    m_OversText->Tint.A = isInteractable ? 1 : 0.5f;
}

DESCRIBE(OverSelectionItem, Over, Difficulty, EntryFeeItemType, WinRewardItemType, LooseRewardType)
DESCRIBE(TOverSelectionItem, Over, EntryFeeItemType, WinRewardItemType, LooseRewardType)
DESCRIBE(OversTab, m_Overs, m_Islocked, m_OversText, m_UnSelectedTextColor, m_SelectedTextColor, m_Toggle, m_AdsBanner)
DESCRIBE_ACTIONS(OversTab, OnOverSelected)
