/*
 * Declares the master table for the "Config" resource; its static factory wraps the JSON
 * constructor, so that the shared loading code can receive it as a plain function.
 */
#pragma once
#include "loading/MasterBase.h"

class ConfigData : public MasterTable<ConfigData> {
public:
    bool m_SOTDVisible = false; // whether the featured player of the day is offered
    bool SOTDVisible() const { return m_SOTDVisible; }
    ConfigData();
    explicit ConfigData(const JSON& document);
    static std::shared_ptr<ConfigData> ConstructorMethod_JSON(const JSON& document) {
        return std::make_shared<ConfigData>(document);
    }
    std::string ResourceName() const override { return "Config"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
