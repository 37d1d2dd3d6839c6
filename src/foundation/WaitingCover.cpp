#include "foundation/WaitingCover.h"

#include "platform/core/Describe.h"
#include "platform/core/Time.h"

std::weak_ptr<WaitingCover::Wait> WaitingCover::Current;
Ref<WaitingCover> WaitingCover::Instance;

std::shared_ptr<void> WaitingCover::Hold(double secondsUntilSign) {
    const double now = Time::RealNow();
    auto wait = Current.lock();
    if (!wait) Current = wait = std::make_shared<Wait>(Wait{now, INFINITY});
    wait->SignTime = std::min(wait->SignTime, now + secondsUntilSign);
    if (Instance) Instance->m_Cover->SetActive(true); // at once, because a second finger may lift in the same frame
    return wait;
}
void WaitingCover::Update() {
    constexpr double longest = 120; // in seconds; all requests have failed by then, so this answer will never come
    auto wait = Current.lock();
    const double now = Time::RealNow();
    if (wait && now > wait->Start + longest) {
        Current.reset(); // otherwise the next payment would not be covered
        wait.reset();
    }
    m_Cover->SetActive(wait != nullptr);
    m_Sign->SetActive(wait && now > wait->SignTime);
}

DESCRIBE(WaitingCover, m_Cover, m_Sign)
