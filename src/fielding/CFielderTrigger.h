#pragma once

class CFielder;
enum class CFielderTrigger_eSide;

class CFielderTrigger : public Behaviour { // a zone beside a fielder: a hit ball that enters it may be caught on that side
public:
    using eSide = CFielderTrigger_eSide;
    Ref<CFielder> m_Target;
    eSide m_Side{};

    void EnableCollider();
    void DisableCollider();

protected:
    void OnTriggerEnter(Collider& other) override;
};
