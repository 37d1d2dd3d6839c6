// Measures buttons and texts on every page that the flows of tests/play open, for a phone with a five-inch screen.
#include "GameTest.h"
#include "platform/application/Application.h"
#include "platform/application/ScriptedInput.h"
#include "platform/assets/Assets.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Text.h"
#include "platform/interface/Touching.h"
#include "platform/storage/Storage.h"

#include <filesystem>

class InterfaceSizesTest : public GameTest {
protected:
    static constexpr float LayoutUnitsPerPoint = 2.7f; // layout units per point; the screen is 400 points high
    // the faults found so far, by the object's path; an object that moves is measured again until it rests
    std::map<std::string, std::string> FaultsByObjectPath;
    std::map<std::string, float> LastTextWidths; // widths of texts at the last measurement, to find texts that still grow
    std::map<std::string, Vec2> LastPositionsByObjectPath; // positions at the last measurement, to find objects that still move
    std::set<std::string> FaultlessObjectPaths;

    static std::string PathOf(const SceneObject& object) {
        if (!object.Parent()) return object.Name;
        const bool isCopy = object.Name.ends_with("(Clone)");
        return PathOf(*object.Parent()) + "/" + object.Name + (isCopy ? std::to_string(object.SiblingIndex()) : "");
    }
    static bool IsOpaque(const SceneObject& object) {
        for (Ref<SceneObject> above(const_cast<SceneObject*>(&object)); above; above = above->Parent())
            if (const auto group = above->Get<Group>(); group && group->Alpha < 0.99f) return false;
        return true;
    }
    static bool IsOnScreen(Vec2 at) {
        const Vec2 screen = Device::ScreenSize();
        return at.x >= 0 && at.y >= 0 && at.x < screen.x && at.y < screen.y;
    }
    static bool IsWithin(const Rect& part, const Rect& whole) {
        return part.X >= whole.X && part.Y >= whole.Y && part.X + part.Width <= whole.X + whole.Width &&
               part.Y + part.Height <= whole.Y + whole.Height;
    }
    void RecordCheckResult(const std::string& what, bool isRight, const std::string& fault) {
        if (isRight) {
            FaultlessObjectPaths.insert(what);
            FaultsByObjectPath.erase(what);
        } else
            FaultsByObjectPath[what] = fault;
    }
    void CheckTouchAreaSizes() {
        const float unit = Canvas::ScreenScale();
        for (const auto& widget : FindAllInScenes<Touchable>(Search::Active)) {
            const auto place = widget->Object().Get<Rectangle>();
            const std::string path = PathOf(widget->Object());
            if (!place || !widget->CanBeUsed() || widget.As<ScrollView>() || widget.As<RingList>() || widget.As<Scrollbar>() ||
                FaultlessObjectPaths.contains(path))
                continue;
            if (path.find("/Editor/") != std::string::npos)
                // skips the field editor: its fielders stand close together, and the nearest one reacts to a tap
                continue;
            const Rect area = place->ScreenArea();
            // skips buttons that are still moving into the screen
            if (!IsWithin(area, {0, 0, Device::ScreenSize().x, Device::ScreenSize().y})) continue;
            const auto window = widget->Object().InParents<Mask>();
            if (window && !IsWithin(area, window->Object().Get<Rectangle>()->ScreenArea()))
                continue; // the user can scroll the button into view
            const Vec2 middle(area.X + area.Width / 2, area.Y + area.Height / 2);
            if (!IsOpaque(widget->Object()) || !IsOnScreen(middle) || TouchableAtOrNear(middle) != widget) continue;
            const auto reach = [&](Vec2 way) {
                float far = 0;
                while (far < 60 && IsOnScreen(middle + way * (far + 2) * unit) &&
                       TouchableAtOrNear(middle + way * (far + 2) * unit) == widget)
                    far += 2;
                return far;
            };
            const float across = reach({1, 0}) + reach({-1, 0}), down = reach({0, 1}) + reach({0, -1});
            RecordCheckResult(path, std::min(across, down) >= 44 * LayoutUnitsPerPoint - 4,
                              "answers within " + std::to_string(static_cast<int>(across / LayoutUnitsPerPoint)) + " by " +
                                  std::to_string(static_cast<int>(down / LayoutUnitsPerPoint)) + " points");
        }
    }
    void CheckTextSizes() {
        const float unit = Canvas::ScreenScale();
        for (const auto& label : FindAllInScenes<Label>(Search::Active)) {
            const auto place = label->Object().Get<Rectangle>();
            const std::string path = PathOf(label->Object());
            if (path.starts_with("Toast/")) continue; // skips toasts, because they grow while they move
            if (label->Text.empty() || !place || place->Extent().x <= 0 || label->Tint.A < 0.05f ||
                FaultlessObjectPaths.contains(path + ": " + label->Text))
                continue;
            const Rect area = place->ScreenArea();
            const Vec2 size = place->Extent();
            // skips texts that are still growing
            if (std::exchange(LastTextWidths[path], area.Width) != area.Width) continue;
            // skips texts on a card that is turning
            if (std::abs(area.Width * size.y - area.Height * size.x) > 0.02f * area.Width * size.y) continue;
            if (!IsOpaque(label->Object()) || !IsOnScreen({area.X + area.Width / 2, area.Y + area.Height / 2})) continue;
            float least = 1000;
            bool isCut = false;
            for (const auto& letter : TextBlockOf(*label, place->Extent(), area.Width / place->Extent().x).LaidOutLetters) {
                if (letter.Code != ' ' && letter.Code != '\n') least = std::min(least, letter.Style.FontSize / unit);
                isCut |= letter.Code == 0x2026 && label->Text.find("…") == std::string::npos;
            }
            RecordCheckResult(path + ": " + label->Text, least >= 11 * LayoutUnitsPerPoint && !isCut,
                              isCut ? "is cut off" : "is only " + std::to_string(least / LayoutUnitsPerPoint) + " points high");
        }
    }

    void CheckNotchOverlap() {
        const Rect free = Device::SafeArea();
        const auto look = [&](const SceneObject& object) {
            const auto place = object.Get<Rectangle>();
            // skips masked objects, because the user can scroll them into view
            if (!place || object.InParents<Mask>() || !IsOpaque(object)) return;
            const Rect area = place->ScreenArea();
            if (area.Width >= Device::ScreenSize().x) return; // covers the whole screen on purpose
            const Vec2 middle(area.X + area.Width / 2, area.Y + area.Height / 2);
            const std::string path = PathOf(object);
            // skips objects that are still moving
            if (!IsOnScreen(middle) || std::exchange(LastPositionsByObjectPath[path], middle) != middle) return;
            RecordCheckResult(path, area.X > free.X - 1 && area.X + area.Width < free.X + free.Width + 1, "lies under the notch");
        };
        for (const auto& widget : FindAllInScenes<Touchable>(Search::Active))
            if (widget->CanBeUsed()) look(widget->Object());
        for (const auto& picture : FindAllInScenes<Picture>(Search::Active)) {
            const auto place = picture->Object().Get<Rectangle>();
            if (!place || picture->Tint.A < 0.05f || picture->Object().InParents<Mask>()) continue;
            const Rect area = place->ScreenArea();
            const float left = area.X, right = area.X + area.Width;
            if (std::abs(left - free.X) < 1 && std::abs(right - free.X - free.Width) < 1)
                FaultsByObjectPath[PathOf(picture->Object())] = "does not cover the ground beside the notch";
        }
        for (const auto& label : FindAllInScenes<Label>(Search::Active))
            if (!label->Text.empty() && label->Across != HorizontalAlignment::Centre) look(label->Object());
    }

    void CheckLayoutDuringSteps(const std::string& steps) {
        const auto hand = RunInputSteps(steps);
        for (int i = 0; i < 60 * 600 / 10 && !hand.IsDone(); ++i) {
            AdvanceFrames(10);
            if (Device::SafeArea().X > 0) {
                CheckNotchOverlap();
                continue;
            }
            CheckTouchAreaSizes();
            CheckTextSizes();
        }
        ASSERT_TRUE(hand.IsDone());
        if (hand.Result()) ADD_FAILURE() << *hand.Result();
        for (const auto& [what, fault] : FaultsByObjectPath) ADD_FAILURE() << what << " " << fault;
    }
};

class SizesInFlows : public InterfaceSizesTest, public testing::WithParamInterface<const char*> {
protected:
    void PlayFlowAndCheckSizes();
};
void SizesInFlows::PlayFlowAndCheckSizes() {
    const std::string steps = TestsFolder() + "/play/" + GetParam();
    if (const auto saves = std::filesystem::path(steps).parent_path() / "saves"; std::filesystem::exists(saves))
        std::filesystem::copy(saves, Folder,
                              std::filesystem::copy_options::recursive | std::filesystem::copy_options::skip_existing);
    Options options;
    options.IsOffscreen = true;
    Application::SetArguments(options);
    Preferences::Set("FirstRun", 0);
    OpenScene("SplashScene");
    const std::string text = *Assets::ReadFile(steps);
    if (const size_t seed = text.find("--seed "); seed != std::string::npos)
        Random::Shared().Seed(std::strtoull(&text[seed + 7], nullptr, 10));
    CheckLayoutDuringSteps(text);
}
TEST_P(SizesInFlows, AreLargeEnough) { PlayFlowAndCheckSizes(); }
INSTANTIATE_TEST_SUITE_P(Flows, SizesInFlows,
                         testing::Values("academy/1-a-task.do", "career/1-a-drill.do", "live-challenge/1-into-the-match.do",
                                         "match-own-field/1-made-and-used.do", "match-simulated/1-the-rest.do",
                                         "menu/1-carousel.do", "profile/1-names.do", "squad/1-look-after-it.do", "store/1-buy.do",
                                         "tournaments/1-every-page.do", "vault/1-unlock.do", "world-cup/1-every-page.do"));

class BesideANotch : public SizesInFlows {};
TEST_P(BesideANotch, EverythingCanBeSeen) {
    Device::SetSafeAreaInsets({70, 10, 70, 0});
    PlayFlowAndCheckSizes();
}
INSTANTIATE_TEST_SUITE_P(Flows, BesideANotch,
                         testing::Values("match-own-field/1-made-and-used.do", "match-simulated/1-the-rest.do",
                                         "profile/1-names.do", "world-cup/1-every-page.do"));

// The backgrounds of banners and page headers reach under the notch, but their texts must not.
TEST_F(InterfaceSizesTest, BandsReachTheEdgesBesideANotch) {
    Device::SetSafeAreaInsets({70, 20, 70, 0});
    const auto page = SceneObject::Create("Page");
    page->Add<Canvas>();
    const auto whole = page->Add<Rectangle>();
    whole->AnchorMin = Vec2(0);
    whole->AnchorMax = Vec2(1);
    for (const char* name : {"EventBanner", "PageHead"}) {
        const auto object = Instantiate(*Load<SceneObject>(std::string("templates/") + name), page);
        object->SetActive(true);
        AdvanceTime(0.4f); // waits for the banner's opening animation
        const auto across = [&](const char* part) { return object->Find(part)->Get<Rectangle>()->ScreenArea(); };
        const Rect band = across("Band"), text = across(name == std::string("PageHead") ? "Title" : "Text");
        EXPECT_LE(band.X, 0) << name;
        EXPECT_GE(band.X + band.Width, Device::ScreenSize().x) << name;
        EXPECT_GT(text.X, 69) << name;
    }
}

TEST_F(InterfaceSizesTest, AreLargeEnoughElsewhere) {
    StartGameToMenu();
    CheckLayoutDuringSteps(R"(
        tap Settings
        wait "CONTROLS"
        pause 0.5
        tap "GRAPHICS"
        pause 0.5
        tap "SOUND"
        pause 0.5
        tap "INFORMATION"
        pause 0.5
        tap Back
        wait "MATCH OF THE DAY"
        tap Header/Voice
        wait "COMMENTARY"
        pause 1
        tap Back
        wait "MATCH OF THE DAY"
        tap "CAREER AND MORE"
        pause 1
        tap "MULTIPLAYER"
        wait "ONE AGAINST ONE"
        tap League
        tap "NEXT"
        wait "You only meet players who choose another side"
        pause 0.5
        tap Back
        wait "ONE AGAINST ONE"
        pause 0.5
        tap Back
        wait "MATCH OF THE DAY"
        tap Team
        wait "ALL PLAYERS"
        pause 0.5
        tap "ALL PLAYERS"
        wait "UPGRADE TEAM"
        pause 0.5
        tap "UPGRADE TEAM"
        wait "TEAM OVERALL"
        pause 0.5
        tap Foot/Plus
        pause 0.5
    )");
}
