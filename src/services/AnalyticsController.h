#pragma once

// What an event carries, in order. A value may be missing.
using AnalyticsValue = std::variant<std::monostate, bool, int64_t, double, std::string>;
class AnalyticsValues {
public:
    AnalyticsValues() = default;
    AnalyticsValues(std::initializer_list<std::pair<std::string, AnalyticsValue>> pairs) : Pairs(pairs) {}
    void Add(std::string name, AnalyticsValue value) { Pairs.emplace_back(std::move(name), std::move(value)); }
    void AddGiven(const char* name, const std::optional<std::string>& value) { // only a value that is there
        if (value) Add(name, *value);
    }
    auto begin() const { return Pairs.begin(); }
    auto end() const { return Pairs.end(); }
    bool IsEmpty() const { return Pairs.empty(); }
    void Clear() { Pairs.clear(); }
    bool Has(std::string_view name) const;
    std::map<std::string, std::string> Texts() const; // a missing value is empty
    std::string Json() const;                         // values keep their types

private:
    std::vector<std::pair<std::string, AnalyticsValue>> Pairs;
};

namespace Tavmo::Analytics {
// Every event of the game goes through here, to whichever receivers the title data switches on.
class AnalyticsController : public Behaviour {
public:
    static Ref<AnalyticsController> _instance;
    static void LogEvents(const std::string& eventName, const AnalyticsValues& parameters);
    void FireEvent(std::string_view) {}

protected:
    void Awake() override { _instance = this; }
};
} // namespace Tavmo::Analytics
using Tavmo::Analytics::AnalyticsController;
