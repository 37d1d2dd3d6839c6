#pragma once

class Label;

struct CData {
    int64_t coins = 0;
};
enum class CompareDataContainer_DataType { LOCAL, CLOUD };
class CompareDataContainer : public Behaviour {
public:
    using DataType = CompareDataContainer_DataType;
    Ref<Label> coins;
    DataType dataType{};
};

// Shown after the device was linked to a platform account: the user chooses to keep either the device's or the account's coins.
class DataCompareScreen : public Behaviour {
public:
    static Ref<DataCompareScreen> Instance;
    CData localData, cloudData;
    Ref<CompareDataContainer> localDataContainers, cloudDataContainers;
    std::function<void()> compareSelected_; // called once, after the user has chosen

    void InitFillData(CData local, CData cloud, std::function<void()> callback);
    void OnLocalDataSelected();
    void OnCloudDataSelected(); // also deletes this device's tournaments and its unfinished quick match
    void OnCompareSelected();

protected:
    void Awake() override { Instance = this; }

private:
    void ReplaceBalanceWith(CData data);
};
