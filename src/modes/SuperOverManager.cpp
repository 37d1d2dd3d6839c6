#include "modes/SuperOverManager.h"

std::string SuperOverManager::GetRetryFeeId() {
    NOT_BUILT();
    return {};
}
const CatalogItem* SuperOverManager::GetCatalogItemByItemID(std::string_view) const {
    NOT_BUILT();
    return nullptr;
}
void SuperOverManager::OnMatchRetryDebitFee(std::function<void()>, std::function<void()>) { NOT_BUILT(); }
void SuperOverManager::RetrySuperOverMatch() { NOT_BUILT(); }
void SuperOverManager::ClearAllPlayerPrefList() { NOT_BUILT(); }
void SuperOverManager::ClearAllBatingAndBowlingList() { NOT_BUILT(); }
