// What the other player has chosen, when this device may not be that far yet.
#pragma once
class VQ_UIPage;

namespace OnlineChoice {
// At once, or as soon as the page is shown here, too, however long that takes. The next ball makes the choice void.
void TakeOnceShown(Ref<VQ_UIPage> page, std::function<void()> take);
} // namespace OnlineChoice
