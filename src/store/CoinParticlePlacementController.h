#pragma once

class CoinVFXController;
class Group;
class Label;

// Coins or cash that fly to the header's counter, which counts up meanwhile. One for each of the two.
class CoinParticlePlacementController : public Behaviour {
public:
    Ref<SceneObject> TargetObj, BrokenObj, SponObj, Popup; // the emitter, and what lies where they land
    Ref<CoinVFXController> Particle;
    bool isGC = false, isAnimRun = false;
    std::function<void(bool)> callback;
    float animDuration = 0; // seconds, of the flight that is under way
    float minimumDuration = 1.1f;
    Ref<Group> m_Purse; // they fly there where no header shows the balance
    Ref<Label> m_PurseText;
    int AmountForDurationChange_store = 5000, AmountForDurationChange_other = 500; // more coins fly longer

    // On the screen, in pixels. A new flight takes the place of the one before.
    void startParticleAnim(Vec3 start, Vec3 end, int amount, bool isStore, std::function<void(bool)> done = {});
    float getDuration(int amount, bool isStore) const;
    Routine particleEndCallBack(float seconds);

    // From an object to the header's counter of that currency, or to the purse. The account has the amount already.
    static void Fly(const Ref<SceneObject>& from, std::string_view currency, int amount, bool isStore,
                    std::function<void(bool)> done = {});
    // What was won: the cash, then the coins, as far as there are any.
    static void FlyReward(const Ref<SceneObject>& cashFrom, int cash, const Ref<SceneObject>& coinsFrom, int coins,
                          std::function<void(bool)> done);

private:
    RoutineHandle Ends, Fills;
    Routine FillPurse(int amount);
};
