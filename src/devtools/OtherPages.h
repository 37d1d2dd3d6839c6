// A scene with pages that no button of the game opens. It starts the game if necessary, and adds its own buttons to the main
// menu.
#pragma once

class VQ_UIPage;

class OtherPages : public Behaviour {
public:
    Ref<SceneObject> Menu;
    int Coins = 0;                      // coins that the user gets at the start
    std::vector<Ref<VQ_UIPage>> Others; // pages that can replace the game's own pages with the same ids

protected:
    void Start() override;
    void Update() override;
    virtual void AddPages();
    void ReplacePage(size_t other); // returns to the main menu, and replaces the game's own page until the next call
    void RestorePages();

private:
    Routine StartGame();
    bool IsReady = false;
};
