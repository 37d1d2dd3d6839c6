// Single coins that come out of one place and fly to another.
#pragma once

class CoinVFXController : public Behaviour { // makes them, as long as it is active
public:
    Ref<SceneObject> _dubCoin, _endObj, _endAnimObj; // the coin; where it flies; what is seen there
    int _coinCount = 10;
    float _genDelay = 0.08f, _speed = 1000; // seconds between two coins; pixels a second
    bool isGenEndAnim = false;              // an arrival of its own for each coin
    Ref<SceneObject> Obj;                   // the latest coin

protected:
    void OnEnable() override;

private:
    Routine MakeCoins();
};

class CoinMoveAnim : public Behaviour {
public:
    Vec3 targetPos{0};
    float _speed = 0;
    Ref<SceneObject> _endAnimObj, obj; // what is seen on arrival, and the copy that was made of it
    bool isGenAnim = false;
    void setStartandEndPos(Vec3 start, Vec3 end, float speed, Ref<SceneObject> arrival, bool isArrivalNew);

protected:
    void Update() override;
};

class EndCoinAnim : public Behaviour { // flashes up where a coin arrives
public:
    bool isGenNew = false;
    void removeCoin();

protected:
    void OnEnable() override;
};
