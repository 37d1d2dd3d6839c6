/*
 * Answers questions about players, prices and times from the loaded master tables, and loads the
 * table of players. `CMasterTables` holds little data itself: its lookups go to the current
 * `MasterTableData` and `EconomyValues` instances at each call, so a newly loaded table takes
 * effect at once. `MasterTableData` passes its wanted version and a function that builds it from
 * JSON to the loading code of its base class.
 */
#include "loading/CMasterTables.h"
#include "data/CPlayerModel.h"
#include "data/QWPlayerData.h"
#include "data/RecordList.h"
#include "data/Upgrade.h"
#include "flow/GameProgram.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "loading/EconomyValues.h"
#include "loading/StorageManager.h"
#include "loading/VersionData.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"

// Installs an empty player table, so that `GetTotalCount` gives 0 and `GetPlayerDataById` gives
// null until players have been loaded.
void CMasterTables::OnInstanceCreated() {
    MasterTableData::SetInstance(std::make_shared<MasterTableData>());
    VersionData::SetInstance(nullptr);
}
EconomyValues& CMasterTables::EconomyValuesInstance() const { return EconomyValues::Instance(); }
void CMasterTables::LoadABTestDataCallBack(std::string_view a_strABTest) {
    DebugUtils::Log(a_strABTest);
    // The name has to be stored before the program is notified, so that `CurrentABTest` already
    // returns the new one by then.
    m_strCurrentABTest = JSON(a_strABTest)[StorageManager::KEY_AB_TEST_VERSION].AsString();
    DebugUtils::Log("Current AB Test Name is : " + m_strCurrentABTest);
    if (const auto program = GameProgram::Instance()) program->PostABTestDataReceived();
}
void CMasterTables::ShowUpdateRequiredMessage() {
    CGenericDB::ShowMessage(
        "UPDATE REQUIRED", "This version of the game is too old. Please update it to play on.",
        [] { Application::OpenLink(VersionData::Instance().GameStoreURL()); }, "UPDATE");
}

int CMasterTables::GetTotalCount() const { return static_cast<int>(MasterTableData::Instance().m_PlayerData.size()); }
// A linear search through all players; the first one with the ID wins, and an unknown ID gives
// null.
std::shared_ptr<QWPlayerData> CMasterTables::GetPlayerDataById(int id) const {
    for (const auto& player : MasterTableData::Instance().m_PlayerData)
        if (player->ID == id) return player;
    return nullptr;
}
// Counts beyond the list keep the last price: with three costs, 5 purchased slots read index 2,
// and a negative count reads index 0. An empty list makes `at` throw.
int CMasterTables::GetInventorySlotPrice(int purchasedSlots) const {
    const auto& costs = EconomyValues::Instance().m_invSlotCosts;
    return costs.at(static_cast<size_t>(std::clamp(purchasedSlots, 0, std::max(0, static_cast<int>(costs.size()) - 1))));
}
// Unlike the slot price, the level is not clamped; one outside the list makes `at` throw
// `std::out_of_range`.
int CMasterTables::GetTrainTime(int level) const { return EconomyValues::Instance().m_trainTime.at(static_cast<size_t>(level)); }
// An upgrade to level 5 takes the training time of level 5, to level 6 those of levels 5 and 6, and to level 7 those of levels 5
// to 7. The next sum begins at level 8.
int CMasterTables::GetUpgradeTime(int level) const {
    // At the low end, level 1 adds the times of levels 0 and 1, while level 2 starts a new sum.
    return (level + 1) % 3 == 0 || level <= 0 ? GetTrainTime(level) : GetUpgradeTime(level - 1) + GetTrainTime(level);
}

MasterTableData::MasterTableData(const JSON& document) : MasterTableData() {
    // If no player records can be read, the list stays empty.
    if (auto players = ReadRecords<QWPlayerData>(document.ToString(), "player")) m_PlayerData = std::move(*players);
}
void MasterTableData::LoadData() {
    Load<MasterTableData>(Shared(), VersionData::Instance().m_iMasterTableDataVersion, ConstructorMethod_JSON);
}
void MasterTableData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<MasterTableData>(a_StrData, Shared(), ConstructorMethod_JSON);
}
void MasterTableData::PostLoadData() {
    UpdateAllUpToDateFlag(VersionData::Instance().m_iMasterTableDataVersion, Instance().m_iVersion);
    MasterBase::PostLoadData();
}

DESCRIBE(MasterTableData, m_iVersion, m_PlayerData)
