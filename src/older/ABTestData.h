#pragma once
#include "loading/MasterBase.h"

class ABTestData : public MasterTable<ABTestData> { // which variant of the running A/B test this user has
public:
    std::string m_strCurrentRunningTest;
    bool m_bABTestCheckComplete = false;
    std::map<std::string, std::string> m_dicABTestInfo; // the variables of the user's variant, by name

    ABTestData() { m_masterType = EMasterType::ABTest; }
    std::string ResourceName() const override { return "ABTestData"; }
    void LoadData() override;
    void GetABTestData();
    void SaveLocally() const;
    void LoadDataCallBack(std::string_view answer) override;
    void LoadDataCallBack(const std::string& test, const std::string& variant, std::string_view details);
    // Returns the variable's value in the running test, or the name `variable` itself if the test has no such variable.
    std::string GetVariantNameFor(const std::string& variable, bool isFirstTimeUser = false) const;
};
