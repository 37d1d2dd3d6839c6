// The tiles of players on the page where the user selects the eleven.
#pragma once
#include "foundation/Choices.h"

struct PlayerCard;

class CPlayerSelectionTile : public CUiUpdateButtonElements {
public:
    // `m_TxtSkill` names the skill whose score `m_TxtOverallAttributes` shows
    Ref<Label> m_TxtPlayerName, m_TxtOverallAttributes, m_TxtPlayerDetails, m_TxtSkill;
    Ref<Picture> m_PlayerTypeIcon, m_Face, m_OverSeasIcon;
    Ref<SceneObject> m_AllRounderObj, m_AllRounderScorePanel; // for all-rounders: batting and bowling, with a score each
    Ref<Label> m_TxtAllRounderBatsman, m_TxtAllRounderBowler, m_TxtAllRounderScore2;
    bool m_IsSelected = false;

    void OnSelect(bool doScaling) override;
    void OnUnselect(bool doScaling) override;
    virtual void Initialize(const PlayerCard& card, Colour teamColour);
    virtual void UpdatePlayerDetails(const PlayerCard& card);

private:
    void ScaleBackground(float scale);
};

class CPlaying11SelectionTile : public CPlayerSelectionTile {
public:
    Ref<SceneObject> m_CaptainObj;
    // despite its name, true for a second wicketkeeper, who does not keep and is shown as a batsman
    bool m_ForceShowWicketKeeperIcon = false;

    void UpdatePlayerDetails(const PlayerCard& card) override;
    void SetCaptainDisplay(const PlayerCard& card);
};
