#pragma once
#include "flow/CGameState.h"
#include "foundation/VQ_UIPage.h"

// Popups for returning users: they announce a commentator and lead to the settings.
class CommentaryIntroPopup : public VQ_UIPage {
public:
    void OnGoToSettingsClick();
    void OnCancelClick();
};
class CHindiCommentaryIntroPopup : public CommentaryIntroPopup {};
class CEzroCommentaryIntroPopup : public CommentaryIntroPopup {};

class CommentaryIntroPopupState : public CGameState {
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    virtual VQ_UIPage_EUIPageId Page() const = 0;
};
class CHindiCommentaryIntroPopupState : public CommentaryIntroPopupState {
public:
    void Initialize() override;

protected:
    VQ_UIPage_EUIPageId Page() const override;
};
class CEzroCommentaryIntroPopupState : public CommentaryIntroPopupState {
public:
    void Initialize() override;

protected:
    VQ_UIPage_EUIPageId Page() const override;
};
