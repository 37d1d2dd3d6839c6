#include "economy/PaymentSign.h"

#include "foundation/RunningGame.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"

namespace {
std::weak_ptr<double> Latest;    // start time of the payment
constexpr double Patience = 0.4; // in seconds; most payments are faster, and for them the sign would only flicker
} // namespace

std::shared_ptr<void> PaymentSign::Begin() {
    auto payment = Latest.lock();
    if (!payment) Latest = payment = std::make_shared<double>(Time::RealNow());
    return payment;
}
void PaymentSign::Update() {
    const auto payment = Latest.lock();
    // hidden during online matches, because nobody waits for a payment there
    m_Cover->SetActive(payment && Time::RealNow() > *payment + Patience && !RunningGame::Get().IsOnline);
}

DESCRIBE(PaymentSign, m_Cover)
