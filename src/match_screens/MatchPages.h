// Small things that the pages around a match have in common.
#pragma once

class Label;
class Picture;
class RunTemplate;
enum class VQ_UIPage_EUIPageId;

namespace MatchPages {
void Write(const Ref<Label>& label, const std::string& text); // these do nothing for what a page has not
void Write(const Ref<Label>& label, int number);
void Show(const Ref<SceneObject>& object, bool isShown);
void Show(const Ref<Behaviour>& widget, bool isShown);
void Empty(const Ref<SceneObject>& list); // at once, so that new rows can come
void ShowFlag(const Ref<Picture>& picture, int teamId);
VQ_UIPage_EUIPageId ScorePage();  // the display over the field, in this mode
void HideScoreBoard();            // where it has come up behind a page
std::string OversText(int balls);     // "4.3"
std::string SixBallOvers(int balls);  // the same, whatever the match's overs are

// Makes a strip show these balls, the last ones where there is no room for all.
void FillOver(const std::vector<std::string>& balls, size_t most, std::vector<Ref<RunTemplate>>& strip, Ref<SceneObject> original,
              Ref<SceneObject> container);
} // namespace MatchPages
