// Opens the dialog in its different forms, to check how it looks: ./play --scene tests/scenes/Dialog
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "foundation/CatalogItemType.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

class DialogScene : public Behaviour {
public:
    Ref<Label> Answer;
    void Tell() {
        CGenericDB::Notice("CONNECTION LOST", "Internet connection lost", [this] { Say("told"); }, "RETRY");
    }
    void Ask() {
        CGenericDB::Question("MATCH TIED", "Do you want to play a super over?", [this] { Say("yes"); }, [this] { Say("no"); });
    }
    void Sell() {
        if (const auto dialog = CGenericDB::Get())
            dialog->SetUpDbForPayAndRetry(
                "MATCH LOST", "Match lost would you like to retry the match?", "1,500", CatalogItemType::COINS,
                [this] { Say("paid"); }, [this] { Say("kept"); });
        if (const auto dialog = CGenericDB::Get()) dialog->ShowPage();
    }

protected:
    void Start() override { CGameManager::S_GameManager->DoStart(); }

private:
    void Say(const char* answer) {
        if (Answer) Answer->Text = answer;
    }
};
DESCRIBE(DialogScene, Answer)
DESCRIBE_ACTIONS(DialogScene, Tell, Ask, Sell)
