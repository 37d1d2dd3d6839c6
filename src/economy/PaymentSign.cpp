#include "economy/PaymentSign.h"

#include "foundation/CurrentGameStatus.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"

namespace {
std::weak_ptr<double> PaymentStartTime;
constexpr double SecondsUntilPaymentSignShown = 0.4; // most payments are faster: the sign would only flicker
} // namespace

std::shared_ptr<void> PaymentSign::MarkPaymentAsRunning() {
    auto payment = PaymentStartTime.lock();
    if (!payment) PaymentStartTime = payment = std::make_shared<double>(Time::RealNow());
    return payment;
}
void PaymentSign::Update() {
    const auto payment = PaymentStartTime.lock();
    // hidden during online matches, because nobody waits for a payment there
    m_Cover->SetActive(payment && Time::RealNow() > *payment + SecondsUntilPaymentSignShown &&
                       !CurrentGameStatus::Get().IsOnline);
}

DESCRIBE(PaymentSign, m_Cover)
