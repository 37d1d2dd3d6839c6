#pragma once
#include "flow/CGameState.h"
#include "foundation/MenuRecords.h"
#include "foundation/VQ_UIPage.h"

class Button;
enum class CGameSettings_eBuildType;

// Controls the first scene: asks the user to accept the terms, shows the logos and loads the base scene.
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

// Exists as long as the program runs. Starts the app platform, and frees unused memory when the device runs low.
class ThirdPartyController : public Behaviour {
public:
    static Ref<ThirdPartyController> Instance;
    void OnApplicationLowMemory();

protected:
    void Awake() override;
    void Start() override;
};

class Preloader : public VQ_UIPage { // a spinning icon during a sign-in or a load; it hides itself after 20 seconds
public:
    Ref<SceneObject> loaderParent, loader;
    // Despite its name, true whenever the page is shown.
    bool canRotate = false;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    Routine HideAuto();
};

class CRegistrationPage : public VQ_UIPage { // shows its images one after the other, then continues the start-up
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
class CSplashState : public CGameState { // shows an image for three seconds, then opens the menu
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    Routine WaitFor3Sec();
    Ref<SceneObject> Splash;
};

// Opens the main menu when the scene `EmptyScene` has been loaded.
class CEmptySceneScript : public Behaviour {
public:
    void OnLevelFinishedLoading(int scene);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    int SceneLoadedSubscription = 0;
};

struct ExternalAppLauncher {
    static void OpenExternalApp(std::string_view store, std::string_view address);
};
