#pragma once
#include "menus/CPlayerUpgradeManagement.h"
#include "menus/CUserGameNamePage.h"

class Label;
class TextField;
struct PlayerCard;

// The popup in which the user renames a player of the squad.
class CPlayerNameEditManager : public CPlayerUpgradeManagement {
public:
    Ref<TextField> playerName;
    Ref<Label> ConditionText;

    void Init() override {} // empty, because `LoadPlayerDetails` fills the popup each time it opens
    void LoadPlayerDetails(const PlayerCard& card);
    void onClickSave();
    void onClickCancel();

protected:
    void Awake() override { Rules.emplace(); }

private:
    static Task<> RenamePlayerCard(int playerId, std::string name);
    std::optional<EnteredNameRules> Rules;
    std::string NameBeforeEditing, RealName;
};
