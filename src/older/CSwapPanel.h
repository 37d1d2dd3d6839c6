#pragma once
#include "data/CGameSettings_Cards.h"
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class CSwapPanel;
class Label;
class Picture;

class CSubstitutePlayer : public Behaviour { // a tile of `CSwapPanel`: the selected player or a substitute
public:
    int m_ID = 0;
    Ref<CSwapPanel> _cSwapPanelRef;
    Vec3 prevPos{0}; // the tile's own position, to which it returns after a drag
    int m_BattingLevel = 0, m_BowlingLevel = 0, m_FieldingLevel = 0, m_playerOverall = 0;
    CGameSettings::PlayerCards playerCardsList;
    Ref<Picture> m_PlayerImage, m_playerType;
    Ref<Label> m_playerName, playerOverall;
    Ref<SceneObject> addIcon, airplaneImage;

    Task<> Initialize();
    void onclickDrag();
    void onClickPointerUp();
    void onClickSwap();

protected:
    void Start() override;

private:
    Task<> CallAfterLoadingSquadCards(void (CSwapPanel::*call)(CSubstitutePlayer&));
};

// Shows one player of the eleven beside the substitutes. The user drags a substitute onto the player to swap them.
class CSwapPanel : public VQ_UIPage {
public:
    // These members are set in the layout.
    Ref<CSubstitutePlayer> mainPlayer;
    std::vector<Ref<SceneObject>> _slotObjects;
    Ref<SceneObject> tileTemplate, buyPlayerTile, m_SwapTutorialHand;
    Ref<Label> battingSkill, bowlingSkill, fieldingSkill;
    float m_SwapHandAnimSpeed = 400;

    std::vector<Ref<CSubstitutePlayer>> _cSubstitutePlayerRef;
    int player_ID = 0, overSeasPlayers = 0;
    int _subPage = 1;

    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void setSubstitutePlayerTiles(int page);
    void ChangeSubstituePage(int by);
    void PreviousSubstitutes() { ChangeSubstituePage(-1); }
    void NextSubstitutes() { ChangeSubstituePage(1); }
    void drag(CSubstitutePlayer& tile);
    void PointerUp(CSubstitutePlayer& tile);
    void comparePlayers(const CSubstitutePlayer& tile);
    Task<> swap(Ref<CSubstitutePlayer> tile);
    void OnClickBack();
    void OnClickStore();

private:
    Task<> ShowMainPlayer();
    Task<> FillSubstituteSlots(int page);
    int TileRebuildCount = 0;
    bool IsSwapBeingSaved = false;
};
