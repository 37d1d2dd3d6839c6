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

// The loading page: a ball rolls along the bar. It also has the buttons for users who are not signed in yet.
class CNewLoadingPage : public CLoadingBarPage {
public:
    Ref<Label> m_textProgressBarText, m_AppVersion;
    Ref<Picture> m_ProgressBar;
    Ref<Rectangle> m_LoadingBarImage, m_BallImage;
    float m_BallRotationSpeedInRPM = 60;
    std::vector<MessagesAccoringToPercentage> MessageArrayAccoringToPercentage; // sorted by `MaxPercentage`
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
    void OnLoginResult(bool isSignedIn, const char* who);
    void ShowProgress(float progress);
    float ReportedLoadingProgress = 0, ShownLoadingProgress = 0;
    int AssetLoadFailureSubscription = 0;
};

class CGameEntryLoadingPage : public CNewLoadingPage { // shown while the teams of a game mode are being loaded
public:
    void SetupAfterLoadingComplete() override;
};
