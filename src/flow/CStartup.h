#pragma once
#include "flow/CGameState.h"
#include "foundation/MenuRecords.h"
#include "foundation/VQ_UIPage.h"

class Button;
enum class CGameSettings_eBuildType;

// The first scene: terms, logos, and on to the base scene.
class CStartup : public Behaviour {
public:
    Ref<SceneObject> m_Tavmologo, m_ZRTlogo, m_GDPRPopUp;
    Ref<Button> m_AcceptTermsButton;
    int defaultFPS = 60;
    CGameSettings_eBuildType m_BuildType{};
    void OnAcceptButtonClicked();
    std::string TermsAddress, PrivacyAddress;
    void OpenLinkOnButtonClick(std::string address);
    void OpenTerms() { OpenLinkOnButtonClick(TermsAddress); }
    void OpenPrivacy() { OpenLinkOnButtonClick(PrivacyAddress); }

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

class CRegistrationPage : public VQ_UIPage { // shows its groups one after the other, then leads on
public:
    std::vector<SplashObject> m_SplashObjets;
    SplashObject* m_currentSplashObject = nullptr;
    float m_currentTime = 0;
    int index = 0;
    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;
};

class CSplashPage : public VQ_UIPage {
public:
    void LoadBaseScene();
};
class CSplashState : public CGameState { // a picture for three seconds, then the menu
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    Routine WaitFor3Sec();
    Ref<SceneObject> Splash;
};

// Opens the menu whenever the empty scene between two others has been loaded.
class CEmptySceneScript : public Behaviour {
public:
    void OnLevelFinishedLoading(int scene);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    int Subscription = 0;
};

struct ExternalAppLauncher {
    static void OpenExternalApp(std::string_view store, std::string_view address);
};
