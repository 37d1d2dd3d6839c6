/*
 * Shows the seasons as a row of numbered tiles that slides in and out, and loads the lists of a
 * chosen season. SetSeasons builds the tiles, highlights the season played last, adds a locked
 * tile for the one to come and starts the slide; Init has to run before it to empty the list of
 * buttons. The loading of a season is shared by two paths: LoadSeason tells the user about a
 * failure in a popup, while GoOnWithMatchOfSeason returns the obstacle to its caller.
 */
#include "liveops/SeasonSelection.h"
#include "data/CGameSettings_Match.h"
#include "data/GameModeAssetName.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/WaitingCover.h"
#include "liveops/ZRTAcademyManager.h"
#include "liveops/ZRTVaultChallengeManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "menus/UnfinishedMatches.h"
#include "modes/SkillMatchData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchData.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"

using MatchPages::Show, MatchPages::WriteText;

void CSeasonButton::SetDetails(const SeasonDataInfo& season) {
    // SetName clears seasonId, so the id has to be set after it.
    SetName(CUtilities::ToUpper(season.SeasonName));
    seasonId = season.SeasonId;
    if (icon && !season.Picture.empty()) icon->Shown = Load<Sprite>("Pictures/" + season.Picture);
}
void CSeasonButton::SetName(const std::string& text) {
    WriteText(seasonText, text);
    seasonId.clear();
}
void CSeasonButton::SetSelected(bool isSelected) { Show(selected, isSelected); }
void CSeasonButton::OnClick() {
    // Calls a copy, because the callback may lead to this button being destroyed or given another
    // OnChosen while it still runs.
    if (const auto chosen = OnChosen) chosen();
}

void CSeasonSelectionPage::Init() {
    VQ_UIPage::Init();
    m_seasonButtons.clear();
}
void CSeasonSelectionPage::SetSeasons(const std::vector<SeasonDataInfo>& seasons) {
    SquadPages::DestroyChildren(m_ContentTrans);
    const auto tile = [this](const Ref<SceneObject>& original) {
        const auto object = MatchPages::AddRow(original, m_ContentTrans);
        return object->Get<CSeasonButton>();
    };
    for (const SeasonDataInfo& season : seasons) {
        const auto button = tile(m_seasonItemUnLocked);
        button->SetDetails(season);
        // The number comes from the length of the list before this button is added, so the first
        // tile gets 1.
        WriteText(button->numberText, std::to_string(m_seasonButtons.size() + 1));
        // The season is captured by value, since the caller's vector may be gone by the time of
        // the click.
        button->OnChosen = [this, season] {
            MenuSounds::PlayClick();
            OnSeasonButtonClicked(season);
        };
        m_seasonButtons.push_back(button);
    }
    HighlightSeasonButton(lastPlayedSeason);
    // With 4 seasons this tile reads "SEASON 5". It is not added to m_seasonButtons, so it has no
    // OnChosen and is never highlighted.
    tile(m_seasonItemLocked)->SetName("SEASON " + std::to_string(seasons.size() + 1));
    // Has to follow the locked tile, which also takes a share of the width.
    WidenTiles();
    ShowPanel();
}
// Widens the tiles if there are so few that they would leave a gap on a wide screen.
void CSeasonSelectionPage::WidenTiles() {
    const auto window = m_scrollRect ? m_scrollRect->Window : Ref<Rectangle>();
    const auto row = m_ContentTrans ? m_ContentTrans->Get<Row>() : Ref<Row>();
    if (!window || !row) return;
    std::vector<Ref<Preferred>> tiles;
    for (const auto& tile : m_ContentTrans->Children())
        if (const auto room = tile->IsActive() ? tile->Get<Preferred>() : Ref<Preferred>()) tiles.push_back(room);
    if (tiles.empty()) return;
    const auto count = static_cast<float>(tiles.size());
    // A window of 1000 with a spacing of 20 and 3 tiles gives (1000 - 40) / 3 = 320. A tile that
    // prefers 250 grows to 320, and one that prefers 400 keeps its size.
    const float share = (window->Extent().x - row->Spacing * (count - 1)) / count;
    for (const auto& room : tiles) room->Size.x = std::max(room->Size.x, share);
}
void CSeasonSelectionPage::HighlightSeasonButton(const std::string& id) {
    for (const auto& button : m_seasonButtons) button->SetSelected(button->seasonId == id);
}
void CSeasonSelectionPage::Slide(bool isIn, std::function<void()> then) {
    const auto content = m_ContentTrans ? m_ContentTrans->Get<Rectangle>() : Ref<Rectangle>();
    const auto window = m_scrollRect ? m_scrollRect->Window : Ref<Rectangle>();
    if (!content || !window) return;
    // ShowPanel turns the scroll view on again after the slide; HidePanel leaves it off.
    m_scrollRect->SetEnabled(false);
    const float away = window->Extent().x + 40;
    // A slide that is still running would otherwise go on changing the same position.
    CancelTweens(m_ContentTrans);
    // Set the position before the animation starts, so that the content does not appear at its final position first.
    content->Place.x = isIn ? away : 0;
    TweenValue<float>(m_ContentTrans, isIn ? away : 0, isIn ? 0 : away, m_AnimationDuration, [content](float x) {
        if (content) content->Place.x = x;
    }).Then(std::move(then));
}
void CSeasonSelectionPage::ShowPanel() {
    Slide(true, [self = Ref<CSeasonSelectionPage>(this)] {
        if (!self) return;
        self->m_scrollRect->SetEnabled(true);
        // The scroll position is set only now, because the slide itself ends at 0.
        const auto last =
            std::ranges::find(self->m_seasonButtons, self->lastPlayedSeason, [](const auto& button) { return button->seasonId; });
        // The locked tile is not counted, so it is the one that stands at progress 1. With 4
        // seasons, the third gives 2 / 4 = 0.5.
        const auto count = std::ssize(self->m_seasonButtons);
        if (last != self->m_seasonButtons.end() && count > 1)
            self->m_scrollRect->SetProgress(
                {static_cast<float>(last - self->m_seasonButtons.begin()) / static_cast<float>(count), 0});
    });
}
void CSeasonSelectionPage::HidePanel(std::function<void()> then) {
    // The callback owns the cover, so the cover is held at least until the slide is over.
    Slide(false, [then = std::move(then), cover = WaitingCover::Hold(1)] {
        if (then) then();
    });
}

namespace {
// Returns false without a popup, so that each caller can react in its own way. A match list that
// cannot be read is also logged, with its first problem or as missing if none was noted.
bool LoadListsOfSeason(const SeasonDataInfo& season, CGameFSM_EGameMode mode, std::string& matches) {
    if (!MatchSetUp::LoadTeams(mode, "", season.SeasonName)) return false;
    matches = PlatformServices::TitleDataText(season.MatchData);
    MatchListProblems problems;
    if (ReadMatchList(matches, season.MatchData, problems)) return true;
    LiveDocument::LogProblemOnce(season.MatchData, matches, problems.empty() ? "it is missing" : problems.front());
    return false;
}
} // namespace
bool CSeasonSelectionPage::LoadSeason(const SeasonDataInfo& season, CGameFSM_EGameMode mode, std::string& matches) {
    if (LoadListsOfSeason(season, mode, matches)) return true;
    CGameFSM::S_FSM->ShowCommingSoonPopup(CUtilities::ToUpper(season.SeasonName));
    return false;
}

template <class Series> GoOnObstacle GoOnWithMatchOfSeason(Series& series, const UnfinishedMatch& match) {
    const auto names = GameModeAssetName::Instance();
    series.Initialize(names ? PlatformServices::TitleDataText(names->GetSeasonDataJsonName(series.m_GameMode)) : "");
    // NotLoaded means that the data could not be read and the saved match is kept; EventOver means
    // that the data was read but the season or the match is no longer in it.
    if (series.m_SeasonData.empty()) return GoOnObstacle::NotLoaded;
    const auto season = std::ranges::find(series.m_SeasonData, match.Season, &SeasonDataInfo::SeasonId);
    if (season == series.m_SeasonData.end()) return GoOnObstacle::EventOver;
    std::string matches;
    if (!LoadListsOfSeason(*season, series.m_GameMode, matches)) return GoOnObstacle::NotLoaded;
    // Passes a copy, because the iterator points into m_SeasonData of the same series that is
    // being changed here.
    series.InitializeSeasonMatchData(SeasonDataInfo(*season), matches);
    const std::string& id = match.SavedMatch->m_CurrentLiveOpsMatchID;
    if (!series.FindMatch(id)) { // the season has other matches now
        SerializedSave::DeleteFile(match.SaveFile);
        return GoOnObstacle::EventOver;
    }
    series.PrepareMatchResume(id);
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}
// The template's body is visible only here, so each type of series needs its own line, or its
// callers will not link.
template GoOnObstacle GoOnWithMatchOfSeason(ZRTAcademyManager&, const UnfinishedMatch&);
template GoOnObstacle GoOnWithMatchOfSeason(ZRTVaultChallengeManager&, const UnfinishedMatch&);

DESCRIBE(CSeasonButton, icon, seasonText, numberText, selected)
DESCRIBE(CSeasonSelectionPage, m_ContentTrans, m_seasonItemLocked, m_seasonItemUnLocked, m_scrollRect, m_AnimationDuration)
DESCRIBE_ACTIONS(CSeasonButton, OnClick)
