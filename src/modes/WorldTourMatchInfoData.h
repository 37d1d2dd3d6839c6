#pragma once
#include "data/MasterBase.h"

struct WorldTourInfo {
    std::string m_CountryName;
    int m_MatchId = 0, m_Overs = 0, m_MatchDifficulty = 0, m_CountryId = 0, m_NumberOfPlayerRequire = 0;
};

class WorldTourMatchInfoData : public MasterTable<WorldTourMatchInfoData> {
public:
    std::vector<WorldTourInfo> m_Matches;
    WorldTourMatchInfoData() {
        m_masterType = EMasterType::WorldTourMatchInfoData;
        m_iVersion = 1;
    }
    std::string ResourceName() const override { return "worldTourMatchInfo"; }
    void LoadData() override { PostLoadData(); }
};
