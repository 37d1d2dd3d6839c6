#pragma once

class SceneObject;

// Shows that a payment is being processed if the answer takes long, and blocks touches meanwhile.
class PaymentSign : public Behaviour {
public:
    Ref<SceneObject> m_Cover;
    static std::shared_ptr<void> MarkPaymentAsRunning(); // the payment counts as running until the returned pointer is released

protected:
    void Update() override;
};
