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
    m_Cover->SetActive(payment && Time::RealNow() > *payment + Patience && !RunningGame::Get().IsOnline); // nobody waits for that
}

DESCRIBE(PaymentSign, m_Cover)
