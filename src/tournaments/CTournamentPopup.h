#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

class CTournamentPopup : public VQ_UIPage { // how the user's tournament goes on, after a match of it
public:
    Ref<Label> m_Title, m_Information;
    Ref<SceneObject> m_FlashImage;
    Ref<Picture> m_TrophyImage;
    void SetData(const std::string& title, const std::string& information);
    void OnCancelClick();
};
