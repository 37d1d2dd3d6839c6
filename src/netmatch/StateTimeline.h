// A sequence of timed states that is computed ahead, and a cursor that advances along it.
#pragma once
#include "foundation/ListUtils.h"

namespace tAvmo::CricketGame::GameLogic {
template <class T>
concept IStateInTimeline = requires(T state) {
    { state.Duration } -> std::convertible_to<float>; // seconds; infinite for a state that lasts until the timeline is changed
};

template <IStateInTimeline T> class StateTimeline {
public:
    using List = std::vector<T>;
    explicit StateTimeline(int initialCapacity) : m_List(std::make_shared<List>()) {
        m_List->reserve(static_cast<size_t>(initialCapacity));
    }
    explicit StateTimeline(std::shared_ptr<List> list) : m_List(std::move(list)) {} // shares the list instead of copying it
    StateTimeline(StateTimeline&&) = default;
    StateTimeline& operator=(StateTimeline&&) = default; // timelines cannot be copied, because a copy would share the list

    // Not stored, because an infinite duration could not be subtracted from a stored sum when its state is removed.
    float Duration() const {
        float sum = 0;
        for (const T& state : *m_List) sum += state.Duration;
        return sum;
    }
    int Count() const { return static_cast<int>(m_List->size()); }
    size_t size() const { return m_List->size(); }
    bool IsReadOnly() const { return false; }
    const T& at(size_t index) const { return m_List->at(index); }
    const T& operator[](int index) const { return m_List->at(static_cast<size_t>(index)); }
    void Set(int index, const T& item) { m_List->at(static_cast<size_t>(index)) = item; }
    auto begin() const { return m_List->cbegin(); }
    auto end() const { return m_List->cend(); }
    int IndexOf(const T& item) const {
        const auto found = std::find(begin(), end(), item);
        return found == end() ? -1 : static_cast<int>(found - begin());
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    void CopyTo(List& array, int arrayIndex) const {
        if (arrayIndex < 0 || array.size() < size() + static_cast<size_t>(arrayIndex))
            throw std::out_of_range("no room for the timeline");
        std::copy(begin(), end(), array.begin() + arrayIndex);
    }
    List ToArray() const { return *m_List; }

    void Add(const T& item) { m_List->push_back(item); }
    void Insert(int index, const T& item) {
        if (index < 0 || index > Count()) throw std::out_of_range("no place " + std::to_string(index) + " in the timeline");
        m_List->insert(m_List->begin() + index, item);
    }
    void RemoveAt(int index) {
        (void)(*this)[index]; // throws if there is no such state
        m_List->erase(m_List->begin() + index);
    }
    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void Clear() { m_List->clear(); }

    // Keeps everything up to `timeIntoState` seconds into the state at `atIndex`, and removes what comes after it.
    void Trim(int atIndex, float timeIntoState) {
        T last = (*this)[atIndex];
        while (Count() > atIndex) RemoveAt(Count() - 1);
        if (timeIntoState <= 0) return;
        last.Duration = timeIntoState;
        Add(last);
    }

private:
    std::shared_ptr<List> m_List;
};

// A cursor that moves along a timeline as time passes. After a `Trim` at the cursor's position, the timeline ends there, so that
// states added afterwards continue without a jump.
template <IStateInTimeline T> class StateTimelineSampler {
public:
    const StateTimeline<T>* Timeline; // must outlive this sampler
    float ElapsedSeconds = 0, ElapsedSecondsInState = 0;
    int CurrentStateIndex = 0;

    explicit StateTimelineSampler(const StateTimeline<T>& timeline) : Timeline(&timeline) {}
    const T& CurrentState() const { return (*Timeline)[CurrentStateIndex]; } // throws at the end of the timeline
    bool ReachedEnd() const { return CurrentStateIndex >= Timeline->Count(); }
    void Reset() {
        ElapsedSeconds = ElapsedSecondsInState = 0;
        CurrentStateIndex = 0;
    }
    bool Advance(float seconds) {
        if (ReachedEnd()) return true;
        ElapsedSeconds += seconds;
        ElapsedSecondsInState += seconds;
        while (!ReachedEnd() && ElapsedSecondsInState > CurrentState().Duration)
            ElapsedSecondsInState -= (*Timeline)[CurrentStateIndex++].Duration;
        if (!ReachedEnd()) return false;
        ElapsedSeconds = Timeline->Duration();
        ElapsedSecondsInState = ListUtils::LastItem(*Timeline).Duration;
        return true;
    }
    bool AdvanceToNextState() {
        ElapsedSeconds += CurrentState().Duration - ElapsedSecondsInState;
        ElapsedSecondsInState = 0;
        ++CurrentStateIndex;
        return ReachedEnd();
    }
    StateTimelineSampler Clone() const { return *this; } // for looking ahead without moving this cursor
};
} // namespace tAvmo::CricketGame::GameLogic
