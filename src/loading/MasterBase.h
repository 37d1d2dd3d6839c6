// Master tables: versioned data that comes with the game and may be cached. The backend that used to update them is retired.
#pragma once
#include "data/SerializedSave.h"
#include "foundation/JSON.h"

enum class MasterBase_EMasterType {
    Version,
    ABTest,
    Economy,
    Abusive,
    MasterTable,
    DailyObjectives,
    PromotionMaster,
    NOMASTER,
    EventsData,
    StoreTabData,
    featuredPlayersData,
    DailyBonusGrid,
    SalesPopUp,
    WorldTourMatchInfoData,
    BattingAIXMLData,
    BowlingAIXMLData,
    LeagueDetails,
    challengersList,
    OpponentPlayingTeam,
    multiplayerReward,
    ChallengersPlayingTeam,
    ShowAds,
    Config
};

class MasterBase {
public:
    using EMasterType = MasterBase_EMasterType;
    EMasterType m_masterType = EMasterType::NOMASTER;
    int m_iVersion = 0;
    static bool m_bforceLoadLocal; // if true, local data is used even if a newer version is known

    virtual ~MasterBase() = default;
    virtual std::string ResourceName() const = 0; // name of the table's cache file and of the copy that comes with the game
    virtual void LoadFromServer() {}
    virtual void LoadData() = 0;
    virtual void LoadDataCallBack(std::string_view) {}
    virtual void PostLoadData();

    EMasterType MasterType() const { return m_masterType; }
    int Version() const { return m_iVersion; }

protected:
    // Loads the table from the cache or, if there is no readable cache, from the copy that comes with the game.
    template <class T> void Load(std::shared_ptr<T>& a_SaveInto, int latestVersion,
                                 const std::function<std::shared_ptr<T>(const JSON&)>& a_delConstructor) {
        const auto self = a_SaveInto; // keeps the replaced table alive: its `PostLoadData` still has to notify the listeners
        std::shared_ptr<T> cached;
        SerializedSave::Load(ResourceName(), cached);
        if (cached)
            a_SaveInto = cached;
        else if (const auto text = ReadBuiltInText("JSONResources/" + ResourceName()))
            try {
                a_SaveInto = a_delConstructor(JSON(*text));
            } catch (const std::exception& error) { return LogUnreadable(error.what()); }
        else
            return;
        FinishOrRequestUpdate(latestVersion, a_SaveInto->Version(), cached != nullptr);
    }
    // For tables whose text is not JSON: reads them from the given resource and never from a cache.
    template <class T> void Load(std::shared_ptr<T>& a_SaveInto, int latestVersion,
                                 const std::function<std::shared_ptr<T>(std::string_view)>& a_delConstructor,
                                 const std::string& path) {
        const auto self = a_SaveInto;
        const auto text = ReadBuiltInText(path);
        if (!text) return;
        a_SaveInto = a_delConstructor(*text);
        FinishOrRequestUpdate(latestVersion, a_SaveInto->Version(), false);
    }
    template <class T> void LoadCallBack(std::string_view a_StrData, std::shared_ptr<T>& a_SaveInto,
                                         const std::function<std::shared_ptr<T>(const JSON&)>& a_delConstructor) {
        LoadCallBackString<T>(a_StrData, a_SaveInto, [&](std::string_view text) { return a_delConstructor(JSON(text)); });
    }
    template <class T> void LoadCallBackString(std::string_view a_StrData, std::shared_ptr<T>& a_SaveInto,
                                               const std::function<std::shared_ptr<T>(std::string_view)>& a_delConstructor) {
        const auto self = a_SaveInto;
        try {
            a_SaveInto = a_delConstructor(a_StrData);
        } catch (const std::exception& error) { return LogUnreadable(error.what()); }
        SerializedSave::Save(ResourceName(), *a_SaveInto);
        PostLoadData();
    }
    // if this table is outdated, tells `CMasterTables` that not all tables are up to date
    void UpdateAllUpToDateFlag(int latestVersion, int version) const;

private:
    std::optional<std::string> ReadBuiltInText(const std::string& path) const;
    void LogUnreadable(std::string_view reason) const;
    void FinishOrRequestUpdate(int latestVersion, int version, bool isCached);
};

// Gives each master table one shared instance.
template <class T> class MasterTable : public MasterBase {
public:
    static T& Instance() {
        if (!Shared()) Shared() = std::make_shared<T>();
        return *Shared();
    }
    static void SetInstance(std::shared_ptr<T> table) { Shared() = std::move(table); }

protected:
    static std::shared_ptr<T>& Shared() {
        static std::shared_ptr<T> table;
        return table;
    }
};

// These functions read numbers from a document, such as 500 or "500,1200", and throw for any other text.
std::vector<int> ReadCommaSeparatedIntegers(const JSON& document, std::string_view key);
std::vector<double> ReadCommaSeparatedNumbers(const JSON& document, std::string_view key);
int ReadInteger(const JSON& document, std::string_view key);
