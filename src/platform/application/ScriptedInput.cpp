#include "platform/application/ScriptedInput.h"

#include <cstdio>
#include <sstream>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Objects.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Touching.h"
#include "platform/rendering/Rendering.h"

std::function<std::optional<Vec2>(const std::string&)> FindTextInToolWindows;
std::function<bool(const std::string&)> IsTextInToolWindows;

namespace {
constexpr double InputStepTimeout = 15; // a step fails if its target does not appear within so many seconds of real time

// Splits a step into words. A text in quotes is one word.
std::vector<std::string> SplitWords(const std::string& line) {
    std::vector<std::string> words;
    for (size_t i = 0; i < line.size();) {
        if (line[i] == '#') break;
        if (std::isspace(static_cast<unsigned char>(line[i])))
            ++i;
        else if (line[i] == '"') {
            const size_t end = std::min(line.find('"', i + 1), line.size());
            words.push_back(line.substr(i, end - i)); // with the opening quote, which distinguishes a text from an object's name
            i = end + 1;
        } else {
            const size_t end = std::min(line.find_first_of(" \t\r", i), line.size());
            words.push_back(line.substr(i, end - i));
            i = end;
        }
    }
    return words;
}

bool IsVisible(const Ref<SceneObject>& object) {
    if (!object || !object->IsActiveInScene()) return false;
    for (auto above = object; above; above = above->Parent())
        if (const auto group = above->Get<Group>(); group && group->Alpha < 0.05f) return false;
    return true;
}

std::string WithoutMarkup(const std::string& text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] == '<' && text.find('>', i) != std::string::npos)
            i = text.find('>', i);
        else
            plain += text[i];
    return plain;
}

Ref<SceneObject> FindObjectByText(const Ref<SceneObject>& within, const std::string& text, bool isPart) {
    Ref<SceneObject> found;
    const auto look = [&](const Ref<Label>& label) {
        const std::string shown = label->HasMarks ? WithoutMarkup(label->Text) : label->Text;
        if (!found && (isPart ? shown.find(text) != std::string::npos : shown == text) && IsVisible(&label->Object()))
            found = &label->Object();
    };
    if (within)
        for (const auto& label : within->InChildren<Label>(Search::Active)) look(label);
    else
        for (const auto& label : FindAllInScenes<Label>(Search::Active)) look(label);
    return found;
}

Ref<SceneObject> FindTarget(const std::string& name) {
    if (name.starts_with('"')) return FindObjectByText({}, name.substr(1), false);
    const size_t slash = name.find('/');
    // Prefers the first object that is visible, because a page and its title may have the same name.
    Ref<SceneObject> any;
    const std::function<void(const Ref<SceneObject>&)> look = [&](const Ref<SceneObject>& object) {
        if (object->Name == name.substr(0, slash)) {
            const auto found = slash == std::string::npos ? object : object->Find(name.substr(slash + 1));
            if (found && (!any || (!IsVisible(any) && IsVisible(found)))) any = found;
        }
        for (const auto& child : object->Children()) look(child);
    };
    for (SceneObject* root : Engine::AllRoots()) look(root);
    return any;
}

Vec2 ScreenCentreOf(const SceneObject& object) {
    if (const auto rectangle = object.Get<Rectangle>()) {
        const Rect area = rectangle->ScreenArea();
        return {area.X + area.Width / 2, area.Y + area.Height / 2};
    }
    const auto camera = Camera::Main();
    const Vec2 screen = Device::ScreenSize();
    return camera ? Vec2(camera->ToViewport(object.Position())) * screen : screen / 2.0f;
}

using Phase = TouchEvent::Phase;

std::string AddClosingQuote(const std::string& name) { return name.starts_with('"') ? name + '"' : name; }
std::string TargetNotFoundMessage(const std::string& name) {
    std::string seen;
    for (const auto& label : FindAllInScenes<Label>(Search::Active))
        if (!label->Text.empty() && IsVisible(&label->Object()) && seen.size() < 1000)
            seen += " \"" + WithoutMarkup(label->Text) + "\"";
    return AddClosingQuote(name) + " does not come; one reads" + seen;
}

bool IsSameOrDescendant(const Ref<SceneObject>& object, const Ref<SceneObject>& root) {
    for (auto above = object; above; above = above->Parent())
        if (above == root) return true;
    return false;
}

bool IsOnScreen(const SceneObject& object) {
    const Vec2 at = ScreenCentreOf(object), screen = Device::ScreenSize();
    return at.x >= 0 && at.y >= 0 && at.x <= screen.x && at.y <= screen.y;
}

// Finds the element that lies over the target and would take a touch at its centre. Empty if the touch reaches the target, a part
// of it or the button that contains it.
Ref<SceneObject> FindCoveringElement(const Ref<SceneObject>& target) {
    const auto touched = target && target->Get<Rectangle>() ? TouchedElementAt(ScreenCentreOf(*target)) : Ref<SceneObject>();
    if (!touched || IsSameOrDescendant(touched, target)) return {};
    const auto widget = target->InParents<Touchable>();
    return widget && IsSameOrDescendant(touched, &widget->Object()) ? Ref<SceneObject>() : touched;
}

// How far the innermost scroll view that hides an element must scroll to show it, in pixels.
struct NeededScroll {
    Ref<ScrollView> View;
    Vec2 Distance{0};
};
NeededScroll NeededScrollFor(const Ref<SceneObject>& target) {
    if (!target || !target->Get<Rectangle>()) return {};
    const Vec2 at = ScreenCentreOf(*target);
    for (auto view = target->InParents<ScrollView>(); view;) {
        if (view->Window && view->Content && IsSameOrDescendant(target, &view->Content->Object())) {
            const Rect seen = view->Window->ScreenArea();
            Vec2 way{0};
            if (view->Across) way.x = std::clamp(at.x, seen.X + 20, seen.X + seen.Width - 20) - at.x;
            if (view->Down) way.y = std::clamp(at.y, seen.Y + 20, seen.Y + seen.Height - 20) - at.y;
            if (glm::length(way) > 1) return {view, way};
        }
        const auto parent = view->Object().Parent();
        view = parent ? parent->InParents<ScrollView>() : Ref<ScrollView>();
    }
    return {};
}

Task<bool> WaitFor(std::function<bool()> holds) {
    const double end = Time::RealNow() + InputStepTimeout;
    while (!holds() && Time::RealNow() < end) co_await NextFrame();
    co_return holds();
}

Task<> MoveFinger(Vec2 from, Vec2 to, float seconds) {
    QueueTouch({Phase::Pressed, 0, from});
    const int frames = std::max(2, static_cast<int>(seconds * 60));
    for (int i = 1; i <= frames; ++i) {
        co_await NextFrame();
        QueueTouch({Phase::Moved, 0, from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames))});
    }
    co_await NextFrame();
    QueueTouch({Phase::Released, 0, to});
    co_await NextFrame();
}

// Drags the scroll views around the element, as a user would, until it is visible.
Task<> ScrollIntoView(std::string name) {
    for (int tries = 0; tries < 60; ++tries) {
        const NeededScroll hidden = NeededScrollFor(FindTarget(name));
        if (!hidden.View) co_return;
        const Rect seen = hidden.View->Window->ScreenArea();
        const Vec2 middle(seen.X + seen.Width / 2, seen.Y + seen.Height / 2), most = Vec2(seen.Width, seen.Height) * 0.4f;
        // Drags 30 layout units further than needed, because the list does not follow the first bit of a drag, which could still
        // become a tap.
        const Vec2 way = glm::clamp(hidden.Distance + glm::sign(hidden.Distance) * 30.0f * Canvas::ScreenScale(), -most, most);
        QueueTouch({Phase::Pressed, 0, middle});
        for (int i = 1; i <= 20; ++i) {
            co_await NextFrame();
            QueueTouch({Phase::Moved, 0, middle + way * std::min(1.0f, static_cast<float>(i) / 12)});
        }
        co_await RealSeconds(0.3f); // the finger rests before it is lifted, so that the list does not keep scrolling
        QueueTouch({Phase::Released, 0, middle + way});
        co_await RealSeconds(0.3f);
    }
}

struct ScreenRecordingState {
    std::string Name;
    int FramesPerScreenshot = 0; // 1 saves each frame, 3 every third one; 0: nothing is being recorded
    float StartTime = 0, EndTime = 0;
    int FramesSinceRecordingStart = 0;
};
ScreenRecordingState CurrentScreenRecording;
// Runs at the end of the frame. Before, the camera is still at its old position, and removed objects are still visible.
[[maybe_unused]] const bool SavesRecordedFrames = OnFramePhase(FramePhase::FrameEnd, -100, [](float) {
    if (CurrentScreenRecording.FramesPerScreenshot <= 0) return;
    const int frame = CurrentScreenRecording.FramesSinceRecordingStart++;
    if (frame % CurrentScreenRecording.FramesPerScreenshot || Time::Now() < CurrentScreenRecording.StartTime ||
        Time::Now() > CurrentScreenRecording.EndTime)
        return;
    char end[32];
    std::snprintf(end, sizeof end, "-%05d-%.2f.png", frame, Time::Now());
    if (!Window::SaveScreenshot(CurrentScreenRecording.Name + end)) CurrentScreenRecording = {};
});

using InputStepError = std::optional<std::string>; // an error message, or nothing if the step succeeded

std::string RemoveOpeningQuote(const std::string& word) { return word.substr(word.starts_with('"')); }

Task<InputStepError> WaitForText(std::string place, std::string text, bool isAnywhere) {
    const bool hasCome = co_await WaitFor([=] {
        if (isAnywhere && IsTextInToolWindows && IsTextInToolWindows(text)) return true;
        const auto within = isAnywhere ? Ref<SceneObject>() : FindTarget(place);
        return (isAnywhere || within) && FindObjectByText(within, text, true);
    });
    co_return hasCome ? InputStepError() : TargetNotFoundMessage('"' + text);
}

Task<InputStepError> PrintTextsInElement(std::string name) {
    if (!co_await WaitFor([=] { return IsVisible(FindTarget(name)); })) co_return TargetNotFoundMessage(name);
    std::string line = "reads:";
    for (const auto& label : FindTarget(name)->InChildren<Label>(Search::Active))
        if (!label->Text.empty() && IsVisible(&label->Object())) line += " | " + WithoutMarkup(label->Text);
    std::puts(line.c_str());
    std::fflush(stdout);
    co_return std::nullopt;
}

// Taps, holds, drags or swipes an element as soon as a touch can reach it. "wait" only waits until the element is visible.
Task<InputStepError> TouchElement(std::string verb, std::string name, Vec2 way, float seconds) {
    const auto otherSpot = [name] {
        return name.starts_with('"') && FindTextInToolWindows ? FindTextInToolWindows(name.substr(1)) : std::nullopt;
    };
    if (!co_await WaitFor([=] { return otherSpot() || IsVisible(FindTarget(name)); })) co_return TargetNotFoundMessage(name);
    if (verb == "wait") co_return std::nullopt;
    way *= Canvas::ScreenScale();
    if (const auto spot = otherSpot()) {
        co_await MoveFinger(*spot, *spot + way * (verb == "drag" ? 1.0f : 0.0f), 0.1f);
        co_return std::nullopt;
    }
    co_await NextFrame();
    co_await ScrollIntoView(name);
    if (!co_await WaitFor(
            [=] { return FindTarget(name) && IsOnScreen(*FindTarget(name)) && !FindCoveringElement(FindTarget(name)); })) {
        const auto covering = FindCoveringElement(FindTarget(name));
        co_return AddClosingQuote(name) + (covering           ? " lies under " + covering->Name
                                           : FindTarget(name) ? " lies beside the screen"
                                                              : " has gone again");
    }
    // A page that has just opened ignores quick taps, because a user would have meant the previous page.
    co_await WaitFor([=] { return !FindTarget(name) || !IsMeantForPreviousPage(ScreenCentreOf(*FindTarget(name))); });
    if (!FindTarget(name)) co_return AddClosingQuote(name) + " has gone again";
    const Vec2 from = ScreenCentreOf(*FindTarget(name));
    const bool isStill = verb == "tap" || verb == "hold";
    co_await MoveFinger(from, isStill ? from : from + way, seconds);
    co_return std::nullopt;
}

Task<InputStepError> RunInputStep(std::vector<std::string> words) {
    const std::string verb = words[0];
    const auto word = [&](size_t i) { return i < words.size() ? words[i] : std::string(); };
    const auto number = [&](size_t i, float otherwise) {
        return i < words.size() ? std::strtof(words[i].c_str(), nullptr) : otherwise;
    };
    if (verb == "pause")
        co_await RealSeconds(number(1, 1));
    else if (verb == "type") {
        std::string text;
        for (size_t i = 1; i < words.size(); ++i) text += (i > 1 ? " " : "") + RemoveOpeningQuote(words[i]);
        QueueText(text);
        QueueText("\n");
        co_await NextFrame();
    } else if (verb == "key" && word(1) == "backspace") {
        for (float count = number(2, 1); count > 0; --count) QueueText("\b");
    } else if (verb == "key") {
        QueueKey(word(1), true);
        co_await NextFrame();
        QueueKey(word(1), false);
        co_await NextFrame();
    } else if (verb == "picture") {
        co_await NextFrame();
        co_await EndOfFrame();
        co_await NextFrame(); // a second frame, because the first one may have been drawn before the last step took effect
        co_await EndOfFrame();
        if (Window::IsOpen() && !Window::SaveScreenshot(word(1))) co_return "the picture cannot be saved";
    } else if (verb == "film") {
        const int every = static_cast<int>(number(2, 3)) * (words.size() > 1);
        if (every > 0 && CurrentScreenRecording.FramesPerScreenshot > 0)
            CurrentScreenRecording.FramesPerScreenshot = every;
        else
            CurrentScreenRecording = {word(1), every, number(3, 0), number(4, 1e9f)};
    } else if (verb == "expect")
        co_return co_await WaitForText(word(1), RemoveOpeningQuote(words.size() < 3 ? word(1) : word(2)), words.size() < 3);
    else if (verb == "read")
        co_return co_await PrintTextsInElement(word(1));
    else if (verb == "gone") {
        const std::string name = word(1);
        if (!co_await WaitFor([=] { return !IsVisible(FindTarget(name)); })) co_return AddClosingQuote(name) + " does not go";
    } else if (verb == "wait" || verb == "tap" || verb == "drag" || verb == "swipe")
        co_return co_await TouchElement(verb, word(1), {number(2, 0), number(3, 0)},
                                        verb == "tap"    ? 0.05f
                                        : verb == "drag" ? 0.5f
                                                         : 0.12f);
    else if (verb == "hold")
        co_return co_await TouchElement(verb, word(1), Vec2(0), number(2, 1));
    else
        co_return "there is no step \"" + verb + "\"";
    co_return std::nullopt;
}

struct Step {
    int LineNumber = 0;
    bool IsIndentedScriptLine = false;
    std::vector<std::string> Words;
};
std::vector<Step> ParseInputSteps(const std::string& text) {
    std::vector<Step> steps;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (auto words = SplitWords(line); !words.empty())
            steps.push_back({number, line.starts_with(' ') || line.starts_with('\t'), std::move(words)});
    }
    return steps;
}

bool CanRunInputStep(const Step& step) {
    if (step.Words.size() < 2) return true;
    const auto target = FindTarget(step.Words[1]);
    if (!IsVisible(target) || FindCoveringElement(target)) return false;
    // A target outside the screen can be touched only if a scroll view can show it.
    if (!IsOnScreen(*target) && !NeededScrollFor(target).View) return false;
    const auto widget = target->InParents<Touchable>();
    return !widget || widget->CanBeUsed();
}
// Repeats the steps until the element that `until` names is visible. Each time it carries out the first step whose target can be
// touched.
Task<InputStepError> RepeatUntilVisible(Step until, std::vector<Step> steps) {
    const std::string name = until.Words.size() > 1 ? until.Words[1] : "";
    const double end = Time::RealNow() + (until.Words.size() > 2 ? std::strtod(until.Words[2].c_str(), nullptr) : 600);
    const auto hasCome = [&name] { return IsVisible(FindTarget(name)); };
    while (!hasCome()) {
        if (Time::RealNow() > end) co_return TargetNotFoundMessage(name);
        co_await NextFrame();
        const auto next = std::ranges::find_if(steps, CanRunInputStep);
        if (next == steps.end()) continue;
        auto words = next->Words;
        if (const auto after = std::ranges::find(words, "after"); after != words.end()) {
            if (after + 1 != words.end()) co_await RealSeconds(std::strtof((after + 1)->c_str(), nullptr));
            words.erase(after, words.end());
            if (!CanRunInputStep(*next)) continue;
        }
        // a step with "after" has waited first, and the awaited element may have appeared meanwhile
        if (hasCome()) break;
        if (const auto problem = co_await RunInputStep(words))
            // A failed step is no error if its target has disappeared in the meantime.
            if (CanRunInputStep(*next)) co_return "line " + std::to_string(next->LineNumber) + ": " + *problem;
    }
    co_return std::nullopt;
}
} // namespace

std::optional<TouchTargetPosition> FindTouchTargetPosition(const std::string& name) {
    const auto target = FindTarget(name);
    if (!IsVisible(target)) return {};
    const auto widget = target->InParents<Touchable>();
    return TouchTargetPosition{ScreenCentreOf(*target), IsOnScreen(*target) && !FindCoveringElement(target) &&
                                                            !IsMeantForPreviousPage(ScreenCentreOf(*target)) &&
                                                            (!widget || widget->CanBeUsed())};
}

Task<std::optional<std::string>> RunInputSteps(std::string steps, std::string fileName) {
    const auto all = ParseInputSteps(steps);
    for (size_t i = 0; i < all.size();) {
        const Step& step = all[i++];
        std::optional<std::string> problem;
        if (step.Words[0] == "until") {
            std::vector<Step> within;
            while (i < all.size() && all[i].IsIndentedScriptLine) within.push_back(all[i++]);
            problem = co_await RepeatUntilVisible(step, within);
        } else {
            problem = co_await RunInputStep(step.Words);
        }
        if (problem) co_return fileName + ":" + std::to_string(step.LineNumber) + ": " + *problem;
    }
    co_return std::nullopt;
}
