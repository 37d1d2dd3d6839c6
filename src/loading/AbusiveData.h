#pragma once
#include "loading/MasterBase.h"

class AbusiveData : public MasterTable<AbusiveData> { // words that the user may not enter as a name
public:
    std::vector<std::string> m_strAbusiveDataArray;
    AbusiveData();
    explicit AbusiveData(const JSON& document);
    static std::shared_ptr<AbusiveData> ConstructorMethod_JSON(const JSON& document) {
        return std::make_shared<AbusiveData>(document);
    }
    std::string ResourceName() const override { return "AbusiveData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
    void PostLoadData() override;
    // compares the whole name, ignoring case: an abusive word inside a longer name is allowed
    bool IsAbusive(std::string_view name) const;
};

struct Abusive { // an entry in the list of rude words that the name pages read
    std::string abuse;
};
