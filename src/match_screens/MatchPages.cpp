/*
 * Small helpers that the match pages call to write texts, show and hide parts, fill lists,
 * describe teams and overs, and draw fielders and balls. They keep no state of their own and work
 * on the widgets passed in. The exception is the flag `m_isFieldingPresetsSetOnUI` in
 * `CGameSettings`, which `PlaceFielderIcons` clears when the icons have arrived. The functions
 * that take a team id get their data from `FindTeam` and have a fallback for an unknown team.
 */
#include "match_screens/MatchPages.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/Overs.h"
#include "platform/assets/Assets.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Layout.h"
#include "platform/rendering/Rendering.h"
#include "presentation/figure/Kits.h"
#include "scoring/CMatchDataVO.h"

void MatchPages::WriteText(const Ref<Label>& label, const std::string& text) {
    if (label) label->Text = text;
}
void MatchPages::WriteText(const Ref<Label>& label, int number) { WriteText(label, std::to_string(number)); }
void MatchPages::Show(const Ref<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}
void MatchPages::Show(const Ref<Behaviour>& widget, bool isShown) {
    if (widget) widget->Object().SetActive(isShown);
}
void MatchPages::RemoveRows(const Ref<SceneObject>& list) {
    // The loop runs over a copy of the children, because destroying a row changes the list itself.
    if (list)
        for (const auto& row : std::vector(list->Children())) DestroyNow(row);
}
Ref<SceneObject> MatchPages::AddRow(const Ref<SceneObject>& original, const Ref<SceneObject>& list) {
    // Unlike the list, `original` is dereferenced here, so it must not be null.
    const auto row = Instantiate(*original, list);
    row->SetActive(true);
    return row;
}
namespace {
// Also gives null while there is no `DataManager`, so callers have to check the result.
std::shared_ptr<QWTeamData> FindTeam(int id) {
    return DataManager::Instance() ? DataManager::Instance()->GetTeamDataByID(id, CGameSettings::TeamIdMode::DefaultMode)
                                   : nullptr;
}
} // namespace
std::string MatchPages::TeamName(int teamId, const char* otherwise) {
    const auto team = FindTeam(teamId);
    // `otherwise` is returned as it is, not in capitals. It must not be null, since it becomes a
    // string.
    return team ? CUtilities::ToUpper(team->Name) : otherwise;
}
void MatchPages::ShowFlag(const Ref<Picture>& picture, int teamId) {
    const auto team = FindTeam(teamId);
    // An unknown team clears the picture, so that no flag of an earlier team remains.
    if (picture) picture->Shown = team ? Load<Sprite>("Country/Flags/" + team->Flag) : nullptr;
}
std::string MatchPages::KitNameOf(int teamId, int against) {
    const auto team = FindTeam(teamId), other = FindTeam(against);
    if (!team) return "";
    // If `against` is unknown, as with the default -1, there is nothing to compare with and the
    // team's usual kit is named. An unknown `teamId` gives an empty name.
    return CUtilities::ToLower(other ? ChooseKitAgainst(team->AssetExtension, other->AssetExtension) : team->AssetExtension);
}
Colour MatchPages::ColourOf(const CMatchDataVO& side) {
    // The dress name is put into small letters for the lookup, the same form that `KitNameOf`
    // returns.
    if (IsAwayKit(side.m_strDressName)) return KitFor(CUtilities::ToLower(side.m_strDressName)).Shirt;
    return DataManager::Instance()->GetTeamColorCodeByTeamName(side.m_TeamFullName);
}
VQ_UIPage_EUIPageId MatchPages::ScoreDisplayPage() { return CurrentMode().ScoreDisplayPage; }
void MatchPages::HideScoreDisplay() { VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::INGAME_SCORE_HUD_PAGE); }
std::string MatchPages::OversText(int balls) {
    return std::to_string(Overs::CompletedIn(balls)) + "." + std::to_string(balls % Overs::BallsPerOver());
}
// 17 balls give "2.5": 17 / 6 is 2 and the remainder is 5.
std::string MatchPages::SixBallOversText(int balls) { return std::to_string(balls / 6) + "." + std::to_string(balls % 6); }
void MatchPages::PlaceFielderIcons(const std::vector<Ref<SceneObject>>& signs, const std::vector<Ref<SceneObject>>& fielders,
                                   const std::function<Vec3(Vec3)>& onMap, float seconds, bool glide) {
    const size_t count = std::min(signs.size(), fielders.size());
    // Icons and fielders are paired by index. With 11 icons and 9 fielders the last two icons are
    // hidden, as is an icon whose fielder is null.
    for (size_t i = 0; i < signs.size(); ++i) Show(signs[i], i < count && fielders[i]);
    for (size_t i = 0; i < count; ++i) {
        const auto spot = signs[i] ? signs[i]->Get<Rectangle>() : Ref<Rectangle>();
        if (!spot || !fielders[i]) continue;
        const Vec2 to(onMap(fielders[i]->Position()));
        if (!glide) {
            spot->Place = to;
            continue;
        }
        // The movement starts from where the icon is now, so a new field can be set without first
        // putting the icons back.
        auto way = TweenValue(signs[i], spot->Place, to, seconds, [spot](Vec2 place) { spot->Place = place; });
        // All icons move for the same time, so the end of the first one's movement stands for all
        // of them.
        if (i == 0) way.Then([] { CGameSettings::m_isFieldingPresetsSetOnUI = false; });
    }
    // With nothing to move, no tween would clear the flag, so it is cleared here.
    if (glide && count == 0) CGameSettings::m_isFieldingPresetsSetOnUI = false;
}
void MatchPages::ShowBallSymbols(const std::vector<std::string>& balls, size_t most, std::vector<Ref<RunTemplate>>& strip,
                                 Ref<SceneObject> original, Ref<SceneObject> container) {
    // The symbols are kept in `strip` and used again, so what they showed before has to be reset
    // first.
    for (const auto& ball : strip) ball->Reset();
    // With 9 balls and `most` 6, `first` is 3, so balls 3 to 8 go into places 0 to 5 of the strip.
    const size_t first = balls.size() > most ? balls.size() - most : 0;
    for (size_t i = first; i < balls.size(); ++i) {
        // The strip grows by at most one symbol per step, so the index can reach its size but
        // never pass it.
        if (i - first == strip.size()) strip.push_back(Instantiate(*original, container)->Get<RunTemplate>());
        auto& ball = *strip[i - first];
        ball.Object().Name = balls[i] + "run";
        ball.Init(balls[i]);
        ball.Object().SetActive(true);
    }
    // "4NB" takes more room than "4", so fewer symbols fit if the over has many extras.
    const auto area = container->Get<Rectangle>();
    const auto row = container->Get<Row>();
    if (!area || !row) return;
    float left = area->Extent().x;
    // Goes from the newest ball to the oldest, so that the oldest ones are hidden when room runs
    // out. The test comes before the decrement, which ends the unsigned count properly at 0.
    for (size_t i = balls.size() - first; i-- > 0;) {
        left -= PreferredSize(strip[i]->Object()).x + row->Spacing;
        // The spacing is added back because the leftmost symbol needs no gap before it. With
        // symbols of 30 and a spacing of 10, a width of 110 leaves 70, 30 and -10, and -10 + 10 is
        // 0, so three fit exactly. With a width of 100 the third is hidden.
        if (left + row->Spacing < 0) strip[i]->Object().SetActive(false);
    }
}
