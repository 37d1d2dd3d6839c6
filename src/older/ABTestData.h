#pragma once
#include "loading/MasterBase.h"

class ABTestData : public MasterTable<ABTestData> { // this player's variant of the running test
public:
    std::string m_strCurrentRunningTest;
    bool m_bABTestCheckComplete = false;
    std::map<std::string, std::string> m_dicABTestInfo; // the variant's variables

    ABTestData() { m_masterType = EMasterType::ABTest; }
    std::string ResourceName() const override { return "ABTestData"; }
    void LoadData() override;
    void GetABTestData();
    void SaveLocally() const;
    void LoadDataCallBack(std::string_view answer) override;
    void LoadDataCallBack(const std::string& test, const std::string& variant, std::string_view details);
    std::string GetVariantNameFor(const std::string& variable, bool isFirstTimeUser = false) const; // itself when there is none
};
