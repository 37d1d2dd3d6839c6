#pragma once

class SceneObject;

// Says that a payment is on its way, when the answer takes a while, and takes the touches meanwhile.
class PaymentSign : public Behaviour {
public:
    Ref<SceneObject> m_Cover;
    static std::shared_ptr<void> Begin(); // it lasts as long as somebody keeps this

protected:
    void Update() override;
};
