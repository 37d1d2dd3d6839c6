#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

class CTournamentPopup : public VQ_UIPage { // tells the user after a match how the tournament continues
public:
    Ref<Label> m_Title, m_Information;
    Ref<SceneObject> m_FlashImage;
    Ref<Picture> m_TrophyImage;
    void SetData(const std::string& title, const std::string& information);
    void OnCancelClick();
};
