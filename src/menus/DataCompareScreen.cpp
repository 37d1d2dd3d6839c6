#include "menus/DataCompareScreen.h"
#include "data/CGameSettings_Cards.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "menus/CSettingsPanel.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchScoreManager.h"

Ref<DataCompareScreen> DataCompareScreen::Instance;

void DataCompareScreen::InitFillData(CData local, CData cloud, std::function<void()> callback) {
    localData = local;
    cloudData = cloud;
    compareSelected_ = std::move(callback);
    DebugUtils::Log("In DC :: localData_ coins = " + std::to_string(local.coins));
    DebugUtils::Log("In DC :: cloudData_ coins = " + std::to_string(cloud.coins));
    localDataContainers->coins->Text = std::to_string(local.coins);
    cloudDataContainers->coins->Text = std::to_string(cloud.coins);
}

// The chosen amount replaces the balance. If it were added, every link to an account would double the user's coins.
void DataCompareScreen::ReplaceBalanceWith(CData data) {
    const int64_t missing = data.coins - CGameSettings::GetUserCurrency();
    if (missing > 0) CGameSettings::AddUserCurrency(missing);
    if (missing < 0) CGameSettings::DeductUserCurrency(-missing);
    Object().SetActive(false);
    if (CSettingsPanel::Instance) CSettingsPanel::Instance->isDataComparePopupOn = false;
    OnCompareSelected();
}
void DataCompareScreen::OnLocalDataSelected() { ReplaceBalanceWith(localData); }
void DataCompareScreen::OnCloudDataSelected() {
    ReplaceBalanceWith(cloudData);
    if (const auto scores = CGameFSM::S_FSM ? CGameFSM::S_FSM->MatchScoreManager : Ref<CMatchScoreManager>()) {
        scores->ClearTournamentData();
        scores->ClearGroupTournamentData();
    }
    if (const auto hub = CGameModuleHandler::m_ModuleHandler) hub->DeleteQuickMatchData();
}
void DataCompareScreen::OnCompareSelected() {
    if (const auto callback = std::exchange(compareSelected_, {})) callback();
}

DESCRIBE_ENUM(CompareDataContainer_DataType, LOCAL, CLOUD)
DESCRIBE(CompareDataContainer, coins, dataType)
DESCRIBE(DataCompareScreen, localDataContainers, cloudDataContainers)
DESCRIBE_ACTIONS(DataCompareScreen, OnLocalDataSelected, OnCloudDataSelected, OnCompareSelected)
