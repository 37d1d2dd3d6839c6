#include "foundation/BackKey.h"
#include "foundation/CGenericDB.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/PressButton.h"

namespace {
bool LeadsBack(const Button& button) {
    static const std::set<std::string> names{"Back", "Cancel", "Close", "Later", "No", "Ok"};
    if (dynamic_cast<const PressButton*>(&button)) return false; // controls of a match, such as GO BACK for the batsmen
    const auto mark = button.Object().Get<BackKey>();
    return mark ? mark->IsEnabled() : names.contains(button.Object().Name);
}
// Whether a finger could press the button. Those of a page below a dialog are covered.
bool IsFree(const Button& button) {
    const Rect area = button.Object().Get<Rectangle>()->ScreenArea();
    auto touched = TouchedElementAt({area.X + area.Width / 2, area.Y + area.Height / 2});
    while (touched && touched.Get() != &button.Object()) touched = touched->Parent();
    return touched && button.CanBeUsed();
}
Ref<Button> FindWayBack() {
    Ref<Button> found;
    for (const auto& button : FindAllInScenes<Button>(Search::Active)) {
        if (!LeadsBack(*button) || !IsFree(*button)) continue;
        found = button;
        if (button->Object().Name != "Back") break; // closes a part of the page, while "Back" leaves the whole page
    }
    return found;
}
std::string QuestionBefore(const Ref<Button>& wayBack) {
    const auto mark = wayBack ? wayBack->Object().Get<BackKey>() : Ref<BackKey>();
    return mark ? mark->Question : "";
}

// Presses the button at the same moment of a frame as a finger would.
[[maybe_unused]] const bool HearsBackKey = OnFramePhase(FramePhase::Input, 2, [](float) {
    if (!WasKeyPressed("escape")) return;
    for (const auto& list : FindAllInScenes<Dropdown>(Search::Active))
        if (list->Close()) return;
    const auto button = FindWayBack();
    if (!button) return;
    const std::string question = QuestionBefore(button);
    if (question.empty()) return button->Click();
    CGenericDB::AskYesNo("LEAVING?", question, [] { // meanwhile the next page may have opened
        if (const auto now = FindWayBack(); !QuestionBefore(now).empty()) now->Click();
    });
});
} // namespace

DESCRIBE(BackKey, Question)
