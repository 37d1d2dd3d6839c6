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

// After the device has joined a platform account: the player chooses whose coins he keeps, the device's or the account's.
class DataCompareScreen : public Behaviour {
public:
    static Ref<DataCompareScreen> Instance;
    CData localData, cloudData;
    Ref<CompareDataContainer> localDataContainers, cloudDataContainers;
    std::function<void()> compareSelected_; // runs once

    void InitFillData(CData local, CData cloud, std::function<void()> callback);
    void OnLocalDataSelected();
    void OnCloudDataSelected(); // the matches that were begun here go with the coins
    void OnCompareSelected();

protected:
    void Awake() override { Instance = this; }

private:
    void Choose(CData data);
};
