#pragma once
#include "menus/DataCompareScreen.h"

class Button;
class Label;
class Picture;
struct Sprite;

// The account in the settings: who is signed in and how, the balances, and the levels that the user has reached.
class ProfileScreen : public Behaviour {
public:
    Ref<Label> userName, loggedInAsText;
    Ref<Picture> profilePic;
    Ref<Button> GPGSignInButton, GPGSignOutButton;
    Ref<DataCompareScreen> DataComparePopup;
    CData localData, cloudData;
    Ref<SceneObject> gpgLogoutConfirmPopupParent, gpgLogoutConfirmPopup;
    float tweenTime = 0.25f; // seconds in which the popup grows or shrinks
    std::shared_ptr<const Sprite> defaultUserPic;
    Ref<SceneObject> TokenPanel, Possessions; // `Possessions` contains all balances and levels declared below
    Ref<Label> m_TokenAmateur, m_TokenBeginner, m_TokenPro, m_TokenLegend, m_CurrencyCoins, m_CurrencyCash, m_CurrencyTokens,
        m_UserLevel, m_UserXP;
    Ref<SceneObject> m_UserLevelTemplate, m_UserLevelContent;
    Ref<Picture> m_ButtonImage; // the button that opens the list of tokens
    // images of the button for the closed and for the open list
    std::vector<std::shared_ptr<const Sprite>> m_DropdownButtonSprites;

    void OnGPGLoginClicked();
    void OnGPGLogoutClicked();
    void OnLogoutCancel();
    void OnGPGLogoutCofirmed();
    void OnToggleTokenTypes();

protected:
    void OnEnable() override;

private:
    void RefreshGPGStatus();
    void FetchLocalData();
    void PopulateUserDetails();
    void PopulateTokenTypes();
    void LoadUserLevels();
    void AssignProfilePic(std::shared_ptr<const Sprite> picture);
    void OnGPGLoginStatus(bool isSignedIn);
    static Routine OnGPGLoginStatusWithDelay(Ref<ProfileScreen> self, float seconds, bool isSignedIn);
    void ShrinkLogoutPopup(bool isCancelled);
};
