// Opens the dialog in its different forms, to check how it looks: ./play --scene tests/scenes/Dialog
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "foundation/CatalogItemType.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

class DialogScene : public Behaviour {
public:
    Ref<Label> Answer;
    // `Tell` shows a message with one button, `Ask` a question with yes and no, `Sell` an offer that costs coins.
    void Tell() {
        CGenericDB::ShowMessage("CONNECTION LOST", "Internet connection lost", [this] { ShowChosenAnswer("told"); }, "RETRY");
    }
    void Ask() {
        CGenericDB::AskYesNo(
            "MATCH TIED", "Do you want to play a super over?", [this] { ShowChosenAnswer("yes"); },
            [this] { ShowChosenAnswer("no"); });
    }
    void Sell() {
        if (const auto dialog = CGenericDB::Get())
            dialog->SetUpDbForPayAndRetry(
                "MATCH LOST", "Match lost would you like to retry the match?", "1,500", CatalogItemType::COINS,
                [this] { ShowChosenAnswer("paid"); }, [this] { ShowChosenAnswer("kept"); });
        if (const auto dialog = CGenericDB::Get()) dialog->ShowPage();
    }

protected:
    void Start() override { CGameManager::S_GameManager->DoStart(); }

private:
    void ShowChosenAnswer(const char* answer) {
        if (Answer) Answer->Text = answer;
    }
};
DESCRIBE(DialogScene, Answer)
DESCRIBE_ACTIONS(DialogScene, Tell, Ask, Sell)
