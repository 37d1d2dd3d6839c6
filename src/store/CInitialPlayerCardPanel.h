// The page with the player cards of a new user, and other classes for player cards that the game no longer uses.
#pragma once
#include "flow/PageStates.h"
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;
struct PlayerCard;

class CInitialPlayerCardPanel : public VQ_UIPage {
public:
    Ref<SceneObject> m_PlayerCardTemplate, m_PlayerCardHolder;
    Ref<Label> m_TxtCoins, m_TxtTeamName;
    Ref<Picture> m_TeamIcon;
    void Init() override;
    void CreatePlayerTile(int playerId);
    void OnNextClick();
    void OnStop() override;
};
class CInitialPlayerCardPanelState : public CPageState {
public:
    CInitialPlayerCardPanelState();
    void OnEnter() override;

protected:
    VQ_UIPage_EUIPageId CurrentPage() const override; // `NONE_PAGE` until the teams are loaded
};
PAGE_STATE(CCradDeckManagementState);

class UIPlayerCard : public Behaviour { // card with all attributes of a player
public:
    Ref<Label> m_Power, m_Range, m_Elevation, m_Timing, m_Speed, m_Swing, m_Precision, m_Accuracy, m_Agility, m_Endurance;
    Ref<Label> m_CurrentLevel, m_RequiredCardsForNextLevel, m_RequiredCoinsForNextLevel, m_NextLevelCardRequiremnt;
    void SetCardData(const PlayerCard&, int, int) {} // empty, because no page fills this card
    void OnEneryButtonPress() {}
};
