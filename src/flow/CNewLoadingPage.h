#pragma once
#include "flow/CLoadingBarPage.h"

class Button;
class Label;
class Picture;
class Rectangle;

struct MessagesAccoringToPercentage {
    float MaxPercentage = 100;
    std::string Message;
};

// The loading page: a ball runs along the bar, and whoever is new signs in here.
class CNewLoadingPage : public CLoadingBarPage {
public:
    Ref<Label> m_textProgressBarText, m_AppVersion;
    Ref<Picture> m_ProgressBar;
    Ref<Rectangle> m_LoadingBarImage, m_BallImage;
    float m_BallRotationSpeedInRPM = 60;
    std::vector<MessagesAccoringToPercentage> MessageArrayAccoringToPercentage; // by rising percentage
    Ref<SceneObject> loginBtnsParent;
    Ref<Button> guestLoginBtn, gpgLoginBtn;
    bool UseStaticMessages = true;
    std::string message;
    int messageIndex = 0;

    void Init() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void SetLoadingBarProgress(float progress) override;
    void SetupAfterLoadingComplete() override;
    void ShowLoginButtons(bool isShown);
    void OnGuestLoginClicked();
    void OnGPGLoginClicked();

protected:
    void Start() override;

private:
    void OnLogin(bool isSignedIn, const char* who);
    void ShowProgress(float progress);
    float Told = 0, Shown = 0;
    int FailureSubscription = 0;
};

class CGameEntryLoadingPage : public CNewLoadingPage { // while a mode's sides are loaded
public:
    void SetupAfterLoadingComplete() override;
};
