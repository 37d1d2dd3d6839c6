// Applies what the opponent has chosen on a page that this device may not have opened yet.
#pragma once
class VQ_UIPage;

namespace OnlineChoice {
// Calls `take` as soon as the page is shown on this device, or at once if it is shown already. When the next ball begins, the
// choice no longer counts.
void ApplyWhenShown(Ref<VQ_UIPage> page, std::function<void()> take);
} // namespace OnlineChoice
