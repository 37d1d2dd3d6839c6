// An animation of single coins that fly from one object to another
#pragma once

class CoinVFXController : public Behaviour { // creates coins one after the other while it is active
public:
    // template of a coin, target of the flight, and the effect that is shown there
    Ref<SceneObject> _dubCoin, _endObj, _endAnimObj;
    int _coinCount = 10;
    float _genDelay = 0.08f, _speed = 1000; // seconds between two coins, and speed in pixels per second
    bool isGenEndAnim = false;              // whether each coin gets its own copy of the effect at the target
    Ref<SceneObject> Obj;                   // the coin that was created last

protected:
    void OnEnable() override;

private:
    Routine SpawnCoins();
};

class CoinMoveAnim : public Behaviour {
public:
    Vec3 targetPos{0};
    float _speed = 0;
    Ref<SceneObject> _endAnimObj, obj; // the flash at the target: its template, and the object that is shown
    bool isGenAnim = false;
    void setStartandEndPos(Vec3 start, Vec3 end, float speed, Ref<SceneObject> arrival, bool isArrivalNew);

protected:
    void Update() override;
};

class EndCoinAnim : public Behaviour { // a short flash where a coin arrives
public:
    bool isGenNew = false;
    void removeCoin();

protected:
    void OnEnable() override;
};
