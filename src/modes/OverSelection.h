// How long a match can be, and what it costs and pays.
#pragma once
#include "platform/maths/Maths.h"

enum class eRemoteItemType;
class Label;
class Toggle;

struct OverSelectionItem {
    int Over = 0, Difficulty = 0;
    eRemoteItemType EntryFeeItemType{}, WinRewardItemType{}, LooseRewardType{};
};
struct TOverSelectionItem { // of test matches, which know no difficulty
    int Over = 0;
    eRemoteItemType EntryFeeItemType{}, WinRewardItemType{}, LooseRewardType{};
};
struct TCOvers {
    int16_t m_NumberOfOver = 0, m_PowerPlayOver = 0;
};

class OversTab : public Behaviour { // where a tournament's match length is chosen
public:
    static Listeners<int16_t, bool> m_OverSelected; // of all tabs
    int16_t m_Overs = 0;
    bool m_Islocked = false;
    Ref<Label> m_OversText;
    Colour m_UnSelectedTextColor, m_SelectedTextColor;
    Ref<::Toggle> m_Toggle;
    Ref<SceneObject> m_AdsBanner;

    Ref<::Toggle> Toggle();
    void setLockedStatus(bool isLocked);
    void OnOverSelected();
    void IsTabInteractable(bool isInteractable);
};
