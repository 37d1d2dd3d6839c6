/*
 * Animates coins that fly to a target and flash on arrival. CoinVFXController creates the coins
 * one by one and gives each its path through setStartandEndPos. CoinMoveAnim moves its coin every
 * frame, shows the flash at the target and destroys the coin. EndCoinAnim then animates the flash
 * and removes or hides it.
 */
#include "economy/CoinEffects.h"

#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"

void CoinVFXController::OnEnable() { Run(SpawnCoins()); }
Routine CoinVFXController::SpawnCoins() {
    for (int made = 0; made < _coinCount; ++made) {
        co_await Seconds(_genDelay);
        // Coins are placed beside the controller, not below it, so they keep flying when it
        // deactivates its own object at the end.
        Obj = Instantiate(*_dubCoin, Object().Parent());
        Obj->SetActive(true);
        if (const auto coin = Obj->Get<CoinMoveAnim>())
            coin->setStartandEndPos(Object().Position(), _endObj->Position(), _speed, _endAnimObj, isGenEndAnim);
    }
    Object().SetActive(false);
}

void CoinMoveAnim::setStartandEndPos(Vec3 start, Vec3 end, float speed, Ref<SceneObject> arrival, bool isArrivalNew) {
    Object().SetPosition(start);
    targetPos = end;
    _speed = speed;
    _endAnimObj = std::move(arrival);
    isGenAnim = isArrivalNew;
}
void CoinMoveAnim::Update() {
    const Vec3 way = targetPos - Object().Position();
    const float left = glm::length(way), step = _speed * Time::Delta();
    // The comparison also covers a distance of 0, which would otherwise be a divisor. With 10
    // pixels left and a step of 16, the coin lands exactly on the target instead of passing it.
    Object().SetPosition(step >= left ? targetPos : Object().Position() + way * (step / left));
    if (left - step >= 0.05f) return;
    if (_endAnimObj) {
        obj = isGenAnim ? Instantiate(*_endAnimObj, Object().Parent()) : _endAnimObj;
        // The flag tells the flash whether it is a copy to destroy or the shared object, which
        // must survive for the next coin.
        if (const auto flash = obj->Get<EndCoinAnim>()) flash->isGenNew = isGenAnim;
        obj->SetPosition(targetPos);
        obj->SetActive(true);
    }
    SetEnabled(false);
    Destroy(Ref<SceneObject>(&Object()));
}

void EndCoinAnim::OnEnable() {
    const Ref<SceneObject> object(&Object());
    TweenValue(object, 0.6f, 1.5f, 0.2f, [object](float size) {
        object->SetLocalScale(Vec3(size));
    }).Then([self = Ref<EndCoinAnim>(this)] {
        // The flash may have been destroyed before its animation ends.
        if (self) self->removeCoin();
    });
}
void EndCoinAnim::removeCoin() {
    if (isGenNew)
        Destroy(Ref<SceneObject>(&Object()));
    else
        Object().SetActive(false);
}

DESCRIBE(CoinVFXController, _dubCoin, _endObj, _endAnimObj, _coinCount, _genDelay, _speed, isGenEndAnim)
DESCRIBE(CoinMoveAnim)
DESCRIBE(EndCoinAnim, isGenNew)
