// Small things that the pages around a match have in common.
#pragma once

class Label;
class Picture;
class RunTemplate;
struct CMatchDataVO;
enum class VQ_UIPage_EUIPageId;

namespace MatchPages {
void Write(const Ref<Label>& label, const std::string& text); // these do nothing for what a page has not
void Write(const Ref<Label>& label, int number);
void Show(const Ref<SceneObject>& object, bool isShown);
void Show(const Ref<Behaviour>& widget, bool isShown);
void Empty(const Ref<SceneObject>& list);                                                // at once, so that new rows can come
Ref<SceneObject> AddRow(const Ref<SceneObject>& original, const Ref<SceneObject>& list); // a copy, which is seen
template <class T> Ref<T> AddRow(const Ref<SceneObject>& original, const Ref<SceneObject>& list) {
    return AddRow(original, list)->template Get<T>();
}
std::string TeamName(int teamId, const char* otherwise = ""); // in capitals
void ShowFlag(const Ref<Picture>& picture, int teamId);
std::string KitOf(int teamId, int against = -1); // against a side that keeps its colours, if one is given
Colour ColourOf(const CMatchDataVO& side);       // beside its flag: that of its shirts, where they are not the usual ones
VQ_UIPage_EUIPageId ScorePage();                 // the display over the field, in this mode
void HideScoreBoard();                           // where it has come up behind a page
std::string OversText(int balls);                // "4.3"
std::string SixBallOvers(int balls);             // the same, whatever the match's overs are

// The fielders' signs on a page's map; where the field has just been chosen they glide to their places.
void PlaceFielders(const std::vector<Ref<SceneObject>>& signs, const std::vector<Ref<SceneObject>>& fielders,
                   const std::function<Vec3(Vec3)>& onMap, float seconds, bool glide);

// Makes a strip show these balls, the last ones where there is no room for all.
void FillOver(const std::vector<std::string>& balls, size_t most, std::vector<Ref<RunTemplate>>& strip, Ref<SceneObject> original,
              Ref<SceneObject> container);
} // namespace MatchPages
