// The players' accounts on a server. Requests that change something are sent one after the other, so that later reads see all
// changes.
#include <deque>

#include "platform/accounts/Accounts.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Time.h"
#include "platform/online/Identity.h"
#include "platform/online/Online.h"
#include "platform/online/RecordsJson.h"
#include "platform/online/ServerLink.h"
#include "platform/services/LocalServices.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/WriteInBackground.h"

using Json = nlohmann::json;

namespace {
// Whether a request is sent again after a timeout. This is only allowed if a repetition does no harm.
enum class ResendMode { No, Yes };

class OnlineBackend : public Backend, public std::enable_shared_from_this<OnlineBackend> {
public:
    Reply<std::string> SignIn(std::string device) override {
        if (device.empty())
            return ServiceRequestQueue::ReplyWithError<std::string>("ReadOnly", "Nothing can be saved on this device");
        if (DeviceSecret != device) { // the former connection ends, and with it all requests of the former account
            QueuedRequests.clear();
            SentRequests.clear();
        }
        DeviceSecret = device;
        Online::ConnectToServerWithSecret(device);
        return Ask<std::string>("SignIn", Json::array());
    }
    Reply<> Link(std::string device) override {
        const Online::Identity other(Online::NatsKeyKind::User, device);
        const auto link = Online::SharedLink();
        return Ask("Link", {other.PublicKey, Online::ToHex(other.Sign("link " + (link ? link->DevicePublicKey() : "")))});
    }
    Reply<> SetDisplayName(std::string name) override { return Ask("SetDisplayName", {name}); }
    Reply<DateTime> Now() override {
        return Ask<DateTime>("Now", Json::array(), ResendMode::Yes,
                             [](const Json& value) { return DateTime{value.get<int64_t>()}; });
    }
    // Most documents come with the game. The device sends their digests, and the server answers with the documents that differ.
    // They are read only once, because that takes longer than a picture, and this request is repeated until it is answered.
    Reply<Texts> TitleData() override {
        static Texts own = Accounts("", Assets::AssetFolder() + "/backend", [](const std::string&) {}).TitleData();
        static const Texts digests = [] {
            Texts all;
            for (const auto& [name, text] : own) all[name] = Md5(text);
            return all;
        }();
        const auto answer = co_await Ask<std::map<std::string, std::optional<std::string>>>("TitleData", Json::array({digests}));
        Answer<Texts> all{{}, answer.Error, answer.Message};
        for (const auto& [name, text] : answer.Value) all.Value[name] = text && !IsJsonTooComplex(*text) ? *text : own[name];
        co_return all;
    }
    Reply<Texts> UserData(std::vector<std::string> keys) override { return Ask<Texts>("UserData", Json::array({keys})); }
    // If an earlier save is still queued, adds the pairs to that request, because each request takes long over a slow connection.
    Reply<> SetUserData(Texts pairs) override {
        constexpr size_t most = 200; // pairs that the server accepts in one request
        if (QueuedRequests.empty() || QueuedRequests.back().Name != "SetUserData" ||
            QueuedRequests.back().Arguments[0].size() + pairs.size() > most)
            return LastSaveReply = Ask("SetUserData", Json::array({pairs}));
        QueuedRequests.back().Arguments[0].update(pairs);
        QueuedRequests.back().ChangeTime = Time::RealNow();
        return LastSaveReply;
    }
    Reply<Amounts> Statistics(std::vector<std::string> names) override {
        return Ask<Amounts>("Statistics", Json::array({names}));
    }
    Reply<> SetStatistics(Amounts values) override { return Ask("SetStatistics", Json::array({values})); }
    Reply<std::vector<Rank>> Leaderboard(std::string statistic, int from, int count) override {
        return Ask<std::vector<Rank>>("Leaderboard", Json::array({statistic, from, count}));
    }
    Reply<std::vector<Rank>> LeaderboardAroundMe(std::string statistic, int count) override {
        return Ask<std::vector<Rank>>("LeaderboardAroundMe", Json::array({statistic, count}));
    }
    Reply<std::vector<CatalogueRecord>> Catalogue(std::string name) override {
        return Ask<std::vector<CatalogueRecord>>("Catalogue", Json::array({name}));
    }
    Reply<std::vector<CatalogueRecord>> Store(std::string store, std::string) override {
        return Ask<std::vector<CatalogueRecord>>("Store", Json::array({store}));
    }
    Reply<> Buy(std::string catalogue, std::string item, std::string currency, int price, std::string store,
                std::string once) override {
        return Ask("Buy", Json::array({catalogue, item, currency, price, store, IdempotencyKey(once)}));
    }
    // Always refused: the server cannot check whether real money has been paid.
    Reply<> DeliverPurchase(std::string, std::string) override {
        return ServiceRequestQueue::ReplyWithError<Nothing>("PurchasingUnavailable", "there is no shop for real money here");
    }
    Reply<Belongings> Inventory() override { return Ask<Belongings>("Inventory", Json::array()); }
    Reply<> ConsumeItem(std::string instance, int uses) override {
        return Ask("Consume", Json::array({instance, uses}), ResendMode::No);
    }
    Reply<> ChangeCurrency(std::string code, int amount, PaymentKeyAndUserData payment) override {
        return Ask("ChangeCurrency", Json::array({code, amount, IdempotencyKey(payment.IdempotencyKey), payment.UserData}));
    }
    Reply<> SendAnalyticsEvent(std::string name, std::string body) override {
        return Ask("WriteEvent", Json::array({name, body}), ResendMode::No);
    }
    Reply<std::string> ReportMatch(std::string room, std::string outcome) override {
        return Ask<std::string>("ReportMatch", Json::array({room, outcome}));
    }

private:
    struct PendingRequest {
        std::string Name;
        Json Arguments;
        ResendMode Retry;
        std::function<void(const std::optional<std::string>&)> Callback;
        std::optional<std::string> Answer = {};
        bool IsAnswered = false;
        double ChangeTime = Time::RealNow(); // when the game made the request, or last added something to it
    };
    std::string DeviceSecret;
    std::deque<PendingRequest> QueuedRequests;
    // Each request stays here until its response and those of all earlier ones have arrived.
    std::deque<std::shared_ptr<PendingRequest>> SentRequests;
    Reply<> LastSaveReply; // shared by all saves that were merged into the latest request `SetUserData`

    static std::string IdempotencyKey(const std::string& given) { return given.empty() ? Online::ToHex(RandomBytes(16)) : given; }

    template <class T = Nothing> Reply<T> Ask(
        const char* name, Json arguments, ResendMode again = ResendMode::Yes, T (*read)(const Json&) = [](const Json& value) {
            if constexpr (std::is_same_v<T, Nothing>)
                return Nothing();
            else if constexpr (std::is_same_v<T, DateTime>)
                return DateTime();
            else
                return value.get<T>();
        }) {
        if (!Online::SharedLink()) return ServiceRequestQueue::ReplyWithError<T>("NotSignedIn", "sign in first");
        TaskCompletionSource<Answer<T>> source;
        QueuedRequests.push_back(
            {name, std::move(arguments), again, [source, read](const std::optional<std::string>& answer) mutable {
                 Answer<T> result{{}, "Unavailable", "the service does not answer"};
                 if (const std::string obstacle = answer ? "" : Online::SharedLink()->ConnectionProblem(); !obstacle.empty())
                     result = {{}, "NoWay", obstacle};
                 if (answer) try {
                         const Json reply = Online::DecompressAndParseJson(*answer);
                         if (const auto error = reply.find("Error"); error != reply.end())
                             result = {{}, error->template get<std::string>(), reply.at("Message").template get<std::string>()};
                         else
                             result = {read(reply.at("Value")), {}, {}};
                     } catch (const Json::exception& problem) {
                         Log::Write(LogLevel::Error, std::string("The server: ") + problem.what());
                     }
                 source.Finish(std::move(result));
             }});
        SendQueuedRequests();
        return source.Result();
    }
    // Requests that only read are sent at the same time, because the game needs many when it starts, and each takes long over a
    // slow connection.
    static bool IsReadOnly(const PendingRequest& question) {
        constexpr std::array names{"Catalogue", "Inventory", "Now", "Statistics", "Store", "TitleData", "UserData"};
        return std::ranges::find(names, question.Name) != names.end();
    }
    // When the game pays, opens a pack or stores a victory, it also saves what the user gets for it, or gets back. If a phone
    // ended the game after the request and before this is on the disk, he would lose it. So these requests wait for the end of
    // the frame, which writes the preferences, and then for the disk; but not for ever, because some browsers keep no saves.
    static bool MustWaitForDisk(const PendingRequest& question) {
        constexpr std::array names{"Buy", "ChangeCurrency", "Consume", "ReportMatch", "SetUserData"};
        constexpr double longest = 1; // in seconds; usually it takes some milliseconds
        const double waited = Time::RealNow() - question.ChangeTime;
        return std::ranges::find(names, question.Name) != names.end() && waited < longest && (waited <= 0 || !AreSavesOnDisk());
    }
    void SendQueuedRequests() {
        while (!QueuedRequests.empty() &&
               (SentRequests.empty() || (IsReadOnly(*SentRequests.back()) && IsReadOnly(QueuedRequests.front())))) {
            if (MustWaitForDisk(QueuedRequests.front()))
                return TaskStateBase::CallNextFrame([self = shared_from_this()] { self->SendQueuedRequests(); });
            const auto question = std::make_shared<PendingRequest>(std::move(QueuedRequests.front()));
            QueuedRequests.pop_front();
            // No request waits for the response to an event, which is not repeated if the connection breaks.
            if (question->Name == "WriteEvent") {
                Online::SharedLink()->StartRequest(question->Name, Online::SerializeAndCompressJson(question->Arguments), false,
                                                   question->Callback);
                continue;
            }
            SentRequests.push_back(question);
            Online::SharedLink()->StartRequest(question->Name, Online::SerializeAndCompressJson(question->Arguments),
                                               question->Retry == ResendMode::Yes,
                                               [self = shared_from_this(), question](std::optional<std::string> answer) {
                                                   question->Answer = std::move(answer);
                                                   question->IsAnswered = true;
                                                   self->DeliverResponses();
                                               });
        }
    }
    // Calls the callbacks in the order of the requests, even if the responses arrived in another order.
    void DeliverResponses() {
        while (!SentRequests.empty() && SentRequests.front()->IsAnswered) {
            const auto question = std::move(SentRequests.front());
            SentRequests.pop_front();
            question->Callback(question->Answer);
        }
        SendQueuedRequests();
    }
};
} // namespace

template <> std::shared_ptr<Backend> MakeService<Backend>() {
    return Online::ServerAddress().empty() ? MakeEmbeddedBackend() : std::make_shared<OnlineBackend>();
}
