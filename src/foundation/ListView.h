/*
 * Shows rows of text in a list, lets one of them be selected by its toggle, and recycles rows
 * through a pool. A row is either in m_Rows, active and in display order, or in m_RowsPool,
 * inactive and without the listener that AddRow gave it. AddRow moves a row from the pool to the
 * list, and RemoveRowAt moves it back. The toggles report to OnRowSelected, which keeps the
 * selected row number.
 */
#pragma once
#include "platform/interface/Interface.h"

namespace tAvmo::Foundation::UI {
namespace Base {
class IListViewRow {
public:
    virtual ~IListViewRow() = default;
    virtual std::string Text() const = 0;
    virtual void SetText(std::string text) = 0;
    virtual Ref<::Toggle> Toggle() const = 0; // null if the row has no toggle
};

// A list whose rows are reused: removed rows return to a pool instead of being destroyed, because the list is cleared and filled
// often.
template <class TRowView> class GenericListView : public Behaviour {
public:
    Ref<SceneObject> m_ContentRoot;
    Ref<TRowView> m_RowView; // the template of all rows; it is also the first row in the pool
    int m_PoolInitCount = 10;

    int CurrentSelection() const { return Selection; } // -1 if no row is selected
    void SetCurrentSelection(int row) { Selection = row; }
    Ref<TRowView> AddRow() {
        // A row may be added before Awake has run, so the pool is filled here if necessary.
        EnsurePoolInit();
        const int number = static_cast<int>(m_Rows.size());
        Ref<TRowView> row;
        if (m_RowsPool.empty())
            row = CreateRow();
        else {
            row = m_RowsPool.back();
            m_RowsPool.pop_back();
        }
        m_Rows.push_back(row);
        SceneObject& object = row->Object();
        object.SetActive(true);
        object.Name = "row=" + std::to_string(number);
        object.SetSiblingIndex(number);
        if (const auto toggle = row->Toggle()) {
            // Switched off before the listener is added, so that this reset cannot reach
            // OnRowSelected.
            toggle->Set(false);
            toggle->Changed.Add(this, [this, number](bool isOn) { OnRowSelected(number, isOn); });
        }
        return row;
    }
    Ref<TRowView> GetRow(int row) const { return m_Rows.at(static_cast<size_t>(row)); }
    int Count() const { return static_cast<int>(m_Rows.size()); }
    void RemoveRowAt(int row) {
        // This copy keeps hold of the row after it has left m_Rows. An invalid number throws here,
        // before anything has changed.
        const auto removed = GetRow(row);
        m_Rows.erase(m_Rows.begin() + row);
        ReturnToPool(removed);
        if (Selection == row) Selection = -1;
    }
    void ClearRows() {
        // Goes from the last row to the first, so that the numbers of the remaining rows stay
        // valid.
        for (int row = Count() - 1; row >= 0; --row) RemoveRowAt(row);
        Selection = -1;
    }
    void ClearSelection() {
        for (const auto& row : m_Rows)
            if (const auto toggle = row->Toggle()) toggle->Set(false);
    }

protected:
    void Awake() override { EnsurePoolInit(); }

private:
    void EnsurePoolInit() {
        if (std::exchange(IsPoolFilled, true)) return;
        ReturnToPool(m_RowView);
        // Starts at 1 because the template already counts as one pooled row: a count of 10 creates
        // nine more.
        for (int i = 1; i < m_PoolInitCount; ++i) ReturnToPool(CreateRow());
    }
    Ref<TRowView> CreateRow() { return Instantiate(m_RowView->Object(), m_ContentRoot)->template Get<TRowView>(); }
    void ReturnToPool(Ref<TRowView> row) {
        m_RowsPool.push_back(row);
        SceneObject& object = row->Object();
        object.SetActive(false);
        object.Name = "pooled=" + std::to_string(m_RowsPool.size() - 1);
        object.SetSiblingIndex(-1);
        if (const auto toggle = row->Toggle()) {
            // The listener goes first, so that switching the toggle off does not change the
            // selection.
            toggle->Changed.RemoveListenersExceptBoundAction();
            toggle->Set(false);
        }
    }
    // Works in whichever order two toggles report. When the selection moves from row 2 to row 5
    // and 5 reports first, Selection becomes 5 and the later "off" of row 2 is ignored. If 2
    // reports first, Selection is -1 in between.
    void OnRowSelected(int row, bool isOn) {
        if (row == Selection && !isOn)
            Selection = -1;
        else if (row != Selection && isOn)
            Selection = row;
    }
    std::vector<Ref<TRowView>> m_Rows, m_RowsPool;
    int Selection = -1;
    bool IsPoolFilled = false;
};
} // namespace Base

class ListViewRow : public Behaviour, public Base::IListViewRow {
public:
    Ref<Label> m_Text;
    Ref<::Toggle> m_Toggle;
    std::string Text() const override { return m_Text->Text; }
    void SetText(std::string text) override { m_Text->Text = std::move(text); }
    Ref<::Toggle> Toggle() const override { return m_Toggle; }
};
class ListView : public Base::GenericListView<ListViewRow> {};
} // namespace tAvmo::Foundation::UI
