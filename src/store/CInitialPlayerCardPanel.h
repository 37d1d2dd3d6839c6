// Cards of players as they were first given out, and what else belonged to decks of them.
#pragma once
#include "flow/SmallStates.h"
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
    VQ_UIPage_EUIPageId PageNow() const override; // none before there are teams
};
PAGE_STATE(CCradDeckManagementState);

class UIPlayerCard : public Behaviour { // with the skills of its player
public:
    Ref<Label> m_Power, m_Range, m_Elevation, m_Timing, m_Speed, m_Swing, m_Precision, m_Accuracy, m_Agility, m_Endurance;
    Ref<Label> m_CurrentLevel, m_RequiredCardsForNextLevel, m_RequiredCoinsForNextLevel, m_NextLevelCardRequiremnt;
    void SetCardData(const PlayerCard&, int, int) {} // what it shows was never settled
    void OnEneryButtonPress() {}
};
