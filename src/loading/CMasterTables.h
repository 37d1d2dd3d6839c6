/*
 * Declares the access point for master data, `CMasterTables`, and the table of players it
 * searches, `MasterTableData`. The first keeps only fixed prices, a loading flag and the name of
 * the current AB test; players and economy values live in instances of their own.
 */
#pragma once
#include "foundation/Singletons.h"
#include "loading/MasterBase.h"

class EconomyValues;
struct QWPlayerData;

class CMasterTables : public Singleton<CMasterTables>, public ISingleton {
public:
    // Fixed prices that `GetCardPackPrice` and `GetVipPassPrice` return; they don't come from
    // `EconomyValues`.
    int l_PriceCardPack = 200, l_VipPassPrice = 200;

    bool HaveMastersLoadedOnce() const { return m_bHaveMastersLoadedOnce; } // true if every master table has the latest version
    void SetHaveMastersLoadedOnce(bool loaded) { m_bHaveMastersLoadedOnce = loaded; }
    const std::string& CurrentABTest() const { return m_strCurrentABTest; }
    EconomyValues& EconomyValuesInstance() const;
    void LoadABTestDataCallBack(std::string_view a_strABTest);
    void ShowUpdateRequiredMessage();

    int GetTotalCount() const;
    // Returns the table's own record, not a copy, so a change made through it is seen by everyone
    // who uses that player.
    std::shared_ptr<QWPlayerData> GetPlayerDataById(int id) const;
    int GetVipPassPrice() const { return l_VipPassPrice; }
    int GetCardPackPrice() const { return l_PriceCardPack; }
    int GetInventorySlotPrice(int purchasedSlots) const;
    int GetTrainTime(int level) const; // in seconds
    // Adds up the training times of up to three successive levels.
    int GetUpgradeTime(int level) const;
    // The level has no influence: the time is 0 for every card.
    int GetSellTime(int) const { return 0; }
    void OnInstanceCreated() override;

private:
    friend class Singleton<CMasterTables>;
    CMasterTables() = default;
    bool m_bHaveMastersLoadedOnce = false;
    std::string m_strCurrentABTest;
};

class MasterTableData : public MasterTable<MasterTableData> { // the master table of all players
public:
    std::vector<std::shared_ptr<QWPlayerData>> m_PlayerData;
    // The JSON constructor delegates to this one, so both ways of creating the table set its type.
    MasterTableData() { m_masterType = EMasterType::MasterTable; }
    explicit MasterTableData(const JSON& document);
    static std::shared_ptr<MasterTableData> ConstructorMethod_JSON(const JSON& document) {
        return std::make_shared<MasterTableData>(document);
    }
    std::string ResourceName() const override { return "CQW_MasterTableData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
    void PostLoadData() override;
};
