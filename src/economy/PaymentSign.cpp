#include "economy/PaymentSign.h"

#include "foundation/RunningGame.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"

namespace {
std::weak_ptr<double> Latest;    // when it began
constexpr double Patience = 0.4; // seconds: most answers are faster, and nothing should flash up for them
} // namespace

std::shared_ptr<void> PaymentSign::Begin() {
    auto payment = Latest.lock();
    if (!payment) Latest = payment = std::make_shared<double>(Time::RealNow());
    return payment;
}
void PaymentSign::Update() {
    const auto payment = Latest.lock();
    const bool isOnline = RunningGame::Get().IsOnline; // nobody waits for that fee
    m_Cover->SetActive(payment && !isOnline && Time::RealNow() > *payment + Patience);
}

DESCRIBE(PaymentSign, m_Cover)
