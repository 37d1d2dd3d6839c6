#pragma once

class CoinVFXController;
class Group;
class Label;

// Coins or cash that fly to the balance in the page's header, while the balance counts up. There is one object for each currency.
class CoinParticlePlacementController : public Behaviour {
public:
    // `SponObj` emits the coins, the other objects are placed where the coins land
    Ref<SceneObject> TargetObj, BrokenObj, SponObj, Popup;
    Ref<CoinVFXController> Particle;
    bool isGC = false, isAnimRun = false;
    std::function<void(bool)> callback;
    float animDuration = 0; // length of the current animation in seconds
    float minimumDuration = 1.1f;
    Ref<Group> m_Purse; // shows the balance during the animation on pages without a header
    Ref<Label> m_PurseText;
    // Amounts above which the animation gets longer: in the store and for cash, and for coins on all other pages.
    int AmountForDurationChange_store = 5000, AmountForDurationChange_other = 500;

    // `start` and `end` are pixels on the screen. A new animation replaces the one that runs.
    void startParticleAnim(Vec3 start, Vec3 end, int amount, bool isStore, std::function<void(bool)> done = {});
    float getDuration(int amount, bool isStore) const;
    Routine particleEndCallBack(float seconds);

    // Animates coins from an object to the balance of that currency. The amount must be in the account, or be owed to it.
    static void AnimateCoins(const Ref<SceneObject>& from, std::string_view currency, int amount, bool isStore,
                             std::function<void(bool)> done = {});
    // Animates a reward: first the cash, then the coins; an amount of 0 is skipped.
    static void AnimateReward(const Ref<SceneObject>& cashFrom, int cash, const Ref<SceneObject>& coinsFrom, int coins,
                              std::function<void(bool)> done);

private:
    RoutineHandle AnimationEndRoutine, BalanceAnimationRoutine;
    Routine AnimateBalance(int gain);
};
