#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

// Shows how good the user's team is, and leads to the pages that change the eleven and the squad.
class CMyTeamPage : public VQ_UIPage {
public:
    Ref<Label> m_TxtTeamOverall, m_TxtTeamWinPercentage, m_TxtTeamName;
    Ref<Picture> m_Flag;

    void Init() override;
    void OnClickPlaying11();
    void OnClickAllPlayers();

private:
    Task<> ShowTeamRating();
};
