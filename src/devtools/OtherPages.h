// A scene with pages that no button of the game opens. It starts the game around them, where it does not run yet, and lays its
// own buttons on the main menu.
#pragma once

class VQ_UIPage;

class OtherPages : public Behaviour {
public:
    Ref<SceneObject> Menu;
    int Coins = 0;                      // that the player gets to try things with
    std::vector<Ref<VQ_UIPage>> Others; // stand in for the game's own pages of the same ids

protected:
    void Start() override;
    void Update() override;
    virtual void Begin();
    void StandIn(size_t other); // at the main menu, until the next one
    void Leave();

private:
    Routine StartGame();
    bool HasBegun = false;
};
