// Helpers shared by the pages before, during and after a match.
#pragma once

class Label;
class Picture;
class RunTemplate;
struct CMatchDataVO;
enum class VQ_UIPage_EUIPageId;

namespace MatchPages {
// `WriteText` and `Show` ignore null, because not every layout has all parts of a page
void WriteText(const Ref<Label>& label, const std::string& text);
void WriteText(const Ref<Label>& label, int number);
void Show(const Ref<SceneObject>& object, bool isShown);
void Show(const Ref<Behaviour>& widget, bool isShown);
void RemoveRows(const Ref<SceneObject>& list); // removes the rows immediately, so that new ones can be added in the same frame
// Adds a visible copy of the template `original` to the list. The template itself may be hidden.
Ref<SceneObject> AddRow(const Ref<SceneObject>& original, const Ref<SceneObject>& list);
template <class T> Ref<T> AddRow(const Ref<SceneObject>& original, const Ref<SceneObject>& list) {
    return AddRow(original, list)->template Get<T>();
}
std::string TeamName(int teamId, const char* otherwise = ""); // the team's name in capital letters
void ShowFlag(const Ref<Picture>& picture, int teamId);
// name of the team's kit; its away kit if the usual one looks like the kit of the team `against`
std::string KitNameOf(int teamId, int against = -1);
// the colour shown beside the team's flag: the team's usual colour, or the colour of its shirts in an away kit
Colour ColourOf(const CMatchDataVO& side);
VQ_UIPage_EUIPageId ScoreDisplayPage();
void HideScoreDisplay();                 // for pages that the score display must not cover
std::string OversText(int balls);        // overs and balls, such as "4.3"
std::string SixBallOversText(int balls); // like `OversText`, but with six balls an over, even if this match has shorter overs

// Places the fielders' icons on a page's field map. With `glide`, the icons move from the previous field to the new one.
void PlaceFielderIcons(const std::vector<Ref<SceneObject>>& signs, const std::vector<Ref<SceneObject>>& fielders,
                       const std::function<Vec3(Vec3)>& onMap, float seconds, bool glide);

// Shows a symbol for each ball in a row. If there is no room for all balls, only the last ones are shown.
void ShowBallSymbols(const std::vector<std::string>& balls, size_t most, std::vector<Ref<RunTemplate>>& strip,
                     Ref<SceneObject> original, Ref<SceneObject> container);
} // namespace MatchPages
