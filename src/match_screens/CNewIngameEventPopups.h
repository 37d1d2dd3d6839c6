#pragma once
#include "foundation/VQ_UIPage.h"

class Picture;
enum class CSFX_Type;
struct Clip;

enum class CNewIngameEventPopups_eInGamePopUp {
    None,
    Runs100,
    Runs50,
    Runs100PartnerShip,
    Runs50PartnerShip,
    Bowled,
    Caught,
    FourRuns,
    SixRuns,
    FreeHit,
    Hattrick,
    Lbw,
    Out,
    PowerPlay,
    RunOut,
    NoBall,
    NotOut,
    ThirdUmpire,
    SceneTransition,
    Wide
};

// A banner that flashes over the match when something happens. Who shows it is told when he may go on, and when the banner is
// gone.
class CNewIngameEventPopups : public VQ_UIPage {
public:
    using eInGamePopUp = CNewIngameEventPopups_eInGamePopUp;
    using IngamePopupDelegate = std::function<void(eInGamePopUp)>;
    struct EventPopUp {
        eInGamePopUp PopUpType{};
        CSFX_Type audioClip{};
        Ref<SceneObject> Object;
        std::shared_ptr<const Clip> AnimationClip; // tells how long the banner moves
        float m_AdditionalDelay = 0;
        float m_EarlyCallTimeOffset = 0; // the next step may begin so much earlier
    };

    std::vector<EventPopUp> EventPopUps;
    IngamePopupDelegate OnVFXCompletedCallBack, OnNextStepExecuteCallBack;
    float m_AnimationClipLength = 0, m_EarlyCallTimeOffset = 0;
    Ref<SceneObject> m_PopUpToShow;
    CSFX_Type m_AudioClipToPlay{};
    eInGamePopUp m_CurrentPopUp{};

    void InitializeEventPopUp(eInGamePopUp a_PopupToShow, IngamePopupDelegate OnVFXCompletedCallBack,
                              IngamePopupDelegate OnNextStepExecuteCallBack); // before the page is shown
    void Init() override;
    void DeInit() override;
    void OnVFXCompleted();
    void OnNextStepExecute();

private:
    void InitializePopUpToShow();
};

class SideColours : public Behaviour { // puts the shirts of those who play on a banner, whenever it comes
public:
    Ref<Picture> Batting, Bowling;

protected:
    void OnEnable() override;
};
