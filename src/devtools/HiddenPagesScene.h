// A scene with pages that no button of the game opens. It starts the game if necessary, and adds its own buttons to the main
// menu.
#pragma once

class VQ_UIPage;

class HiddenPagesScene : public Behaviour {
public:
    Ref<SceneObject> Menu;              // this scene's buttons in the main menu
    int Coins = 0;                      // given to the user when the scene starts
    std::vector<Ref<VQ_UIPage>> Others; // pages that can replace the game's own pages with the same ids

protected:
    void Start() override;
    void Update() override;
    virtual void SetUpPages();
    void ReplaceGamePage(size_t other); // `other` is an index in `Others`; also returns to the main menu
    void RemoveReplacementPages();

private:
    Routine StartGameAndSetUpPages();
    bool ArePagesSetUp = false;
};
