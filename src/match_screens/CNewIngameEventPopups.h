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

// A banner over the match for an event such as a four or a wicket. One callback reports that the match may go on, the other that
// the banner has disappeared.
class CNewIngameEventPopups : public VQ_UIPage {
public:
    using eInGamePopUp = CNewIngameEventPopups_eInGamePopUp;
    using IngamePopupDelegate = std::function<void(eInGamePopUp)>;
    struct EventPopUp {
        eInGamePopUp PopUpType{};
        CSFX_Type audioClip{};
        Ref<SceneObject> Object;
        std::shared_ptr<const Clip> AnimationClip; // the banner is shown for the length of this clip
        float m_AdditionalDelay = 0;
        float m_EarlyCallTimeOffset = 0; // how many seconds before the end of the banner `OnNextStepExecuteCallBack` is called
    };

    std::vector<EventPopUp> EventPopUps;
    IngamePopupDelegate OnVFXCompletedCallBack, OnNextStepExecuteCallBack;
    float m_AnimationClipLength = 0, m_EarlyCallTimeOffset = 0;
    Ref<SceneObject> m_PopUpToShow;
    CSFX_Type m_AudioClipToPlay{};
    eInGamePopUp m_CurrentPopUp{};

    // Chooses the banner; called before the page is shown.
    void InitializeEventPopUp(eInGamePopUp a_PopupToShow, IngamePopupDelegate OnVFXCompletedCallBack,
                              IngamePopupDelegate OnNextStepExecuteCallBack);
    void Init() override;
    void DeInit() override;
    void OnVFXCompleted();
    void OnNextStepExecute();

private:
    void InitializePopUpToShow();
};

class SideColours : public Behaviour { // tints a banner in both teams' shirt colours each time it appears
public:
    Ref<Picture> Batting, Bowling;

protected:
    void OnEnable() override;
};
