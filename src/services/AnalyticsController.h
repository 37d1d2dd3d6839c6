#pragma once

// `std::monostate` stands for a parameter without a value.
using AnalyticsParameterValue = std::variant<std::monostate, bool, int64_t, double, std::string>;
// The parameters of an analytics event, in the order in which they are sent
class AnalyticsEventParameters {
public:
    AnalyticsEventParameters() = default;
    AnalyticsEventParameters(std::initializer_list<std::pair<std::string, AnalyticsParameterValue>> pairs) : Pairs(pairs) {}
    void Add(std::string name, AnalyticsParameterValue value) { Pairs.emplace_back(std::move(name), std::move(value)); }
    void AddIfPresent(const char* name, const std::optional<std::string>& value) {
        if (value) Add(name, *value);
    }
    auto begin() const { return Pairs.begin(); }
    auto end() const { return Pairs.end(); }
    bool IsEmpty() const { return Pairs.empty(); }
    void Clear() { Pairs.clear(); }
    bool Has(std::string_view name) const;
    std::map<std::string, std::string> Texts() const; // a parameter without a value becomes an empty text
    std::string Json() const; // numbers and booleans are written without quotes; a parameter without a value becomes null

private:
    std::vector<std::pair<std::string, AnalyticsParameterValue>> Pairs;
};

namespace Tavmo::Analytics {
// Sends every analytics event of the game to the receivers that are enabled in the title data.
class AnalyticsController : public Behaviour {
public:
    static Ref<AnalyticsController> _instance;
    static void LogEvents(const std::string& eventName, const AnalyticsEventParameters& parameters);
    void FireEvent(std::string_view) {}

protected:
    void Awake() override { _instance = this; }
};
} // namespace Tavmo::Analytics
using Tavmo::Analytics::AnalyticsController;
