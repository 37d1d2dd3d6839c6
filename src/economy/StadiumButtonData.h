// A ground on the page where the user chooses one: its pictures for each time of day, its price, and its status in each game
// mode.
#pragma once
#include "foundation/Choices.h"
#include "foundation/ModeEnums.h"

struct Sprite;

enum class StadiumLockedType { FREE, RENTONCE, OPEN, COMINGSOON, NOT_AVAILABLE };

struct StadiumUnlockStatus {
    CGameSettings_TeamIdMode m_TeamIdMode{};
    // the current status is `OPEN` if the ground can be used, and `RENTONCE` if it must be rented first
    StadiumLockedType m_StadiumLockType{}, m_CurrentLockStatus{};
};

class CPreviewStadiumIcon : public CUiUpdateButtonElements {
public:
    Ref<Picture> m_ImageHolder;
    std::shared_ptr<const Sprite> m_Morning, m_Afternoon, m_Evening, m_Night;
    void ChangeStadiumPreview(int dayMode);
};

struct StadiumButtonData {
    Ref<CPreviewStadiumIcon> m_PreviewStadiumIcon;
    CGameSettings_EGameScenes m_GameScene = CGameSettings_EGameScenes::None;
    std::string m_StadiumLocation, m_IAPStadiumID;
    std::vector<StadiumUnlockStatus> m_StadiumUnlockStatus;
    Ref<Button> RentOnceButton, OwnNow, RentForCash; // buttons that rent the ground for an advert, buy it or rent it for coins
    Ref<Label> RentCoin, OwnCash;
    int RentAmd = 0, OwnCashAmd = 0; // price of renting in coins, and price of buying in premium cash
    Ref<SceneObject> AdsBtn, RentBtn, FreeBtn, OwnBtn;
    std::string m_StadiumUnlockAdId; // placement of the advert, for the advertising network
    bool m_IsPurchaseThroughIAP = false, ShowOwnNowButtonOnly = false;

    std::string m_StadiumItemID() const { return "STADIUM_" + m_StadiumLocation; }
    StadiumUnlockStatus* UnlockStatusInCurrentMode(); // the entry for the current game mode; null if the ground is not used in it
    bool IsOpen();
    StadiumLockedType GetCurrentLockStatus();
};
