#include "older/CSwapPanelNew.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;

// --- A tile

void CSwapPlayerTile::Start() {
    const auto area = Object().Get<TouchArea>();
    if (!area) return;
    area->Pressed.Add(this, [this](const Touch&) { DragOffset = Vec2(0); });
    area->Dragged.Add(this, [this](const Touch& touch) {
        DragOffset += touch.Delta;
        if (m_SwapPanel && !m_SwapPanel->m_IsDragging && glm::length(DragOffset) > 12) OnBeginDrag();
    });
    area->Released.Add(this, [this](const Touch& touch) {
        if (!m_SwapPanel || m_SwapPanel->m_DraggingTile != Ref<CSwapPlayerTile>(this)) {
            if (glm::length(DragOffset) <= 12) OnPlayerSelect();
            return;
        }
        const auto below = TouchedElementAt(touch.Pixel);
        if (const auto tile = below ? below->InParents<CSwapPlayerTile>() : Ref<CSwapPlayerTile>()) tile->OnDrop();
    });
}
void CSwapPlayerTile::SetIgnoresTouches(bool isIgnored) {
    if (const auto group = Object().Get<Group>()) group->TakesTouches = !isIgnored;
}
void CSwapPlayerTile::ShowSelected(bool isSelected) {
    if (m_TxtPlayerName) m_TxtPlayerName->Tint = isSelected ? m_SelectedTextColor : m_UnselectedTextColor;
    if (!m_Background) return;
    m_Background->Shown = isSelected ? m_SelectedSprite : m_UnselectedSprite;
    m_Background->Tint = isSelected ? m_SelectedBackground : m_UnselectedBackground;
}
void CSwapPlayerTile::OnPlayerSelect() {
    ShowSelected(true);
    if (m_SwapPanel) m_SwapPanel->OnPlayerSelect(this);
}
void CSwapPlayerTile::SetInfo(Ref<CSwapPanelNew> page, const PlayerCard& card) {
    m_SwapPanel = page;
    page->SetPlayerInfo(*this, card);
}
void CSwapPlayerTile::EnableButton(bool isEnabled) {
    if (m_Btn) m_Btn->IsUsable = isEnabled;
    if (m_Background) m_Background->TakesTouches = isEnabled;
}
const PlayerCard* CSwapPlayerTile::GetPlayerCard() const {
    return m_SwapPanel && m_SwapPanel->m_PlayerCardList ? SquadPages::FindCard(m_SwapPanel->m_PlayerCardList, m_PlayerId)
                                                        : nullptr;
}
void CSwapPlayerTile::OnBeginDrag() {
    if (m_SwapPanel) m_SwapPanel->OnPlayerTileBeginDrag(this);
}
void CSwapPlayerTile::OnDrop() {
    if (m_SwapPanel) m_SwapPanel->OnDrop(this);
}

// --- The page

void CSwapPanelNew::Init() {
    VQ_UIPage::Init();
    LoadAndShowPlayers();
}
Task<> CSwapPanelNew::LoadAndShowPlayers() {
    const Ref<CSwapPanelNew> self(this);
    const int showing = ++TimesOpened;
    Clear();
    const auto cards = co_await SquadPages::LoadSquadCards();
    if (!self || showing != TimesOpened) co_return;
    m_PlayerCardList = cards;
    for (const PlayerCard& card : *cards) {
        const auto tile =
            MatchPages::AddRow<CSwapPlayerTile>(m_Template, card.m_IsInPlaying11 ? m_Playing11Content : m_SubstituteContent);
        tile->SetInfo(this, card);
        tile->OnPlayerUnselect();
        if (!card.m_IsInPlaying11)
            m_SubstitutePlayers.push_back(tile);
        else if (!m_SelectedPlaying11)
            tile->OnPlayerSelect();
    }
    if (const auto* card = m_SelectedPlaying11 ? m_SelectedPlaying11->GetPlayerCard() : nullptr)
        FilterInteractableSubstitutePlayers(card->m_playerType);
}
void CSwapPanelNew::Clear() {
    m_PlayerCardList = nullptr;
    m_SubstitutePlayers.clear();
    SquadPages::DestroyChildren(m_Playing11Content);
    SquadPages::DestroyChildren(m_SubstituteContent);
    m_SelectedPlaying11 = m_SelectedSubstitute = m_DraggingTile = {};
    m_IsDragging = m_SwapComplete = false;
    Show(m_EmptyTemplate, false);
    UpdateSwapButton();
}
void CSwapPanelNew::SetPlayerInfo(CSwapPlayerTile& tile, const PlayerCard& card) {
    tile.m_PlayerId = card.m_PlayerId;
    WriteText(tile.m_TxtPlayerName,
              CUtilities::ToUpper(card.m_PlayerName.empty() ? SquadPages::NameOf(card.m_PlayerId) : card.m_PlayerName));
    tile.Object().SetLocalScale(Vec3(1));
    SquadPages::ShowRoleIcon(tile.m_IcoPlayerType, card.m_PlayerId);
}

void CSwapPanelNew::UpdateSwapButton() { Show(m_BtnSwap, m_SelectedPlaying11 && m_SelectedSubstitute); }
void CSwapPanelNew::OnPlayerSelect(Ref<CSwapPlayerTile> tile) {
    const auto* card = tile->GetPlayerCard();
    auto& selected = card && card->m_IsInPlaying11 ? m_SelectedPlaying11 : m_SelectedSubstitute;
    if (!card || selected == tile) return;
    if (const auto before = std::exchange(selected, tile)) before->OnPlayerUnselect();
    if (card->m_IsInPlaying11) {
        FilterInteractableSubstitutePlayers(card->m_playerType);
        const auto* other = m_SelectedSubstitute ? m_SelectedSubstitute->GetPlayerCard() : nullptr;
        if (other && other->m_playerType != card->m_playerType) std::exchange(m_SelectedSubstitute, {})->OnPlayerUnselect();
    }
    UpdateSwapButton();
}
void CSwapPanelNew::FilterInteractableSubstitutePlayers(CQBModelPlayer_EPlayerType role) {
    for (const auto& tile : m_SubstitutePlayers)
        if (const auto* card = tile ? tile->GetPlayerCard() : nullptr) tile->EnableButton(card->m_playerType == role);
}
void CSwapPanelNew::ClearSelection() {
    for (auto* selected : {&m_SelectedPlaying11, &m_SelectedSubstitute})
        if (const auto tile = std::exchange(*selected, {})) tile->OnPlayerUnselect();
    UpdateSwapButton();
}
bool CSwapPanelNew::SwapCards(const CSwapPlayerTile& one, const CSwapPlayerTile& other) {
    const auto *first = one.GetPlayerCard(), *second = other.GetPlayerCard();
    if (!first || !second || first->m_IsInPlaying11 == second->m_IsInPlaying11 || first->m_playerType != second->m_playerType)
        return false;
    const auto& [leaves, comes] =
        first->m_IsInPlaying11 ? std::pair(one.m_PlayerId, other.m_PlayerId) : std::pair(other.m_PlayerId, one.m_PlayerId);
    return SquadPages::SwapPlayers(m_PlayerCardList, leaves, comes);
}
Task<> CSwapPanelNew::OnSwapClick() {
    const auto playing = m_SelectedPlaying11, waiting = m_SelectedSubstitute;
    if (!playing || !waiting || !SwapCards(*playing, *waiting)) co_return;
    const int leaves = playing->m_PlayerId, comes = waiting->m_PlayerId;
    // The tiles stay where they are and swap their players.
    SetPlayerInfo(*playing, *SquadPages::FindCard(m_PlayerCardList, comes));
    SetPlayerInfo(*waiting, *SquadPages::FindCard(m_PlayerCardList, leaves));
    ClearSelection();
    co_await CGameSettings::SetPlayerCardsOnServer(CGameSettings::UserTeamID(), SquadPages::CopyCards(m_PlayerCardList));
}
void CSwapPanelNew::OnClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->OnSwapBackClick();
}

// --- Dragging

void CSwapPanelNew::OnPlayerTileBeginDrag(Ref<CSwapPlayerTile> tile) {
    if (m_IsDragging || !tile) return;
    m_IsDragging = true;
    m_SwapComplete = false;
    m_DraggingTile = tile;
    SceneObject& object = tile->Object();
    m_DraggingTileTransform = object.Parent();
    m_SiblingIndex = object.SiblingIndex();
    if (m_EmptyTemplate) {
        m_EmptyTemplate->SetParent(m_DraggingTileTransform, KeepTransform::Local);
        m_EmptyTemplate->SetSiblingIndex(m_SiblingIndex);
        Show(m_EmptyTemplate, true);
    }
    object.SetParent(&Object());
    tile->SetIgnoresTouches(true);
    ClearSelection();
}
void CSwapPanelNew::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    if (!m_IsDragging) return;
    if (!m_DraggingTile) {
        m_IsDragging = false;
        return;
    }
    if (!Pointer::WasReleased() && Pointer::IsHeld()) return m_DraggingTile->Object().SetPosition({Pointer::Pixel(), 0});
    m_IsDragging = false;
    m_DraggingTile->SetIgnoresTouches(false);
    if (!std::exchange(m_SwapComplete, false)) {
        SceneObject& object = m_DraggingTile->Object();
        Show(m_EmptyTemplate, false);
        object.SetParent(m_DraggingTileTransform, KeepTransform::Local);
        object.SetSiblingIndex(m_SiblingIndex);
        m_DraggingTile->EnableButton(true);
    }
    m_DraggingTile = {};
}
Task<> CSwapPanelNew::OnDrop(Ref<CSwapPlayerTile> tile) {
    const auto dragged = m_DraggingTile;
    if (!dragged || !tile || dragged == tile || !SwapCards(*dragged, *tile)) co_return;
    std::ranges::replace(m_SubstitutePlayers, tile->GetPlayerCard()->m_IsInPlaying11 ? tile : dragged,
                         tile->GetPlayerCard()->m_IsInPlaying11 ? dragged : tile);
    SceneObject &comes = dragged->Object(), &goes = tile->Object();
    const auto place = goes.Parent();
    const int index = goes.SiblingIndex();
    Show(m_EmptyTemplate, false);
    goes.SetParent(m_DraggingTileTransform, KeepTransform::Local);
    goes.SetSiblingIndex(m_SiblingIndex);
    comes.SetParent(place, KeepTransform::Local);
    comes.SetSiblingIndex(index);
    dragged->EnableButton(true);
    m_SwapComplete = true;
    co_await CGameSettings::SetPlayerCardsOnServer(CGameSettings::UserTeamID(), SquadPages::CopyCards(m_PlayerCardList));
}

class SwapPlayers : public Behaviour { // one player in an obsolete layout of the swap page
public:
    Ref<Label> playerName;
    Ref<Picture> playerImage;
    int battingStat = 0, bowlingStat = 0, fieldingStat = 0;
};

DESCRIBE(SwapPlayers, playerName, playerImage, battingStat, bowlingStat, fieldingStat)
DESCRIBE(CSwapPlayerTile, m_TxtPlayerName, m_Background, m_IcoPlayerType, m_Btn, m_SelectedTextColor, m_UnselectedTextColor,
         m_SelectedSprite, m_UnselectedSprite, m_SelectedBackground, m_UnselectedBackground)
DESCRIBE_ACTIONS(CSwapPlayerTile, OnPlayerSelect)
DESCRIBE(CSwapPanelNew, m_BtnSwap, m_Template, m_Playing11Content, m_SubstituteContent, m_EmptyTemplate,
         m_TxtTotalAttributesValue, m_IcoBatsman, m_IcoBowler, m_IcoWicketKeeper)
DESCRIBE_ACTIONS(CSwapPanelNew, Swap, OnClickBack)
