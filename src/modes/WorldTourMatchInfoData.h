/*
 * Holds the world tour's matches as one flat list, in which each entry names its country and its
 * playing conditions.
 */
#pragma once
#include "loading/MasterBase.h"

struct WorldTourInfo {
    std::string m_CountryName;
    int m_MatchId = 0, m_Overs = 0, m_MatchDifficulty = 0, m_CountryId = 0, m_NumberOfPlayerRequire = 0;
};

class WorldTourMatchInfoData : public MasterTable<WorldTourMatchInfoData> {
public:
    std::vector<WorldTourInfo> m_Matches;
    // Version 1 applies until a table is built from a document, whose own version then replaces
    // it.
    WorldTourMatchInfoData() {
        m_masterType = EMasterType::WorldTourMatchInfoData;
        m_iVersion = 1;
    }
    explicit WorldTourMatchInfoData(const JSON& document);
    std::string ResourceName() const override { return "worldTourMatchInfo"; }
    void LoadData() override { PostLoadData(); }
    static std::shared_ptr<WorldTourMatchInfoData> ConstructorMethod_JSON(const JSON& document) {
        return std::make_shared<WorldTourMatchInfoData>(document);
    }
    void LoadDataCallBack(std::string_view a_StrData) override;
    const WorldTourInfo* GetOverAndDiffByMatchId(int matchId) const; // null if there is no such match
    // Gives the country's first entry in list order, or null if it has none.
    const WorldTourInfo* GetNumbetOfPlayerRequireByCountryId(int countryId) const;
};
