#pragma once
#include "data/CGameSettingsEnums.h"
#include "foundation/VQ_UIPage.h"

class Button;
class Label;

// The first scene: terms, logos, and on to the base scene.
class CStartup : public Behaviour {
public:
    Ref<SceneObject> m_Tavmologo, m_ZRTlogo, m_GDPRPopUp;
    Ref<Button> m_AcceptTermsButton;
    int defaultFPS = 60;
    CGameSettings_eBuildType m_BuildType{};
    void OnAcceptButtonClicked();
    void OpenLinkOnButtonClick(std::string address);

protected:
    void Start() override;

private:
    Routine LoadTavmoLogo();
};

// Lives for the whole run: starts the app platform, and frees memory when the device runs out of it.
class ThirdPartyController : public Behaviour {
public:
    static Ref<ThirdPartyController> Instance;
    void OnApplicationLowMemory();

protected:
    void Awake() override;
    void Start() override;
};

class Preloader : public VQ_UIPage { // turns while a sign-in or a load runs, 20 seconds at most
public:
    Ref<SceneObject> loaderParent, loader;
    bool canRotate = false;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    Routine HideAuto();
};

class CRegistrationPage : public VQ_UIPage { // leads on at once: its logos were shown already
public:
    void OnStart() override;
};
