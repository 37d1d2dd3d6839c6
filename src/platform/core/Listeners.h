#pragma once
#include "platform/core/Log.h"
#include "platform/core/Ref.h"

class Behaviour;

// Called in the order added; the list may change while it is being called. A subscription ends with its owner.
template <class... A> class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;

    int Add(Ref<Behaviour> owner, std::function<void(A...)> call) { return Keep({++Last, true, owner, std::move(call)}); }
    int Add(std::function<void(A...)> call) { return Keep({++Last, false, {}, std::move(call)}); } // for good
    void Remove(int listener) {
        for (auto& entry : Entries)
            if (entry->Id == listener) entry->Call = nullptr;
    }
    void Clear() {
        for (auto& entry : Entries) entry->Call = nullptr;
    }
    void ClearAdded() { // all but the layout's own
        for (auto& entry : Entries)
            if (entry->Id != Bound) entry->Call = nullptr;
    }
    // What a layout names: called on the nearest such component at or above the widget.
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
            const auto call = entry->Call; // stays whole when the listener removes itself
            try {
                call(values...);
            } catch (...) { LogCaught("event listener"); }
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
    int Keep(Entry entry) {
        Entries.push_back(std::make_shared<Entry>(std::move(entry)));
        return Entries.back()->Id;
    }
    mutable std::vector<std::shared_ptr<Entry>> Entries;
    int Last = 0, Bound = 0;
};

// Calls an action that content names; the value is what the widget changed to, where there is one.
void CallBoundAction(Behaviour& widget, std::string_view action);
void CallBoundAction(Behaviour& widget, std::string_view action, bool value);
void CallBoundAction(Behaviour& widget, std::string_view action, int value);
void CallBoundAction(Behaviour& widget, std::string_view action, float value);
void CallBoundAction(Behaviour& widget, std::string_view action, const std::string& value);

template <class... A> void Listeners<A...>::Bind(Behaviour& widget, std::string_view action) {
    Remove(Bound);
    Action = action;
    if (Action.empty()) return;
    Bound = Add(Ref<Behaviour>(&widget), [widget = &widget, name = Action](A... values) {
        if constexpr (requires { CallBoundAction(*widget, name, values...); })
            CallBoundAction(*widget, name, values...);
        else
            CallBoundAction(*widget, name);
    });
}
