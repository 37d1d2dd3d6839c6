#include "server/DeviceRequestHandler.h"

#include <fstream>

#include "platform/accounts/Accounts.h"
#include "platform/online/Identity.h"
#include "platform/online/RecordsJson.h"
using Json = nlohmann::json;

namespace {
constexpr size_t MaxRequestSize = 1 << 20; // in bytes after decompression; requests of the game usually have some hundred
// In bytes, of a request, or of an account's data, which usually has 10 kB. More can take up to 100 ms to read or to compress.
constexpr size_t MaxQuickSize = 50'000;
constexpr int MaxRequestNestingDepth = 8;
constexpr size_t MaxRequestCommas = 5000;                      // the longest lists in requests have 1,000 entries
constexpr size_t MaxResponseBytesPerSecondForDevice = 300'000; // for each device; signing in needs about 200 kB
constexpr size_t MaxUserDataKeyLength = 1000;                  // in bytes; PostgreSQL cannot index much longer keys
// Leaderboards of the daily world cup combine wins and run rate in one number: wins times 100,000, plus the run rate times 100.
constexpr int LeaderboardValuePerWin = 100'000, MaxCupRunRatePoints = 10'000;

size_t SizeOfTexts(const Json& texts) {
    size_t size = 0;
    for (const Json& text : texts) size += text.get_ref<const std::string&>().size();
    return size;
}
} // namespace

struct DeviceRequestHandler::Request {
    DeviceRequestHandler& Handler;
    const std::string& Device;
    const Json& Arguments;

    std::string Text(size_t at, size_t longest = 100) const {
        const auto text = Arguments.at(at).get<std::string>();
        if (text.size() > longest) throw RequestRefusedError{"InvalidParams", "too long"};
        return text;
    }
    static int Number(const Json& value) {
        if (!value.is_number_integer() || value < INT32_MIN || value > INT32_MAX)
            throw RequestRefusedError{"InvalidParams", "no such number"};
        return value;
    }
    int Number(size_t at) const { return Number(Arguments.at(at)); }
    std::vector<std::string> ReadTextListArgument() const {
        if (Arguments.at(0).size() > 1000) throw RequestRefusedError{"InvalidParams", "too many"};
        return Arguments.at(0).get<std::vector<std::string>>();
    }
    const std::string& Account() const { return Handler.AccountOf(Device); }
    Accounts& Players() const { return *Handler.Players; }

    Json FindMatch() const {
        const auto meeting = Handler.Matches.FindMatch(Device, Text(0), Text(1), Arguments.size() > 2 ? Text(2) : "");
        if (!meeting) return Json::array();
        return meeting->Opponent.empty() ? Json::array({meeting->Room})
                                         : Json{meeting->Opponent, meeting->IsMaster, meeting->Room};
    }
    Json SignIn() const {
        Handler.AccountByDevice.erase(Device);
        return Account();
    }
    // The other credential has signed this request, so that nobody can link a stranger's account.
    Json Link() const {
        const std::string other = Text(0);
        if (!Online::IsSignedBy(other, "link " + Device, Text(1, 200)))
            throw RequestRefusedError{"InvalidParams", "this is not the player's"};
        Players().Link(Account(), other);
        return nullptr;
    }
    Texts ReadRequestKeyValuePairs(size_t argumentIndex) const {
        auto pairs = Arguments.at(argumentIndex).get<Texts>();
        if (pairs.size() > 200) throw RequestRefusedError{"InvalidParams", "too many"};
        if (std::ranges::any_of(pairs, [](const auto& pair) { return pair.first.size() > MaxUserDataKeyLength; }))
            throw RequestRefusedError{"InvalidParams", "too long"};
        return pairs;
    }
    Json SetUserData() const {
        Players().SetUserData(Account(), ReadRequestKeyValuePairs(0));
        return nullptr;
    }
    Json SetStatistics() const {
        const Json& pairs = Arguments.at(0);
        if (!pairs.is_object() || pairs.size() > 200) throw RequestRefusedError{"InvalidParams", "too many"};
        // Read only if a world cup statistic is among the pairs, because this document is long: it has a leaderboard for each
        // match.
        std::optional<DailyCup> cup;
        for (const auto& [name, value] : pairs.items()) {
            if (!cup && name.starts_with("WorldCup_"))
                cup = DailyCup{Json::parse(Players().TitleDataText("WorldCup_2023_All_MatchDetailsAndSetting"), nullptr, false)};
            SetStatisticWithinLimits(name, Number(value), cup);
        }
        return nullptr;
    }
    struct DailyCup {
        Json Content;
        // Counts all matches, or only the one that has this leaderboard.
        int CountMatchesUntil(DateTime day, const std::string& board = "") const {
            int count = 0;
            const auto add = [&](const Json& match) {
                if (!board.empty() && match.value("LeaderboardId", "") != board) return;
                const auto date = DateTime::Parse(match.value("date", ""), "dd-MM-yyyy");
                count += date && *date <= day;
            };
            for (const Json& part : Content)
                if (part.is_array())
                    std::ranges::for_each(part, add);
                else if (part.is_object()) // the final is a single match, not a list
                    add(part);
            return count;
        }
    };
    // Sets a statistic, but lets it rise by no more than is possible in a match and in a day. Higher values are reduced, not
    // refused, so that a player who was offline for some days can catch up later.
    void SetStatisticWithinLimits(const std::string& name, int value, const std::optional<DailyCup>& cup) const {
        if (const auto known = Handler.MaxStatisticGainPerMatch.find(name); known != Handler.MaxStatisticGainPerMatch.end()) {
            if (value < 0) throw RequestRefusedError{"InvalidParams", "nobody has fewer than none"};
            if (name.starts_with("HIGHEST_")) value = std::min(value, known->second);
            return Players().SetStatisticWithDailyLimit(Account(), name, value, Handler.MaxMatchesPerDay * known->second);
        }
        if (!name.starts_with("WorldCup_")) throw RequestRefusedError{"InvalidParams", "devices count no such thing"};
        // includes tomorrow's matches, because the next day may have begun where the player lives
        const DateTime until{Players().Now().Seconds + 86400};
        const bool isForAllMatches = cup->Content.value("LeaderboardId", "") == name;
        if (!isForAllMatches && !cup->CountMatchesUntil(until, name))
            throw RequestRefusedError{"InvalidParams", "there has been no such match"};
        if (!isForAllMatches)
            return Players().SetStatisticWithDailyLimit(
                Account(), name, std::clamp(value, -MaxCupRunRatePoints, MaxCupRunRatePoints), MaxCupRunRatePoints);
        if (value < 0) throw RequestRefusedError{"InvalidParams", "nobody has fewer wins than none"};
        const int held = cup->CountMatchesUntil(until);
        // rounds to the nearest number of wins, because a negative run rate makes `value` slightly lower
        const int wins = value / LeaderboardValuePerWin + (value % LeaderboardValuePerWin > LeaderboardValuePerWin / 2);
        Players().SetStatisticWithDailyLimit(
            Account(), name,
            std::min(wins, held) * LeaderboardValuePerWin +
                std::clamp(value - wins * LeaderboardValuePerWin, -MaxCupRunRatePoints, MaxCupRunRatePoints),
            Handler.MaxCupWinsPerDay, LeaderboardValuePerWin);
    }
    Json Buy() const {
        const std::string currency = Text(2), item = Text(1), once = Text(5);
        if (item.starts_with("VPL_MP_") && !Handler.Matches.ClaimMatchReward(Device, once))
            throw RequestRefusedError{"NotPlayed", "this device has played no such match"};
        Players().Buy(Account(), Text(0), item, currency, Number(3), Text(4), once);
        return nullptr;
    }
    // Stores an event. Errors of the game also get into the log, each once a day. A device may send anything, so the number of
    // lines a day is limited.
    Json WriteEvent() const {
        constexpr size_t longest = 400, mostLines = 1000;
        std::string name = Text(0), text = Text(1, 20'000);
        Players().StoreAnalyticsEvent(Account(), name, text);
        if (name != "c_error") return nullptr;
        text.resize(std::min(text.size(), longest));
        std::ranges::replace_if(text, [](char c) { return c < ' ' || c > '~'; }, '?');
        auto& logged = Handler.LoggedErrors;
        if (const auto day = Players().Now().Seconds / 86400; std::exchange(Handler.LoggedErrorsDay, day) != day) logged.clear();
        if (logged.size() < mostLines && logged.insert(text).second) Handler.Report("error in a player's game, " + text);
        return nullptr;
    }
    Json ChangeCurrency() const {
        Players().ChangeCurrency(Account(), Text(0, 20), Number(1),
                                 {Text(2), Arguments.size() > 3 ? ReadRequestKeyValuePairs(3) : Texts()});
        return nullptr;
    }
    Json ReportMatch() const {
        const std::string outcome = Text(1);
        if (outcome != "won" && outcome != "lost" && outcome != "tied" && outcome != "cut" && outcome != "left")
            throw RequestRefusedError{"InvalidParams", "no match ends so"};
        const auto verdict = Handler.Matches.Report(Device, Text(0, 200), outcome);
        const std::string other = Handler.Matches.ResultReportedByOpponent(Device, Text(0, 200));
        if (!verdict) return other;
        for (const auto& [device, wins] :
             {std::pair(verdict->First, verdict->HasFirstDeviceWon), {verdict->Second, verdict->HasSecondDeviceWon}}) {
            const std::string account = Players().SignIn(device);
            Amounts played = Players().Statistics(account, {"OnlineMatches", "OnlineWins"});
            Players().SetStatistics(
                account, {{"OnlineMatches", played["OnlineMatches"] + 1}, {"OnlineWins", played["OnlineWins"] + wins}});
        }
        return other;
    }
};

DeviceRequestHandler::DeviceRequestHandler(const std::string& database, const std::string& content,
                                           std::function<void(const std::string&)> report)
    : Report(report), Players(std::make_unique<Accounts>(database, content, std::move(report))), Matches(database) {
    std::ifstream file(content + "/limits.json");
    const Json limits = Json::parse(file, nullptr, false);
    Accounts::Limits aDay;
    if (limits.is_object()) {
        aDay = {limits.value("Currencies", aDay.Currencies), limits.value("Gifts", 0)};
        MaxStatisticGainPerMatch = limits.value("AMatch", MaxStatisticGainPerMatch);
        MaxMatchesPerDay = limits.value("Matches", 0);
        MaxCupWinsPerDay = limits.value("CupWins", 0);
        const auto add = [&aDay](const std::string& names, long long least, long long most) {
            aDay.Statistics.push_back({names, least, most});
        };
        for (const auto& [name, most] : MaxStatisticGainPerMatch)
            add(name, 0, name.starts_with("HIGHEST_") ? most : 365LL * MaxMatchesPerDay * most);
        add("WorldCup_%", -MaxCupRunRatePoints, INT32_MAX);
        add("WorldCup_%_M%", -MaxCupRunRatePoints, MaxCupRunRatePoints);
    } else
        Report("limits.json is missing: nobody can earn anything");
    Players->SetDailyLimits(std::move(aDay));
}
DeviceRequestHandler::~DeviceRequestHandler() = default;

const std::string& DeviceRequestHandler::AccountOf(const std::string& device) {
    if (AccountByDevice.size() > 100'000) AccountByDevice.clear();
    auto& account = AccountByDevice[device];
    // the device has signed in, but at another worker, so this one does not know its account yet
    if (account.empty()) account = Players->SignIn(device);
    return account;
}

// Returns the title data. A device may send digests of the documents that it has, and gets null for each one that is up to date.
// Older versions of the game send none and get all documents. Each document is compressed only once, and an answer joins the
// pieces: it would take 20 ms otherwise, and a few hundred devices with ever other digests could keep the server busy.
std::string DeviceRequestHandler::AnswerTitleData(const Texts& digests) {
    const auto now = std::chrono::steady_clock::now();
    if (now >= TitleDataExpiry) {
        if (Texts texts = Players->TitleData(); texts != TitleDataTexts) {
            TitleDataDocuments.clear();
            for (const auto& [name, text] : texts) {
                const std::string key = (TitleDataDocuments.empty() ? "" : ",") + Json(name).dump() + ":",
                                  value = Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
                TitleDataDocuments[name] = {Md5(text), DeflatePiece(key + value), DeflatePiece(key + "null")};
            }
            TitleDataTexts = std::move(texts);
        }
        TitleDataExpiry = now + std::chrono::seconds(10);
    }
    std::string answer = '\0' + DeflatePiece(R"({"Value":{)");
    for (const auto& [name, document] : TitleDataDocuments) {
        const auto own = digests.find(name);
        answer += own != digests.end() && own->second == document.Digest ? document.CompressedNull : document.Compressed;
    }
    return answer + Deflate("}}");
}

// Answers a request, but limits the bytes that a device gets in a second. A device that never reads its responses would fill
// the message server's memory.
std::string DeviceRequestHandler::Answer(const std::string& device, const std::string& request, std::string_view body,
                                         bool mayTakeLong) {
    const auto now = std::chrono::steady_clock::now();
    if (now >= NextResponseBytesResetTime) {
        ResponseBytesThisSecondByDevice.clear();
        NextResponseBytesResetTime = now + std::chrono::seconds(1);
    }
    if (const auto told = ResponseBytesThisSecondByDevice.find(device);
        told != ResponseBytesThisSecondByDevice.end() && told->second >= MaxResponseBytesPerSecondForDevice)
        // with this error the device sends the request again
        return R"({"Error":"Unavailable","Message":"too much in one second"})";
    std::string answer = AnswerWithoutRateLimit(device, request, body, mayTakeLong);
    // short responses are not counted, so that the game can still send small requests when the limit is reached
    if (answer.size() > 1000) ResponseBytesThisSecondByDevice[device] += answer.size();
    return answer;
}
std::string DeviceRequestHandler::AnswerWithoutRateLimit(const std::string& device, const std::string& request,
                                                         std::string_view body, bool mayTakeLong) {
    using R = Request;
    static const std::map<std::string_view, Json (*)(const R&)> requests{
        {"Seek", [](const R& r) { return r.FindMatch(); }},
        {"OpenRooms", [](const R& r) { return Json(r.Handler.Matches.ListOpenRooms(r.Device, r.Text(0))); }},
        {"Stop", [](const R& r) -> Json { return r.Handler.Matches.StopSearch(r.Device), nullptr; }},
        {"MetInVain",
         [](const R& r) -> Json {
             return r.Handler.Matches.ReportFailedPairing(r.Device, r.Text(0, 200), r.Arguments.at(1).get<bool>()), nullptr;
         }},
        {"ReportMatch", [](const R& r) { return r.ReportMatch(); }},
        {"SignIn", [](const R& r) { return r.SignIn(); }},
        {"Link", [](const R& r) { return r.Link(); }},
        {"SetDisplayName", [](const R& r) -> Json { return r.Players().SetDisplayName(r.Account(), r.Text(0)), nullptr; }},
        {"Now", [](const R& r) { return Json(r.Players().Now().Seconds); }},
        {"UserData", [](const R& r) { return Json(r.Players().UserData(r.Account(), r.ReadTextListArgument())); }},
        {"SetUserData", [](const R& r) { return r.SetUserData(); }},
        {"Statistics", [](const R& r) { return Json(r.Players().Statistics(r.Account(), r.ReadTextListArgument())); }},
        {"SetStatistics", [](const R& r) { return r.SetStatistics(); }},
        {"Leaderboard",
         [](const R& r) { return Json(r.Players().Leaderboard(r.Text(0), r.Number(1), std::min(r.Number(2), 100))); }},
        {"LeaderboardAroundMe",
         [](const R& r) { return Json(r.Players().LeaderboardAround(r.Account(), r.Text(0), std::min(r.Number(1), 100))); }},
        {"Catalogue", [](const R& r) { return Json(r.Players().Catalogue(r.Text(0))); }},
        {"Store", [](const R& r) { return Json(r.Players().Store(r.Text(0))); }},
        {"Buy", [](const R& r) { return r.Buy(); }},
        {"Inventory", [](const R& r) { return Json(r.Players().Inventory(r.Account())); }},
        {"Consume", [](const R& r) -> Json { return r.Players().ConsumeItem(r.Account(), r.Text(0), r.Number(1)), nullptr; }},
        {"ChangeCurrency", [](const R& r) { return r.ChangeCurrency(); }},
        {"WriteEvent", [](const R& r) { return r.WriteEvent(); }},
    };
    const auto refused = [](const std::string& error, const std::string& message) {
        return Online::SerializeAndCompressJson({{"Error", error}, {"Message", message}});
    };
    try {
        if (!Players->HasRoomFor(device)) return refused("NoRoom", "This server has no room for new players at the moment");
        // A leaderboard takes the longer, the more accounts there are, and anybody can create some hundred a second.
        if (!mayTakeLong && request.starts_with("Leaderboard")) return "";
        const Json given = Online::DecompressAndParseJson(body, mayTakeLong ? MaxRequestSize : MaxQuickSize,
                                                          MaxRequestNestingDepth, MaxRequestCommas);
        if (!mayTakeLong && given.is_discarded()) return "";
        if (request == "TitleData") return AnswerTitleData(given.is_array() && !given.empty() ? given[0].get<Texts>() : Texts());
        const auto found = requests.find(request);
        if (found == requests.end() || !given.is_array()) return refused("InvalidParams", "there is no such request");
        Json value = found->second({*this, device, given});
        if (!mayTakeLong && request == "UserData" && SizeOfTexts(value) > MaxQuickSize) return "";
        return Online::SerializeAndCompressJson({{"Value", std::move(value)}});
    } catch (const RequestRefusedError& refusal) {
        // Does not send the reason for a fault of the server's own database, because the player cannot do anything about it.
        const bool isOurs = refusal.Error == "Unavailable" || refusal.Error == "NoRoom" || refusal.Error == "ReadOnly";
        return isOurs ? refused("Unavailable", "the service does not answer") : refused(refusal.Error, refusal.Message);
    } catch (const Json::exception&) {
        return refused("InvalidParams", "these are not its arguments");
    } catch (const std::exception& problem) {
        Report(request + ": " + problem.what());
        return refused("Unavailable", "the service does not answer");
    }
}
