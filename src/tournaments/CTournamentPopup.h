#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;
struct Sprite;

class CTournamentPopup : public VQ_UIPage { // how the user's tournament goes on, after a match of it
public:
    using Cup = std::shared_ptr<const Sprite>;
    Ref<Label> m_Title, m_Information;
    Ref<SceneObject> m_FlashImage;
    Ref<Picture> m_TrophyImage;
    Cup m_WorldCup2019Trphy, m_T20WorldCup2016Trophy, m_ChampionsTrophy2013Trophy, m_ChampionsTrophy2022Trophy;
    void SetData(const std::string& title, const std::string& information);
    void OnCancelClick();
};
