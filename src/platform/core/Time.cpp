#include "platform/core/Time.h"

#include <chrono>
#include <ctime>

#include "platform/core/EngineState.h"

namespace {
struct Clocks {
    double Game = 0, Real = 0, SceneLoad = 0;
    float Delta = 0, RealDelta = 0, FrameDelta = 0, FrameRealDelta = 0, Scale = 1;
} Running;

struct TimedCall {
    Ref<Behaviour> Owner;
    Ref<SceneObject> Doomed; // an object that is to be destroyed
    std::array<uintptr_t, 2> Key{};
    std::function<void()> Call;
    double Due;
    float Every;
    bool IsOver = false;
};
std::vector<std::shared_ptr<TimedCall>> Calls;

// Days since 1970 and dates, in the calendar of today without end.
int64_t DaysOf(int64_t year, int month, int day) {
    year -= month <= 2;
    const int64_t era = (year >= 0 ? year : year - 399) / 400, ofEra = year - era * 400;
    const int64_t ofYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return era * 146097 + ofEra * 365 + ofEra / 4 - ofEra / 100 + ofYear - 719468;
}
struct Date {
    int64_t Year;
    int Month, Day;
};
Date DateOf(int64_t days) {
    days += 719468;
    const int64_t era = (days >= 0 ? days : days - 146096) / 146097, ofEra = days - era * 146097;
    const int64_t year = (ofEra - ofEra / 1460 + ofEra / 36524 - ofEra / 146096) / 365;
    const int64_t ofYear = ofEra - (365 * year + year / 4 - year / 100), month = (5 * ofYear + 2) / 153;
    const int named = static_cast<int>(month < 10 ? month + 3 : month - 9);
    return {year + era * 400 + (named <= 2), named, static_cast<int>(ofYear - (153 * month + 2) / 5 + 1)};
}
constexpr std::array<const char*, 12> Months{"January", "February", "March",     "April",   "May",      "June",
                                             "July",    "August",   "September", "October", "November", "December"};
} // namespace

float Time::Delta() { return Running.Delta; }
float Time::RealDelta() { return Running.RealDelta; }
float Time::Scale() { return Running.Scale; }
double Time::Now() { return Running.Game; }
double Time::RealNow() { return Running.Real; }
double Time::SinceSceneLoad() { return Running.Game - Running.SceneLoad; }
void Time::SetScale(float scale) { Running.Scale = std::max(0.0f, scale); }

void EngineState::StepTime(float game, float real) {
    Running.Delta = Running.FrameDelta = game;
    Running.RealDelta = Running.FrameRealDelta = real;
    Running.Game += game;
    Running.Real += real;
}
void EngineState::BeginFixedStep(float realSinceLast) {
    Running.Delta = Time::FixedStep;
    Running.RealDelta = realSinceLast;
}
void EngineState::EndFixedStep() {
    Running.Delta = Running.FrameDelta;
    Running.RealDelta = Running.FrameRealDelta;
}
void EngineState::NoteSceneLoad() { Running.SceneLoad = Running.Game; }

void Behaviour::AddTimedCall(CallKey key, std::function<void()> call, float seconds, float every) {
    Calls.push_back(std::make_shared<TimedCall>(TimedCall{this, {}, key, std::move(call), Time::Now() + seconds, every}));
}
void Behaviour::CancelTimedCalls(CallKey key) {
    for (const auto& call : Calls)
        if (call->Owner == Ref<Behaviour>(this) && call->Key == key) call->IsOver = true;
}
void Behaviour::CancelInvokes() {
    for (const auto& call : Calls)
        if (call->Owner == Ref<Behaviour>(this)) call->IsOver = true;
}
void Engine::DestroyLater(Ref<SceneObject> object, float seconds) {
    Calls.push_back(
        std::make_shared<TimedCall>(TimedCall{{}, object, {}, [object] { Destroy(object); }, Time::Now() + seconds, 0}));
}

void EngineState::MakeTimedCalls() {
    if (Time::Scale() == 0) return;
    std::vector<std::shared_ptr<TimedCall>> due;
    for (const auto& call : Calls) {
        if (!call->Owner && !call->Doomed) call->IsOver = true;
        if (!call->IsOver && call->Due <= Time::Now() + 1e-6) due.push_back(call);
    }
    std::stable_sort(due.begin(), due.end(), [](const auto& a, const auto& b) { return a->Due < b->Due; });
    for (const auto& call : due) {
        if (call->IsOver || (!call->Owner && !call->Doomed)) continue;
        if (call->Every > 0)
            call->Due += call->Every;
        else
            call->IsOver = true;
        try {
            call->Call();
        } catch (...) { LogCaught((call->Owner ? NameOf(*call->Owner) : std::string()) + ", timed call"); }
    }
    std::erase_if(Calls, [](const auto& call) { return call->IsOver; });
}

DateTime DateTime::Utc() {
    return {std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch()).count()};
}
DateTime DateTime::Local() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return {static_cast<int64_t>(now) + local.tm_gmtoff};
}

std::string DateTime::Text(std::string_view pattern) const {
    const int64_t days = Seconds >= 0 ? Seconds / 86400 : (Seconds - 86399) / 86400;
    const Date date = DateOf(days);
    const int ofDay = static_cast<int>(Seconds - days * 86400), hour = ofDay / 3600;
    std::string text;
    const auto number = [&](int64_t value, size_t digits) {
        const std::string plain = std::to_string(value);
        text += std::string(digits > plain.size() ? digits - plain.size() : 0, '0') + plain;
    };
    for (size_t i = 0; i < pattern.size();) {
        const char letter = pattern[i];
        size_t count = 1;
        while (i + count < pattern.size() && pattern[i + count] == letter) ++count;
        if (letter == 'y')
            number(count > 2 ? date.Year : date.Year % 100, count);
        else if (letter == 'M' && count > 2)
            text += std::string(Months[static_cast<size_t>(date.Month - 1)]).substr(0, count == 3 ? 3 : std::string::npos);
        else if (letter == 'M')
            number(date.Month, count);
        else if (letter == 'd')
            number(date.Day, count);
        else if (letter == 'H')
            number(hour, count);
        else if (letter == 'h')
            number((hour + 11) % 12 + 1, count);
        else if (letter == 'm')
            number(ofDay / 60 % 60, count);
        else if (letter == 's')
            number(ofDay % 60, count);
        else if (letter == 't')
            text += hour < 12 ? "AM" : "PM";
        else
            text.append(count, letter);
        i += count;
    }
    return text;
}

std::optional<DateTime> DateTime::Read(std::string_view text, std::string_view pattern) {
    int64_t year = 1970;
    int month = 1, day = 1, hour = 0, minute = 0, second = 0;
    size_t at = 0;
    for (size_t i = 0; i < pattern.size();) {
        const char letter = pattern[i];
        size_t count = 1;
        while (i + count < pattern.size() && pattern[i + count] == letter) ++count;
        i += count;
        if (std::string_view("yMdHms").find(letter) == std::string_view::npos) {
            for (size_t k = 0; k < count; ++k, ++at)
                if (at >= text.size() || text[at] != letter) return {};
            continue;
        }
        int value = 0;
        size_t digits = 0;
        for (const size_t most = std::max<size_t>(count, 2);
             digits < most && at < text.size() && std::isdigit(static_cast<unsigned char>(text[at])); ++digits)
            value = value * 10 + (text[at++] - '0');
        if (digits == 0 || (count >= 2 && digits < count)) return {};
        switch (letter) {
        case 'y': year = count > 2 ? value : value < 50 ? 2000 + value : 1900 + value; break;
        case 'M': month = value; break;
        case 'd': day = value; break;
        case 'H': hour = value; break;
        case 'm': minute = value; break;
        default: second = value;
        }
    }
    if (at != text.size() || month < 1 || month > 12 || day < 1 || hour > 23 || minute > 59 || second > 59) return {};
    const int64_t days = DaysOf(year, month, day);
    if (DateOf(days).Month != month || DateOf(days).Day != day) return {}; // the 31st of April
    return DateTime{days * 86400 + hour * 3600 + minute * 60 + second};
}
