/*
 * Lets the user pick the two teams, with arrows on two cards or with a scrolling row of flags. A
 * new team for the user also draws a new opponent and refreshes the opponent's card. The row keeps
 * its flags, their resting positions and their scales in three lists that share one index:
 * OnEnable rebuilds them, and FixedUpdate scales the flags, snaps the row to one of them and
 * reports a changed choice through SelectedTeamChanged.
 */
#include "multiplayer/TeamPickers.h"

#include "data/DataManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

namespace {
// In layout units per second: below this speed, the row of flags stops at the nearest flag.
constexpr float MaxScrollSpeedForSnapping = 400;
// Covers a smoothed share of the way: a part of 0.25 gives 0.0625 * 2.5, so from 0 to 100 it
// returns about 15.6. The clamp prevents overshooting in a long step.
float EaseTowards(float from, float to, float part) {
    const float way = std::clamp(part, 0.0f, 1.0f);
    return from + (to - from) * way * way * (3 - 2 * way);
}
void Bind(Team& card) {
    for (const auto& [arrow, step] : {std::pair(card.next, &Team::ClickedOnNext), {card.previous, &Team::ClickedOnPrevious}})
        if (arrow && arrow->Clicked.IsEmpty()) // binds each arrow only once, although the page may be shown several times
            arrow->Clicked.Add(Ref<Behaviour>(&card), [&card, step] {
                MenuSounds::PlayClick();
                (card.*step)();
            });
}
} // namespace

void UserProfile::Initialize() {
    SetProfileInformation(userId());
    Bind(*this);
}
// Stores the user's team before the opponent is drawn, so the draw already sees the new team.
// Initialize comes through here too, and so draws a new opponent even if the team is unchanged.
void UserProfile::SetProfileInformation(int teamId) {
    Team::SetProfileInformation(teamId);
    SetUserId(teamId);
    SetOpponentId(GetRandomOpponentId());
    if (const auto other = teamSelectionPage->OpponentProfile) other->SetProfileInformation(opponentId());
}
void OpponentProfile::Initialize() {
    SetProfileInformation(opponentId());
    Bind(*this);
}
// Skips the user's own team. If the opponent has team 4, the user team 5 and the step counts up,
// the first step gives 5 and the second one 6.
void OpponentProfile::SelectAdjacentTeam(int (Team::*step)(int) const) {
    int team = (this->*step)(opponentId());
    if (team == userId()) team = (this->*step)(team);
    SetOpponentId(team);
    SetProfileInformation(team);
}

void SnapScrollingController::OnEnable() {
    const auto& teams = DataManager::Instance()->teamsData;
    TeamIds.clear();
    for (const auto& team : teams) TeamIds.push_back(team->ID);
    panCount = static_cast<int>(TeamIds.size());
    DestroyAllContent();
    for (const auto& team : teams) {
        const auto flag = instPans.emplace_back(Instantiate(*panPrefab, Ref<SceneObject>(&Object())));
        flag->SetActive(true);
        flag->Name = team->Name;
        const auto place = flag->Get<Rectangle>();
        if (instPans.size() > 1)
            place->Place.x =
                instPans[instPans.size() - 2]->Get<Rectangle>()->Place.x + place->Extent().x + static_cast<float>(panOffset);
        // The content has to move left to bring a flag on the right to the middle, so positions
        // are negated. With flags 100 wide, an offset of 20 and the first one at 0, the flags lie
        // at 0, 120 and 240, and their positions are 0, -120 and -240.
        pansPos.push_back(instPans.size() > 1 ? -place->Place : Vec2(0));
        pansScale.emplace_back(1);
        const auto pictures = flag->InChildren<Picture>();
        if (pictures.size() > 1) pictures[1]->Shown = DataManager::Instance()->GetTeamIconByID(team->ID);
        if (const auto button = flag->Get<Button>())
            button->Clicked.Add(Ref<Behaviour>(this),
                                [this, pan = static_cast<int>(instPans.size()) - 1] { SelectTeamFlag(pan); });
    }
    // Keeps the last choice if it still exists: with only five teams left, index 7 becomes 4. The
    // inner maximum keeps the range valid when there are no teams.
    ScrollTargetFlagIndex = selectedPanID = lastSelectedPanID = std::clamp(lastSelectedPanID, 0, std::max(0, panCount - 1));
    if (SelectedTeamChanged) SelectedTeamChanged(selectedPanID);
}
void SnapScrollingController::DestroyAllContent() {
    for (const auto& child : Object().Children()) Destroy(child);
    instPans.clear();
    pansPos.clear();
    pansScale.clear();
}
float SnapScrollingController::ScaleAt(float distance) const {
    // With a scaleOffset of 1 and a panOffset of 50, a flag keeps its full size up to a distance
    // of 50, has two thirds of it at 75, and half from 100 on. The first case avoids a division by
    // zero.
    return distance <= 0 ? 1 : std::clamp(scaleOffset * static_cast<float>(panOffset) / distance, 0.5f, 1.0f);
}
void SnapScrollingController::ScrollTo(int pan) {
    if (pan == lastSelectedPanID || pan < 0 || pan >= panCount) return;
    // Already counts as the last choice, so FixedUpdate does not report it a second time when the
    // row arrives.
    lastSelectedPanID = pan;
    if (!isScrolling) ScrollTargetFlagIndex = pan; // otherwise the user is about to choose a flag with his finger
}
void SnapScrollingController::SelectTeamFlag(int pan) {
    ScrollTo(pan);
    // Reports every tap, even one on the flag that is already chosen, for which ScrollTo does
    // nothing.
    if (SelectedTeamChanged) SelectedTeamChanged(pan);
}
void SnapScrollingController::FixedUpdate() {
    if (instPans.empty() || !contentRect || !scrollRect) return;
    // Half the window's width is left free on both sides, so that the outer flags reach the middle, too.
    const float width = scrollRect->Window->Extent().x;
    Object().Get<Rectangle>()->Place.x = width / 2;
    // The last position is negative or zero, so this adds the length of the row: 600 - (-240)
    // gives 840.
    contentRect->Size.x = width - pansPos.back().x;
    Scrolling(scrollRect->IsPressed());
    if (isScrolling) ScrollTargetFlagIndex = -1;
    float& x = contentRect->Place.x;
    const float speed = scrollRect->Velocity.x;
    // Stops the row at either end, but only if it is moving outwards, so that it can still be
    // pulled back.
    if ((x >= pansPos.front().x && speed > 0) || (x <= pansPos.back().x && speed < 0)) scrollRect->Velocity = Vec2(0);
    const auto nearest = std::ranges::min_element(pansPos, {}, [&](Vec2 place) { return std::abs(x - place.x); });
    selectedPanID = static_cast<int>(nearest - pansPos.begin());
    for (size_t i = 0; i < instPans.size(); ++i) {
        const float scale = pansScale[i].x = pansScale[i].y =
            EaseTowards(pansScale[i].x, ScaleAt(std::abs(x - pansPos[i].x)), scaleSpeed * Time::FixedStep);
        instPans[i]->SetLocalScale({scale, scale, 1});
        const bool isSelected = static_cast<int>(i) == selectedPanID;
        const auto pictures = instPans[i]->InChildren<Picture>();
        for (const auto& picture : pictures) picture->Tint.A = isSelected ? 1 : 0.5f;
        if (!pictures.empty()) pictures.front()->Border = ThemeColour(isSelected ? "accent" : "edge");
    }
    // Snapping waits until the finger is off and the row is slow enough; until then, no choice is
    // reported either.
    if (isScrolling || std::abs(scrollRect->Velocity.x) > MaxScrollSpeedForSnapping) return;
    scrollRect->Velocity = Vec2(0);
    // The target is reached once it is the nearest flag; from then on, the row settles on it like
    // after a swipe.
    if (ScrollTargetFlagIndex == selectedPanID) ScrollTargetFlagIndex = -1;
    x = EaseTowards(x, pansPos[static_cast<size_t>(ScrollTargetFlagIndex < 0 ? selectedPanID : ScrollTargetFlagIndex)].x,
                    snapSpeed * Time::FixedStep);
    // On the way to a target, the flags that pass the middle must not be reported as choices.
    if (ScrollTargetFlagIndex >= 0) return;
    // Reports a swipe's result once, because the exchange makes both indices equal for the next
    // step.
    if (std::exchange(lastSelectedPanID, selectedPanID) != selectedPanID && SelectedTeamChanged)
        SelectedTeamChanged(selectedPanID);
}

DESCRIBE(UserProfile)
DESCRIBE(OpponentProfile)
DESCRIBE(SnapScrollingController, panOffset, snapSpeed, scaleOffset, scaleSpeed, panPrefab, scrollRect, contentRect)
DESCRIBE_ACTIONS(SnapScrollingController, DestroyAllContent)
