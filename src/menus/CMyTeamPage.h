#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

// The way to the squad: how good the side is, and what can be done about it.
class CMyTeamPage : public VQ_UIPage {
public:
    Ref<Label> m_TxtTeamOverall, m_TxtTeamWinPercentage, m_TxtTeamName;
    Ref<Picture> m_Flag;

    void Init() override;
    void OnClickPlaying11();
    void OnClickAllPlayers();

private:
    Task<> ShowOverall();
};
