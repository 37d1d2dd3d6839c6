#include "menus/CPlayerNameEditManager.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/QWPlayerData.h"
#include "economy/PlayerCard.h"
#include "foundation/DebugUtils.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using MatchPages::WriteText;

void CPlayerNameEditManager::LoadPlayerDetails(const PlayerCard& card) {
    m_currentSelectedPlayerID = card.m_PlayerId;
    const auto record = DataManager::Instance()->GetPlayerDataById(card.m_PlayerId);
    playerName->Hint = RealName = record ? record->Name : "";
    playerName->Edit(NameBeforeEditing = card.m_PlayerName);
    WriteText(ConditionText, "");
}
void CPlayerNameEditManager::onClickCancel() {
    MenuSounds::PlayClick();
    Object().SetActive(false);
}
void CPlayerNameEditManager::onClickSave() {
    MenuSounds::PlayClick();
    // an empty field brings back the player's real name
    const std::string name = playerName->Value().empty() ? RealName : playerName->Value();
    if (name == NameBeforeEditing) return Object().SetActive(false);
    // the real name is not checked, because it may be longer than the rules allow
    const bool isReal = !name.empty() && name == RealName;
    if (const std::string problem = isReal ? "" : Rules->FindNameProblem(name); !problem.empty())
        return WriteText(ConditionText, problem);
    SquadPages::RenamePlayer(m_currentSelectedPlayerID, isReal ? "" : name);
    Object().SetActive(false);
    const size_t blank = std::min(name.find_first_of(" \t\n\v\f\r"), name.size());
    const std::string first = name.substr(0, blank), last = name.substr(std::min(blank + 1, name.size()));
    WriteText(m_PlayerFirstName, first);
    WriteText(m_PlayerLastName, last);
    RenamePlayerCard(m_currentSelectedPlayerID, first + " " + last);
}
Task<> CPlayerNameEditManager::RenamePlayerCard(int playerId, std::string name) {
    const auto cards = co_await SquadPages::LoadSquadCards();
    for (PlayerCard& card : *cards) {
        if (card.m_PlayerId != playerId) continue;
        card.m_PlayerName = name;
        DebugUtils::Log("PlayerName: " + name);
    }
    co_await CGameSettings::SetPlayerCardsOnServer(CGameSettings::UserTeamID(), cards);
}

DESCRIBE(CPlayerNameEditManager, playerName, ConditionText)
DESCRIBE_ACTIONS(CPlayerNameEditManager, onClickSave, onClickCancel)
