// A ground as the player chooses it: what it looks like through the day, and what it costs in each family of modes.
#pragma once
#include "foundation/Choices.h"
#include "foundation/ModeEnums.h"

struct Sprite;

enum class StadiumLockedType { FREE, RENTONCE, OPEN, COMINGSOON, NOT_AVAILABLE };

struct StadiumUnlockStatus {
    CGameSettings_TeamIdMode m_TeamIdMode{};
    StadiumLockedType m_StadiumLockType{}, m_CurrentLockStatus{}; // OPEN: can be played on; RENTONCE: locked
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
    Ref<Button> RentOnceButton, OwnNow, RentForCash; // for an advert, for good, for coins
    Ref<Label> RentCoin, OwnCash;
    int RentAmd = 0, OwnCashAmd = 0; // coins; premium cash
    Ref<SceneObject> AdsBtn, RentBtn, FreeBtn, OwnBtn;
    std::string m_StadiumUnlockAdId; // the advert's placement
    bool m_IsPurchaseThroughIAP = false, ShowOwnNowButtonOnly = false;

    std::string m_StadiumItemID() const { return "STADIUM_" + m_StadiumLocation; }
    StadiumUnlockStatus* Current(); // in the family that is being played; null where the ground has no part in it
    bool IsOpen();
    StadiumLockedType GetCurrentLockStatus();
};
