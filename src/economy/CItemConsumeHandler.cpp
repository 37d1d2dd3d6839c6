#include "economy/CItemConsumeHandler.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void CItemConsumeHandler::SetItemToConsume(const ConsumableItem* item, std::function<void()> callback) {
    consumableItem = item;
    itemConsumedCallback = std::move(callback);
    consumedNumber = 0;
    requiredConsumeNumber = item ? item->requiredAmountToConsume : 0;
    consumeService = item ? CConsumeServiceBinder::GetItemConsumeService(*item) : nullptr;
    if (txtConsumableCount) txtConsumableCount->Text = "x" + std::to_string(requiredConsumeNumber);
}
void CItemConsumeHandler::OnItemSelect() {
    if (!consumableItem || !consumeService) return;
    consumeService->ConsumeItem(*consumableItem, [self = Ref(this), item = consumableItem](bool isConsumed) {
        if (self && self->consumableItem == item) self->OnItemConsumed(isConsumed);
    });
}
void CItemConsumeHandler::OnItemConsumed(bool isConsumed) {
    if (!isConsumed) return; // the advert was not watched, but the user may press the button again
    if (++consumedNumber < requiredConsumeNumber)
        Run(ShowNextAdvert());
    else if (itemConsumedCallback)
        itemConsumedCallback();
}
Routine CItemConsumeHandler::ShowNextAdvert() {
    co_await Seconds(1);
    // the user may have watched the last required advert meanwhile by pressing the button
    if (consumedNumber < requiredConsumeNumber) OnItemSelect();
}

DESCRIBE(CItemConsumeHandler, txtConsumableCount)
DESCRIBE_ACTIONS(CItemConsumeHandler, OnItemSelect)
