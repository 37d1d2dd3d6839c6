#pragma once

class CFielder;
enum class CFielderTrigger_eSide;

// A zone beside a fielder. A hit ball that enters it starts an attempt to catch on that side.
class CFielderTrigger : public Behaviour {
public:
    using eSide = CFielderTrigger_eSide;
    Ref<CFielder> m_Target;
    eSide m_Side{};

    void EnableCollider();
    void DisableCollider();

protected:
    void OnTriggerEnter(Collider& other) override;
};
