#pragma once
#include "platform/core/Log.h"
#include "platform/core/Ref.h"

class Behaviour;

// Functions that are called when something happens, in the order in which they were added. The list may be changed during the
// call. A subscription ends when its owner is destroyed.
template <class... A> class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;

    int Add(Ref<Behaviour> owner, std::function<void(A...)> call) {
        return AddListener({++LastId, true, owner, std::move(call)});
    }
    // Adds a listener without an owner, which stays subscribed until `Remove`.
    int Add(std::function<void(A...)> call) { return AddListener({++LastId, false, {}, std::move(call)}); }
    void Remove(int listener) {
        for (auto& entry : Entries)
            if (entry->Id == listener) entry->Call = nullptr;
    }
    void Clear() {
        for (auto& entry : Entries) entry->Call = nullptr;
    }
    void RemoveListenersExceptBoundAction() { // removes all listeners except the action that a layout has bound
        for (auto& entry : Entries)
            if (entry->Id != BoundActionListenerId) entry->Call = nullptr;
    }
    // Subscribes an action that a layout names, such as "CMainMenu.OnClickQuickMatch". It is called on the nearest component of
    // that class, from the widget upwards.
    void Bind(Behaviour& widget, std::string_view action);
    std::string Action;

    bool IsEmpty() const {
        return std::none_of(Entries.begin(), Entries.end(), [](auto& entry) { return entry->IsAlive(); });
    }
    void operator()(A... values) const {
        std::erase_if(Entries, [](auto& entry) { return !entry->IsAlive(); });
        const auto entries = Entries;
        for (const auto& entry : entries) {
            if (!entry->IsAlive()) continue;
            const auto call = entry->Call; // copied, because a listener that removes itself clears `entry->Call`
            InvokeCallback("event listener", entry->Owner, call, values...);
        }
    }

private:
    struct Entry {
        int Id;
        bool HasOwner;
        Ref<Behaviour> Owner;
        std::function<void(A...)> Call;
        bool IsAlive() const { return Call && (!HasOwner || Owner); }
    };
    int AddListener(Entry entry) {
        Entries.push_back(std::make_shared<Entry>(std::move(entry)));
        return Entries.back()->Id;
    }
    mutable std::vector<std::shared_ptr<Entry>> Entries;
    int LastId = 0, BoundActionListenerId = 0;
};

// Calls an action that a layout or scene names. `value` is the widget's new value, if it has one.
void CallBoundAction(Behaviour& widget, std::string_view action);
void CallBoundAction(Behaviour& widget, std::string_view action, bool value);
void CallBoundAction(Behaviour& widget, std::string_view action, int value);
void CallBoundAction(Behaviour& widget, std::string_view action, float value);
void CallBoundAction(Behaviour& widget, std::string_view action, const std::string& value);

template <class... A> void Listeners<A...>::Bind(Behaviour& widget, std::string_view action) {
    Remove(BoundActionListenerId);
    Action = action;
    if (Action.empty()) return;
    BoundActionListenerId = Add(Ref<Behaviour>(&widget), [widget = &widget, name = Action](A... values) {
        if constexpr (requires { CallBoundAction(*widget, name, values...); })
            CallBoundAction(*widget, name, values...);
        else
            CallBoundAction(*widget, name);
    });
}
