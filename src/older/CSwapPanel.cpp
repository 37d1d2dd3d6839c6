#include "older/CSwapPanel.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/PlayingElevenConfig.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/PageStates.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;

namespace {
constexpr int SubstitutesPerPage = 8;

Ref<CSwapPlayerRState> FindSwapPlayerState() {
    return CGameFSM::S_FSM->GetStateByTransitionEvent<CSwapPlayerRState>(CGameState_StateEvents::SWAP_PLAYER_STATE);
}
// The main player is on the left, at half the height of the screen.
bool IsPointerOverMainPlayer() {
    const Vec2 pixel = Pointer::Pixel(), screen = Device::ScreenSize();
    return pixel.x > 0 && pixel.x < 0.23f * screen.x && pixel.y > 0.3f * screen.y && pixel.y < 0.8f * screen.y;
}
} // namespace

// --- A tile

void CSubstitutePlayer::Start() {
    if (const auto area = Object().Get<TouchArea>()) {
        area->Dragged.Add(this, [this](const Touch&) { onclickDrag(); });
        area->Released.Add(this, [this](const Touch&) { onClickPointerUp(); });
    }
}
Task<> CSubstitutePlayer::Initialize() {
    const Ref<CSubstitutePlayer> self(this);
    prevPos = Object().LocalPosition();
    if (!playerCardsList || playerCardsList->empty()) {
        const auto cards = co_await SquadPages::LoadSquadCards();
        if (!self) co_return;
        playerCardsList = cards;
    }
    const int id = m_ID;
    if (const auto* card = SquadPages::FindCard(playerCardsList, id)) {
        m_BattingLevel = card->GetBattingScore();
        m_BowlingLevel = card->GetBowlingScore();
        m_FieldingLevel = card->GetFieldingScore();
        m_playerOverall = card->GetOverAllScore();
        WriteText(playerOverall, m_playerOverall);
    }
    SquadPages::ShowPhoto(m_PlayerImage, id);
    SquadPages::ShowRoleIcon(m_playerType, id);
    WriteText(m_playerName, SquadPages::NameOf(id));
    Show(airplaneImage, false);
    Show(addIcon, !CGameSettings::GetPlayerOwn(id));
}
Task<> CSubstitutePlayer::CallAfterLoadingSquadCards(void (CSwapPanel::*call)(CSubstitutePlayer&)) {
    const Ref<CSubstitutePlayer> self(this);
    if (!playerCardsList || playerCardsList->empty()) {
        const auto cards = co_await SquadPages::LoadSquadCards();
        if (!self) co_return;
        playerCardsList = cards;
    }
    if (_cSwapPanelRef && SquadPages::FindCard(playerCardsList, m_ID)) ((*_cSwapPanelRef).*call)(*this);
}
void CSubstitutePlayer::onclickDrag() { CallAfterLoadingSquadCards(&CSwapPanel::drag); }
void CSubstitutePlayer::onClickPointerUp() { CallAfterLoadingSquadCards(&CSwapPanel::PointerUp); }
void CSubstitutePlayer::onClickSwap() {
    if (_cSwapPanelRef) _cSwapPanelRef->swap(this);
}

// --- The page

void CSwapPanel::Init() {
    VQ_UIPage::Init();
    IsSwapBeingSaved = false;
    const auto state = FindSwapPlayerState();
    player_ID = mainPlayer->m_ID = state ? state->LastPlayerClickID : 0;
    ShowMainPlayer();
    _subPage = 1;
    setSubstitutePlayerTiles(1);
}
Task<> CSwapPanel::ShowMainPlayer() {
    const Ref<CSwapPanel> self(this);
    mainPlayer->playerCardsList = nullptr;
    co_await mainPlayer->Initialize();
    if (!self) co_return;
    comparePlayers(*mainPlayer);
    const auto cards = co_await SquadPages::LoadSquadCards();
    if (self) overSeasPlayers = SquadPages::CountOverseasPlayersInEleven(cards);
}
void CSwapPanel::setSubstitutePlayerTiles(int page) { FillSubstituteSlots(page); }
Task<> CSwapPanel::FillSubstituteSlots(int page) {
    const Ref<CSwapPanel> self(this);
    const int filling = ++TileRebuildCount;
    const auto cards = co_await SquadPages::LoadSquadCards();
    if (!self || filling != TileRebuildCount) co_return;
    for (const auto& slot : _slotObjects) SquadPages::DestroyChildren(slot);
    _cSubstitutePlayerRef.clear();
    int waiting = 0;
    for (const PlayerCard& card : *cards) {
        if (card.m_IsInPlaying11 || waiting++ < (page - 1) * SubstitutesPerPage ||
            _cSubstitutePlayerRef.size() >= _slotObjects.size())
            continue;
        const auto tile = MatchPages::AddRow<CSubstitutePlayer>(tileTemplate, _slotObjects[_cSubstitutePlayerRef.size()]);
        tile->_cSwapPanelRef = this;
        tile->m_ID = card.m_PlayerId;
        tile->playerCardsList = cards;
        tile->Initialize();
        _cSubstitutePlayerRef.push_back(tile);
    }
    if (_cSubstitutePlayerRef.empty() && buyPlayerTile && !_slotObjects.empty())
        Instantiate(*buyPlayerTile, _slotObjects.front())->SetActive(true);
}
void CSwapPanel::ChangeSubstituePage(int by) {
    const auto& squad = CGameFSM::S_FSM->PlayerIds;
    const int waiting =
        static_cast<int>(std::ranges::count_if(squad, [](int id) { return CGameSettings::GetPlayerOwn(id); })) - 11;
    const int last = waiting / SubstitutesPerPage + (waiting % SubstitutesPerPage != 0);
    _subPage = std::min(std::max(_subPage + by, 1), last);
    setSubstitutePlayerTiles(_subPage);
}

void CSwapPanel::drag(CSubstitutePlayer& tile) {
    if (const auto slot = tile.Object().Parent()) slot->SetSiblingIndex(-1); // draws the tile above the others
    tile.Object().SetPosition({Pointer::Pixel(), 0});
    comparePlayers(IsPointerOverMainPlayer() ? tile : *mainPlayer);
}
void CSwapPanel::PointerUp(CSubstitutePlayer& tile) {
    if (IsPointerOverMainPlayer()) {
        swap(&tile);
        return;
    }
    comparePlayers(*mainPlayer);
    tile.Object().SetLocalPosition(tile.prevPos);
}
void CSwapPanel::comparePlayers(const CSubstitutePlayer& tile) {
    const auto show = [](const Ref<Label>& label, int value, int own) {
        WriteText(label, value);
        if (label) label->Tint = value > own ? Colour{0, 1, 0, 1} : value < own ? Colour{1, 0, 0, 1} : Colour{0, 0, 0, 1};
    };
    show(battingSkill, tile.m_BattingLevel, mainPlayer->m_BattingLevel);
    show(bowlingSkill, tile.m_BowlingLevel, mainPlayer->m_BowlingLevel);
    show(fieldingSkill, tile.m_FieldingLevel, mainPlayer->m_FieldingLevel);
}

Task<> CSwapPanel::swap(Ref<CSubstitutePlayer> tile) {
    const Ref<CSwapPanel> self(this);
    MenuSounds::PlayClick();
    const auto goBack = [&] { tile->Object().SetLocalPosition(tile->prevPos); };
    if (IsSwapBeingSaved) co_return goBack();
    const auto game = CGameFSM::S_FSM;
    const int leaves = mainPlayer->m_ID, comes = tile->m_ID;
    const int more = game->IsPlayerOverSeas(comes) - game->IsPlayerOverSeas(leaves);
    if (overSeasPlayers >= PlayingElevenConfig::NoOfOverseas.Max && more > 0) {
        SquadPages::ShowFloatingText("CAN'T SELECT MORE THAN 4 OVERSEAS PLAYERS");
        comparePlayers(*mainPlayer);
        co_return goBack();
    }
    IsSwapBeingSaved = true;
    auto cards = co_await SquadPages::LoadSquadCards();
    if (!self) co_return;
    const bool isSwapped = SquadPages::SwapPlayers(cards, leaves, comes);
    if (isSwapped) co_await CGameSettings::SetPlayerCardsOnServer(CGameSettings::UserTeamID(), cards);
    if (!self) co_return;
    IsSwapBeingSaved = false;
    if (!tile) co_return;
    goBack();
    if (!isSwapped) co_return;
    std::swap(mainPlayer->m_ID, tile->m_ID);
    for (const auto& changed : {mainPlayer, tile}) {
        changed->playerCardsList = cards;
        changed->Initialize();
    }
    if (const auto state = FindSwapPlayerState()) state->LastPlayerClickID = mainPlayer->m_ID;
    comparePlayers(*mainPlayer);
    overSeasPlayers += more;
    CGameSettings::SetTeamOverallValue();
}

void CSwapPanel::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    if (!m_SwapTutorialHand || !m_SwapTutorialHand->IsActive()) return;
    Vec3 place = m_SwapTutorialHand->LocalPosition();
    place.y += m_SwapHandAnimSpeed * a_fDeltaTime;
    m_SwapTutorialHand->SetLocalPosition(place.y > 20 ? Vec3(place.x, -375, 0) : place);
}
void CSwapPanel::OnClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->OnSwapBackClick();
}
void CSwapPanel::OnClickStore() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToStore();
}

DESCRIBE(CSubstitutePlayer, m_PlayerImage, m_playerType, m_playerName, playerOverall, addIcon, airplaneImage)
DESCRIBE_ACTIONS(CSubstitutePlayer, onclickDrag, onClickPointerUp, onClickSwap)
DESCRIBE(CSwapPanel, mainPlayer, _slotObjects, tileTemplate, buyPlayerTile, m_SwapTutorialHand, battingSkill, bowlingSkill,
         fieldingSkill, m_SwapHandAnimSpeed)
DESCRIBE_ACTIONS(CSwapPanel, PreviousSubstitutes, NextSubstitutes, OnClickBack, OnClickStore)
