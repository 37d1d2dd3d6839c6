// The player's saved data and statistics. They are read from a copy on this device. Changes go into the copy first, and then to
// the backend.
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/online/Online.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "services/UserStatsKey.h"

#include <chrono>
#include <random>

namespace Tavmo::Framework::PlatformServices {
namespace {
// The common part of the services for saved data and for statistics: a copy of a map that the backend stores for the player.
template <class Value> class CachedUserValues : public IGameService,
                                                public std::enable_shared_from_this<CachedUserValues<Value>> {
public:
    using Pairs = std::map<std::string, Value>;

    // Completes only when everything is loaded, because a missing key would look like a new player.
    void Initialize(ResultCallback completion) override {
        if (PlayfabManager::PlayfabId.empty()) {
            DebugUtils::Error("PlatformServices : PlayfabUser" + Kind() + "Service :: Service called without Playfab Auth");
            return completion(false);
        }
        MigrateOldUnsentChanges();
        UpdateLocalData(LoadUnsentChanges());
        if (Preferences::Has(UnsentChangesKey())) ResendUnsentChanges(this->shared_from_this());
        Fetch(this->shared_from_this(), std::move(completion));
    }

protected:
    Pairs LocalData;
    // The number of the latest change for each key that was written since this service was created. Those values are newer than
    // what a fetch returns.
    std::map<std::string, int> Written;
    int Changes = 0;
    bool AreValuesFetched = false;

    virtual std::string Kind() const = 0;
    virtual Reply<Pairs> Ask(std::vector<std::string> keys) = 0;
    virtual Reply<> Send(Pairs pairs) = 0;

    void UpdateLocalData(const Pairs& pairs) {
        ++Changes;
        for (const auto& [key, value] : pairs) {
            LocalData[key] = value;
            Written[key] = Changes;
        }
    }
    void Write(Pairs pairs, ResultCallback callback) {
        UpdateLocalData(pairs);
        // Replaces older values in the list of unsent changes, which the next run would send if the game ended now.
        if (PlayfabManager::ImmediateSaving::Count > 0 || Preferences::Has(UnsentChangesKey())) SaveUnsentChanges(pairs);
        const auto sent = LatestSaveReply = Save(this->shared_from_this(), pairs);
        SaveUnsentIfReplyIsSlow(this->shared_from_this(), sent, pairs);
        sent.Then([callback, kind = Kind()](const Task<Answer<Nothing>>& task) {
            const auto answer = task.Result();
            if (!answer)
                DebugUtils::Error("PlatformServices :: PlayfabUser" + kind + "Service : OnSetUser" + kind +
                                  "Fail :: " + answer.Message);
            if (callback) callback(static_cast<bool>(answer));
        });
    }

    void FetchUserValue(std::string key, std::function<void(std::optional<Value>)> callback) {
        const std::string name = "FetchUpdatedUser" + Kind() + "AndCall";
        DebugUtils::Warning(name);
        // If `Written` contains the key again when the response arrives, the value has changed meanwhile, and the response is
        // outdated.
        Written.erase(key);
        Ask({key}).Then([self = this->shared_from_this(), name, key, callback](const Task<Answer<Pairs>>& task) {
            const auto answer = task.Result();
            if (!answer) return DebugUtils::Error(self->FetchFailedLogPrefix() + answer.Message);
            DebugUtils::Log(name + " sucess " + WriteJson(answer.Value));
            const auto found = answer.Value.find(key);
            if (found == answer.Value.end()) return callback(std::nullopt);
            if (!self->Written.contains(key)) self->LocalData[key] = found->second;
            callback(found->second);
        });
    }

    // each sign-in creates new services, and only those with the highest number send unsent changes
    static inline int Services = 0;
    const int Number = ++Services;
    const std::string Account = PlayfabManager::PlayfabId, ServerAddress = Online::ServerAddress();
    // the server at which the user was last signed in
    const std::string LastServerAddress = Preferences::Get("AccountsAt", ServerAddress);
    bool IsResending = false;
    // The reply to the latest save. The backend answers saves in order, so once it has answered the latest one, all earlier ones
    // are done, too.
    Reply<> LatestSaveReply;

    // Changes that the backend has not confirmed are stored on this device and sent again, if necessary when the game next runs.
    // A device has a separate account at each server, under the same id, so there is one list for each server.
    std::string UnsentChangesKey() const { return OldUnsentChangesKey() + "@" + ServerAddress; }
    std::string OldUnsentChangesKey() const { return "Unsent" + Kind() + "_" + Account; }
    // Older versions of the game had one list of unsent changes for all servers.
    void MigrateOldUnsentChanges() {
        if (!Preferences::Has(OldUnsentChangesKey())) return;
        Preferences::Set(OldUnsentChangesKey() + "@" + LastServerAddress, Preferences::Get(OldUnsentChangesKey(), ""));
        Preferences::Delete(OldUnsentChangesKey());
    }
    Pairs LoadUnsentChanges() const {
        Pairs pairs;
        if (const std::string text = Preferences::Get(UnsentChangesKey(), ""); !text.empty()) ReadJson(text, pairs);
        return pairs;
    }
    void SaveUnsentChanges(const Pairs& pairs) {
        Pairs unsent = LoadUnsentChanges();
        for (const auto& [key, value] : pairs) unsent[key] = LocalData[key];
        Preferences::Set(UnsentChangesKey(), WriteJson(unsent));
    }
    static Task<> SaveUnsentIfReplyIsSlow(std::shared_ptr<CachedUserValues> self, Reply<> sent, Pairs pairs) {
        co_await RealSeconds(0.1f); // over a good connection the response arrives sooner, and nothing is written to the disk
        if (!sent.IsDone()) self->SaveUnsentChanges(pairs);
    }
    void HandleSaveResult(const Pairs& pairs, int change, const std::string& error) {
        // temporary errors: the same request may succeed later
        constexpr std::array passing{"Unavailable", "NoRoom", "ReadOnly", "NotSignedIn", "NoWay", "Outdated"};
        const bool isLate = std::ranges::find(passing, error) != passing.end();
        if (isLate) {
            SaveUnsentChanges(pairs);
            ResendUnsentChanges(this->shared_from_this());
        }
        if (isLate || !Preferences::Has(UnsentChangesKey())) return;
        Pairs unsent = LoadUnsentChanges();
        // Removes the saved values from the list of unsent changes, except for those that have changed since they were sent.
        for (const auto& [key, value] : pairs)
            if (const auto latest = Written.find(key); latest == Written.end() || latest->second <= change) unsent.erase(key);
        unsent.empty() ? Preferences::Delete(UnsentChangesKey()) : Preferences::Set(UnsentChangesKey(), WriteJson(unsent));
    }
    static Reply<> Save(std::shared_ptr<CachedUserValues> self, Pairs pairs) {
        const int change = self->Changes;
        const auto answer = co_await self->Send(pairs);
        self->HandleSaveResult(pairs, change, answer.Error);
        co_return answer;
    }
    static Task<> ResendUnsentChanges(std::shared_ptr<CachedUserValues> self) {
        if (std::exchange(self->IsResending, true)) co_return;
        for (; self->Number == Services && Preferences::Has(self->UnsentChangesKey()); co_await RealSeconds(10)) {
            Pairs pairs = self->LoadUnsentChanges();
            // sends the current values: older ones could overwrite newer ones that are already on their way
            for (auto& [key, value] : pairs) value = self->LocalData[key];
            co_await (self->LatestSaveReply = Save(self, pairs));
        }
        self->IsResending = false;
    }
    std::string FetchFailedLogPrefix() const {
        return "PlatformServices : PlayfabUser" + Kind() + "Service : FetchUpdatedUser" + Kind() + "AndCall failed :: ";
    }
    static Task<> Fetch(std::shared_ptr<CachedUserValues> self, ResultCallback completion) {
        const auto pairs =
            co_await PlayfabManager::RepeatUntilSuccess<Pairs>([self] { return self->Ask({}); }, self->FetchFailedLogPrefix());
        for (const auto& [key, value] : pairs)
            if (!self->Written.contains(key)) self->LocalData[key] = value;
        self->AreValuesFetched = true;
        completion(true);
    }
};

class PlayfabUserDataService : public IUserDataService, public CachedUserValues<std::string> {
public:
    void SetUserData(std::string key, std::string value, ResultCallback callback) override {
        SetUserData({{std::move(key), std::move(value)}}, std::move(callback));
    }
    void SetUserData(std::map<std::string, std::string> pairs, ResultCallback callback) override {
        std::erase_if(pairs, [this](const auto& pair) {
            const bool isDrafted = KeysCapturedInsteadOfSaved.contains(pair.first);
            if (isDrafted) LocalData[pair.first] = pair.second;
            return isDrafted;
        });
        if (!pairs.empty()) return Write(std::move(pairs), std::move(callback));
        if (callback) callback(true);
    }
    Task<> ResendFailedSaves(Texts pairs) override {
        return ResendAfterLatestSave(std::static_pointer_cast<PlayfabUserDataService>(shared_from_this()), std::move(pairs));
    }
    Texts CaptureUserDataInsteadOfSaving(const std::set<std::string>& keys, const std::function<void()>& work) override {
        Texts texts;
        for (const std::string& key : keys) texts[key] = GetUserData(key);
        const auto end = [&] {
            KeysCapturedInsteadOfSaved.clear();
            for (auto& [key, text] : texts) std::swap(text, LocalData[key]);
        };
        KeysCapturedInsteadOfSaved = keys;
        try {
            work();
        } catch (...) {
            end();
            throw;
        }
        end();
        return texts;
    }
    std::string GetUserData(const std::string& key) const override {
        const auto found = LocalData.find(key);
        return found == LocalData.end() ? "" : found->second;
    }
    void FetchUpdatedUserDataAndCall(std::string key, std::function<void(std::optional<std::string>)> callback) override {
        FetchUserValue(std::move(key), std::move(callback));
    }
    bool HasFetched() const override { return AreValuesFetched; }

protected:
    std::set<std::string> KeysCapturedInsteadOfSaved;
    static Task<> ResendAfterLatestSave(std::shared_ptr<PlayfabUserDataService> self, Texts pairs) {
        while (!self->LatestSaveReply.IsDone()) co_await self->LatestSaveReply;
        Texts texts = self->LoadUnsentChanges();
        std::erase_if(texts, [&](const auto& pair) { return !pairs.contains(pair.first); });
        for (auto& [key, text] : texts) text = self->LocalData[key];
        if (!texts.empty()) co_await (self->LatestSaveReply = Save(self, texts));
    }
    std::string Kind() const override { return "Data"; }
    Reply<Texts> Ask(std::vector<std::string> keys) override { return Service<Backend>().UserData(std::move(keys)); }
    Reply<> Send(Texts pairs) override {
        pairs[SaveNumberKey] = LocalData[SaveNumberKey] = std::to_string(NextSaveNumber());
        const auto answer = co_await Service<Backend>().SetUserData(std::move(pairs));
        // Another device with this account has saved meanwhile, and its clock is ahead. The save is repeated with a higher
        // number.
        if (answer.Error == "Outdated" && std::atoll(answer.Message.c_str()) > LatestSaveNumber())
            LocalData[SaveNumberKey] = answer.Message;
        co_return answer;
    }
    // The time in microseconds. If the clock of another device was ahead, this one counts on from that device's number. It does
    // so in random steps, because a third device may count on, too: the server would take two saves with one number for copies.
    int64_t NextSaveNumber() const {
        using namespace std::chrono;
        const int64_t now = duration_cast<microseconds>(system_clock::now().time_since_epoch()).count(),
                      latest = LatestSaveNumber();
        return now > latest ? now : latest + 1 + std::random_device{}() % 1000;
    }
    int64_t LatestSaveNumber() const { return std::atoll(GetUserData(SaveNumberKey).c_str()); }
};

class PlayfabUserStatsService : public IUserStatsService, public CachedUserValues<int> {
public:
    void SetUserStat(UserStatsKey key, int value, ResultCallback callback) override {
        Write({{NameOf(key), value}}, std::move(callback));
    }
    void UpdateLeaderboard(std::string name, int value, ResultCallback callback) override {
        Write({{std::move(name), value}}, std::move(callback));
    }
    void UpdateLeaderboard(std::map<std::string, int> values, ResultCallback callback) override {
        Write(std::move(values), std::move(callback));
    }
    void SetUserStats(std::map<UserStatsKey, int> values, ResultCallback callback) override {
        Amounts named;
        for (const auto& [key, value] : values) named[NameOf(key)] = value;
        Write(std::move(named), std::move(callback));
    }
    int GetUserStat(UserStatsKey key) const override {
        const auto found = LocalData.find(NameOf(key));
        return found == LocalData.end() ? 0 : found->second;
    }
    void FetchUpdatedUserStatsAndCall(UserStatsKey key, std::function<void(int)> callback) override {
        FetchUserValue(NameOf(key), [callback](std::optional<int> value) { callback(value.value_or(0)); });
    }
    bool HasFetched() const override { return AreValuesFetched; }

protected:
    std::string Kind() const override { return "Stats"; }
    Reply<Amounts> Ask(std::vector<std::string> keys) override { return Service<Backend>().Statistics(std::move(keys)); }
    Reply<> Send(Amounts pairs) override { return Service<Backend>().SetStatistics(std::move(pairs)); }
};
} // namespace

std::shared_ptr<IUserDataService> PlatformServiceBinder::GetUserDataService() {
    return std::make_shared<PlayfabUserDataService>();
}
std::shared_ptr<IUserStatsService> PlatformServiceBinder::GetUserStatsService() {
    return std::make_shared<PlayfabUserStatsService>();
}
} // namespace Tavmo::Framework::PlatformServices
