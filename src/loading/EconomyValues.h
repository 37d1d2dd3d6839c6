/*
 * Declares the shared table of economy numbers. The initial values below make a
 * default-constructed table usable before any load, and a JSON document replaces most of them.
 * Other code reads the lists directly or through the three query methods, and registers in
 * `EconomyLoaded` to hear when a load has finished.
 */
#pragma once
#include "loading/MasterBase.h"

// prices and times of the card economy, and the formula for a player's level
class EconomyValues : public MasterTable<EconomyValues> {
public:
    using DelEconomyLoaded = std::function<void()>;
    std::vector<int> m_inAppGold{500, 1200, 3250, 7000, 16000}, m_inAppSilver{2100, 5000, 14000, 63000};
    std::vector<int> m_cardPackCost{200, 300, 400, 600};
    // for each kind of card pack: the chance of each rarity in percent
    std::vector<int> m_probSilverCardPack{60, 30, 10, 0, 0}, m_probGoldCardPack{25, 35, 25, 10, 5};
    std::vector<int> m_probPlatinumCardPack{0, 30, 35, 20, 5}, m_probLegendaryCardPack{0, 20, 40, 30, 10};
    std::vector<int> m_FirstElevenIDS{5002, 4008, 8012, 8004, 13012, 7012, 12006, 6014, 1001, 13008, 2009};
    // Factor and exponent of the formula in `GetPlayerLevel`, in this order.
    std::vector<double> m_xpPts{0.1096f, 0.5352f};
    std::vector<int> m_trainTime; // seconds, by card level
    // Coefficients for `GetGoldDeviation`, highest power first. The two leading zeros reduce the
    // built-in curve to a cubic.
    std::vector<double> m_devGoldCost{0, 0, 0.000000002, -0.00003, 0.2985, 20.535};
    std::vector<int> m_cardBuyValue{250, 750, 2000, 5000, 10000};
    // Indexed by card level, so the 15 entries cover levels 0 to 14.
    std::vector<int> m_cardSellValue{40, 40, 40, 120, 120, 120, 300, 300, 300, 600, 600, 600, 1200, 1200, 1200};
    std::vector<int> m_costToTrain{25, 50, 0, 75, 100, 0, 150, 300, 0, 400, 500, 0, 750, 1000, 0};
    int m_initialDustValue = 0, m_initialGoldValue = 0;
    std::vector<int> m_objReward{100, 125, 150};
    int m_initInvSlots = 25;
    std::vector<int> m_invSlotCosts{200, 300, 450, 675, 1000, 1500, 2200, 3500};
    // The waiting times are not read from the document, so a table built from JSON starts with
    // none; the same goes for `m_maxTeams`, which starts at 0.
    std::vector<int> m_CardPackUnlockLevel{0, 5, 10, 20, 0}, m_multiplayerRandomWaitValue;
    int m_maxTeams = 0;
    std::vector<DelEconomyLoaded> EconomyLoaded;

    EconomyValues();
    explicit EconomyValues(const JSON& document);
    static std::shared_ptr<EconomyValues> ConstructorMethod_JSON(const JSON& document) {
        return std::make_shared<EconomyValues>(document);
    }
    std::string ResourceName() const override { return "EconomyMaster"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
    void PostLoadData() override;

    const std::vector<int>& ProbabilityForCardPack(int packType) const;
    float GetPlayerLevel(int xp) const;
    int GetGoldDeviation(int64_t minutesLeft) const;
};
