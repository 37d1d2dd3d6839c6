#pragma once

// An ordered list of callbacks. A callback can be removed by its receiver and member function, or by the id that `Add` returned.
// Callbacks of destroyed objects are removed automatically. The list may change while `Call` runs, and exceptions from a callback
// reach the caller.
template <class... A> class Delegates {
public:
    int Add(std::function<void(A...)> call) { return AddCallback({++LastCallbackId, nullptr, {}, false, {}, std::move(call)}); }
    int Add(Ref<Behaviour> owner, std::function<void(A...)> call) {
        return AddCallback({++LastCallbackId, nullptr, {}, true, owner, std::move(call)});
    }
    template <class C> int Add(C* receiver, void (C::*operation)(A...)) {
        Entry entry{++LastCallbackId, receiver, KeyOf(operation), false, {}, [receiver, operation](A... values) {
                        (receiver->*operation)(values...);
                    }};
        if constexpr (std::is_base_of_v<Behaviour, C>) {
            entry.HasOwner = true;
            entry.Owner = receiver;
        }
        return AddCallback(std::move(entry));
    }
    template <class C> void AddUnique(C* receiver, void (C::*operation)(A...)) {
        const Key key = KeyOf(operation);
        for (const Entry& entry : Entries)
            if (entry.IsAlive() && entry.Receiver == receiver && entry.Operation == key) return;
        Add(receiver, operation);
    }
    // If the callback was added several times, this removes only the latest one.
    template <class C> void Remove(C* receiver, void (C::*operation)(A...)) {
        const Key key = KeyOf(operation);
        for (auto entry = Entries.rbegin(); entry != Entries.rend(); ++entry)
            if (entry->Receiver == receiver && entry->Operation == key) {
                Entries.erase(std::next(entry).base());
                return;
            }
    }
    void Remove(int id) {
        std::erase_if(Entries, [id](const Entry& entry) { return entry.Id == id; });
    }
    void Clear() { Entries.clear(); }
    int Count() const {
        return static_cast<int>(
            std::count_if(Entries.begin(), Entries.end(), [](const Entry& entry) { return entry.IsAlive(); }));
    }
    void Call(A... values) {
        std::erase_if(Entries, [](const Entry& entry) { return !entry.IsAlive(); });
        const auto entries = Entries; // a copy, so that callbacks may change the list
        for (const Entry& entry : entries)
            if (entry.IsAlive()) entry.Call(values...);
    }

private:
    using Key = std::array<uintptr_t, 2>;
    struct Entry {
        int Id;
        const void* Receiver;
        Key Operation;
        bool HasOwner;
        Ref<Behaviour> Owner;
        std::function<void(A...)> Call;
        bool IsAlive() const { return !HasOwner || Owner; }
    };
    template <class C> static Key KeyOf(void (C::*operation)(A...)) {
        Key key{};
        static_assert(sizeof(operation) <= sizeof(key));
        std::memcpy(key.data(), &operation, sizeof(operation));
        return key;
    }
    int AddCallback(Entry entry) {
        Entries.push_back(std::move(entry));
        return LastCallbackId;
    }
    std::vector<Entry> Entries;
    int LastCallbackId = 0;
};
