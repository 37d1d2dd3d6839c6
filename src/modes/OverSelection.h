// Match lengths that the user can choose, with their fees and rewards.
#pragma once
#include "platform/maths/Maths.h"

enum class eRemoteItemType;
class Label;
class Toggle;

struct OverSelectionItem {
    int Over = 0, Difficulty = 0;
    eRemoteItemType EntryFeeItemType{}, WinRewardItemType{}, LooseRewardType{};
};
struct TOverSelectionItem { // a length that the user can choose for a test match; test matches have no levels of difficulty
    int Over = 0;
    eRemoteItemType EntryFeeItemType{}, WinRewardItemType{}, LooseRewardType{};
};
struct TCOvers {
    int16_t m_NumberOfOver = 0, m_PowerPlayOver = 0;
};

class OversTab : public Behaviour { // a tab for the length of a tournament's matches
public:
    static Listeners<int16_t, bool> m_OverSelected; // static, so listeners hear of a change in any of the tabs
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
