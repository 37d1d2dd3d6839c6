#pragma once
#include "platform/core/Describe.h"
#include <any>

namespace tAvmo::Foundation {
template <class TKey> class ITableRow { // rows need not derive from this class; a member function `Key()` is enough
public:
    virtual ~ITableRow() = default;
    virtual TKey Key() const = 0;
};

class ITable {
public:
    virtual ~ITable() = default;
    virtual const std::type_info& GetRowType() const = 0;
    virtual void SetRowObjects(const std::vector<std::any>& rowObjects) = 0;
};

// A read-only table whose rows are found by key or by index. `m_Rows` is loaded from the asset's file, and `AfterLoad` builds the
// index of keys.
template <class TKey, class TRow> class TableAsset : public ITable {
public:
    std::vector<TRow> m_Rows;

    TRow Lookup(const TKey& key) const { return m_Rows[static_cast<size_t>(IndexOf(key))]; }
    bool TryLookup(const TKey& key, TRow& row) const {
        const auto found = m_RowLookup.find(key);
        row = found == m_RowLookup.end() ? TRow{} : m_Rows[static_cast<size_t>(found->second)];
        return found != m_RowLookup.end();
    }
    int IndexOf(const TKey& key) const {
        const auto found = m_RowLookup.find(key);
        if (found != m_RowLookup.end()) return found->second;
        throw std::runtime_error("Row with id=" + Text(key) + " not found!");
    }
    virtual TRow operator[](int index) const { return m_Rows.at(static_cast<size_t>(index)); }
    virtual int Count() const { return static_cast<int>(m_Rows.size()); }
    auto begin() const { return m_Rows.begin(); }
    auto end() const { return m_Rows.end(); }

    const std::type_info& GetRowType() const override { return typeid(TRow); }
    void SetRowObjects(const std::vector<std::any>& rowObjects) override {
        std::vector<TRow> rows;
        for (const std::any& row : rowObjects) rows.push_back(std::any_cast<TRow>(row));
        m_Rows = std::move(rows);
        InitLookup();
    }
    virtual void OnBeforeSerialize() {}
    virtual void OnAfterDeserialize() { InitLookup(); }
    void AfterLoad() { OnAfterDeserialize(); }

private:
    static std::string Text(const TKey& key) {
        if constexpr (std::is_enum_v<TKey>)
            return NameOf(key);
        else if constexpr (std::is_arithmetic_v<TKey>)
            return std::to_string(key);
        else
            return std::string(key);
    }
    void InitLookup() {
        m_RowLookup.clear();
        int place = 0;
        for (const TRow& row : m_Rows)
            if (!m_RowLookup.emplace(row.Key(), place++).second)
                throw std::invalid_argument("two rows with the key " + Text(row.Key()));
    }
    std::map<TKey, int> m_RowLookup;
};
} // namespace tAvmo::Foundation
