#pragma once
#include "data/CGameSettings_Cards.h"
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class CSwapPanelNew;
class Label;
class Picture;
class Touchable;
enum class CQBModelPlayer_EPlayerType;
struct PlayerCard;
struct Sprite;

class CSwapPlayerTile : public Behaviour { // a tile of `CSwapPanelNew`
public:
    Ref<CSwapPanelNew> m_SwapPanel;
    int m_PlayerId = 0;
    Ref<Label> m_TxtPlayerName;
    Ref<Picture> m_Background, m_IcoPlayerType;
    Ref<Touchable> m_Btn;
    Colour m_SelectedTextColor, m_UnselectedTextColor{0, 0, 1, 1};
    std::shared_ptr<const Sprite> m_SelectedSprite, m_UnselectedSprite;
    Colour m_SelectedBackground, m_UnselectedBackground; // tint of the background image, or its colour if there is no image

    void OnPlayerSelect();
    void OnPlayerUnselect() { ShowSelected(false); }
    void SetInfo(Ref<CSwapPanelNew> page, const PlayerCard& card);
    void EnableButton(bool isEnabled);
    const PlayerCard* GetPlayerCard() const; // points into the page's list of cards; null if the list has no such player
    void OnBeginDrag();
    void OnDrop();
    // A dragged tile ignores touches, so that the tile below it receives the drop.
    void SetIgnoresTouches(bool isIgnored);

protected:
    void Start() override;

private:
    void ShowSelected(bool isSelected);
    Vec2 DragOffset{0}; // how far the finger has moved since it touched the tile
};

// Shows the eleven and the substitutes side by side. The user selects one of each and swaps them, or drags one onto the other.
// Only players of the same role can be swapped.
class CSwapPanelNew : public VQ_UIPage {
public:
    static constexpr int m_MaxAttributeValue = 100;

    // These members are set in the layout.
    Ref<SceneObject> m_BtnSwap, m_Template, m_Playing11Content, m_SubstituteContent, m_EmptyTemplate;
    Ref<Label> m_TxtTotalAttributesValue;
    Ref<SceneObject> m_IcoBatsman, m_IcoBowler, m_IcoWicketKeeper;

    CGameSettings::PlayerCards m_PlayerCardList;
    std::vector<Ref<CSwapPlayerTile>> m_SubstitutePlayers;
    Ref<CSwapPlayerTile> m_SelectedPlaying11, m_SelectedSubstitute;
    bool m_IsDragging = false, m_SwapComplete = false;
    Ref<CSwapPlayerTile> m_DraggingTile;
    Ref<SceneObject> m_DraggingTileTransform; // the parent of the dragged tile before the drag
    int m_SiblingIndex = 0;

    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void SetPlayerInfo(CSwapPlayerTile& tile, const PlayerCard& card);
    void OnPlayerSelect(Ref<CSwapPlayerTile> tile);
    void FilterInteractableSubstitutePlayers(CQBModelPlayer_EPlayerType role);
    Task<> OnSwapClick();
    void Swap() { OnSwapClick(); } // for the swap button of its layout, which no longer exists
    void OnClickBack();
    void OnPlayerTileBeginDrag(Ref<CSwapPlayerTile> tile);
    Task<> OnDrop(Ref<CSwapPlayerTile> tile);
    void Clear();

private:
    Task<> LoadAndShowPlayers();
    void ClearSelection();
    void UpdateSwapButton();
    bool SwapCards(const CSwapPlayerTile& one, const CSwapPlayerTile& other);
    int TimesOpened = 0;
};
