// Components with default values for the master tables. The base scene contains them and sets their values.
#pragma once
#include "loading/EconomyValues.h"
#include "loading/VersionData.h"
#include "modes/WorldTourMatchInfoData.h"

// These types are used here just by reference or through shared pointers, so their names are
// enough. Version data, economy values and match entries are held by value and need the full
// headers above.
class AbusiveData;
class CEventBase;
class CSuperStarOfTheDayValue;
class ConfigData;
class EventsData;
class MasterTableData;
class PromotionData;
class ShowAdsData;
class StoreTabData;
struct ShowAdsDetails;
struct SuperStarOfTheDayCardsDetails;

// Keeps a complete `VersionData`. A round trip through both methods does not give back the same
// data, because `setVersionData` sets the three current bundle indexes to 0.
class DefaultVersionData : public Behaviour {
public:
    VersionData m_Values;
    void setVersionData(VersionData& data) const; // also restarts the loading of content bundles from the first bundle
    void setDefaultData(const VersionData& data) { m_Values = data; }
};

class DefaultEconomyValues : public Behaviour {
public:
    EconomyValues m_Values;
    // copies everything but the starting amounts, the team limit and the waiting times
    void setEconomyValuesData(EconomyValues& table) const;
    // Takes over everything, including starting amounts and listeners. `setEconomyValuesData`
    // later leaves those fields of its target untouched, so they do not travel back.
    void setDefaultData(const EconomyValues& table) { m_Values = table; }
};

class DefaultAbusiveData : public Behaviour {
public:
    int m_iVersion = 0;
    // Copied as a whole in both directions; an empty list therefore empties the table's list too.
    std::vector<std::string> m_strAbusiveDataArray;
    void setAbusiveData(AbusiveData& table) const;
    void setDefaultData(const AbusiveData& table);
};

class DefaultConfigData : public Behaviour { // default values for `ConfigData` and for the game settings of the same names
public:
    int m_iVersion = 0;
    bool m_SOTDVisible = false;
    // These numbers apply until other values are set or `setDefaultData` overwrites them with the
    // current global settings.
    int MultiplayerInitialScore = 500, LeaderboardMaxRecordToShow = 20, LeaderboardChallangersMaxRecordToShow = 5;
    int TIME_TO_NOT_ACCESS_LEAGUE = 30, REWARD_PRICE_WINNER = 10000, REWARD_PRICE_RUNNER_UP = 7500, REWARD_PRICE_3_TO_10 = 5000;
    int REWARD_PRICE_TOP_20_PERCENT = 2000, REWARD_PRICE_TOP_50_PERCENT = 750;
    void setStoreTabData(ConfigData& table) const;
    void setDefaultData(const ConfigData& table);

private:
    // Maps members to global settings for the two methods above, so that they cannot cover
    // different sets of settings.
    static const std::initializer_list<std::pair<int DefaultConfigData::*, int*>>& Settings();
};

class DefaultEventBase : public Behaviour {
public:
    int m_iVersion = 0;
    // Ownership is shared with the events table after a copy in either direction.
    std::vector<std::shared_ptr<CEventBase>> m_lstEvents;
    void setEventData(EventsData& table) const;
    void setDefaultData(const EventsData& table);
};

// Stores just a version; the players come from `DataManager` at the time of the call, so there is
// no `setDefaultData` to capture them.
class DefaultMasterTableData : public Behaviour {
public:
    int m_iVersion = 0;
    void SetMasterTableData(MasterTableData& table) const; // fills the table with the players of the current game mode
};

class DefaultPromotionData : public Behaviour {
public:
    int m_iVersion = 0;
    void setPromotionData(PromotionData& table) const;
    void setDefaultData(const PromotionData& table);
};

class DefaultStoreTabData : public Behaviour {
public:
    int m_iVersion = 0;
    void setStoreTabData(StoreTabData& table) const;
    void setDefaultData(const StoreTabData& table);
};

class DefaultSuperStarOfTheDayValue : public Behaviour {
public:
    int m_iVersion = 0;
    std::vector<std::shared_ptr<SuperStarOfTheDayCardsDetails>> m_cardsDetails;
    // The member names must match those of `CSuperStarOfTheDayValue`, because one template copies
    // both ways.
    std::string m_headerText, m_subHeaderText, m_disclaimerText, m_refreshTime, m_tier;
    void setStoreTabData(CSuperStarOfTheDayValue& table) const;
    void setDefaultData(const CSuperStarOfTheDayValue& table);
};

class DefaultWorldTourMatchInfoData : public Behaviour {
public:
    // Starts at 1, so a table filled from an untouched component gets version 1 and an empty list
    // of matches.
    int m_iVersion = 1;
    std::vector<WorldTourInfo> m_Matches;
    void setWorldTourInfoData(WorldTourMatchInfoData& table) const;
    void setDefaultData(const WorldTourMatchInfoData& table);
};

class DefaultShowAdsData : public Behaviour {
public:
    // Starts at -1, and `setStoreTabData` passes that on to the table if nothing has replaced it.
    int m_iVersion = -1;
    std::vector<std::shared_ptr<ShowAdsDetails>> m_AdsDetails;
    void setStoreTabData(ShowAdsData& table) const;
    void setDefaultData(const ShowAdsData& table);
};
