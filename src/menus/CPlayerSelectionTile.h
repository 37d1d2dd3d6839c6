// A player of the squad, as one picks the eleven.
#pragma once
#include "foundation/Choices.h"

struct PlayerCard;

class CPlayerSelectionTile : public CUiUpdateButtonElements {
public:
    Ref<Label> m_TxtPlayerName, m_TxtOverallAttributes, m_TxtPlayerDetails, m_TxtSkill; // which of them the score tells
    Ref<Picture> m_PlayerTypeIcon, m_Face, m_OverSeasIcon;
    Ref<SceneObject> m_AllRounderObj, m_AllRounderScorePanel; // he has two lines and two scores
    Ref<Label> m_TxtAllRounderBatsman, m_TxtAllRounderBowler, m_TxtAllRounderScore2;
    bool m_IsSelected = false;

    void OnSelect(bool doScaling) override;
    void OnUnselect(bool doScaling) override;
    virtual void Initialize(const PlayerCard& card, Colour teamColour);
    virtual void UpdatePlayerDetails(const PlayerCard& card);

private:
    void Widen(float scale);
};

class CPlaying11SelectionTile : public CPlayerSelectionTile {
public:
    Ref<SceneObject> m_CaptainObj;
    bool m_ForceShowWicketKeeperIcon = false; // a second keeper: he does not keep

    void UpdatePlayerDetails(const PlayerCard& card) override;
    void SetCaptainDisplay(const PlayerCard& card);
};
