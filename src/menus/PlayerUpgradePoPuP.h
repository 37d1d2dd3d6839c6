#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

// Suggests an upgrade of the eleven's best batsman.
class PlayerUpgradePoPuP : public VQ_UIPage {
public:
    Ref<Picture> m_PlayerImage, m_PlayerType, m_Flight;
    Ref<Label> m_PlayerFirstName, m_PlayerLastName, m_PlayerOverAll;
    int m_playerID = 0;

    void Init() override;
    int getPlayerID() const; // id of the best batsman of the eleven, or 0 if nobody has any batting points
    void onClickCancel();
    void onClickUpgrade();

private:
    Task<> ShowPlayerRating();
};
