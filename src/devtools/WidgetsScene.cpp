// Tabs, a snapping list, a list with selection and a toast, to check how they look: ./play --scene tests/scenes/Widgets
#include "foundation/HorizontalScrollSnap.h"
#include "foundation/ListView.h"
#include "foundation/SignalBus.h"
#include "foundation/UIToast.h"
#include "platform/core/Describe.h"

// The two Show methods switch whole panels by the parents of the widgets. Update then reads the
// visible widget in each frame, so the answer needs no callback from either of them.
class WidgetsScene : public Behaviour {
public:
    Ref<UIToast> Toast;
    Ref<tAvmo::Foundation::UI::ListView> List;
    Ref<Label> Answer;
    Ref<HorizontalScrollSnap> Snap;

    void ShowGrounds(bool isOn) { Snap->Object().Parent()->SetActive(isOn); }
    void ShowPlayers(bool isOn) { List->Object().Parent()->SetActive(isOn); }
    void Tell() { Bus->Fire(UIShowToastSignal{"Welcome to the ground", 1}); }

protected:
    void Start() override {
        // The toast must get the same bus on which Tell fires, or it would not hear the signal.
        Toast->Construct(Bus);
        for (int i = 1; i <= 8; ++i) List->AddRow()->SetText("Player " + std::to_string(i));
    }
    void Update() override {
        // The snap index counts from 0, so index 0 appears as "Item 1"; the list's selection is
        // shown unchanged.
        Answer->Text = List->Object().IsActiveInScene() ? "Selected: " + std::to_string(List->CurrentSelection())
                                                        : "Item " + std::to_string(Snap->selectedIndex + 1);
    }

private:
    std::shared_ptr<SignalBus> Bus = std::make_shared<SignalBus>();
};
DESCRIBE(WidgetsScene, Toast, List, Answer, Snap)
DESCRIBE_ACTIONS(WidgetsScene, ShowGrounds, ShowPlayers, Tell)
